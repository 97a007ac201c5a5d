#include "game/ui/ranking/RunBoards.h"

COMPONENT(RunBoards);

void RunBoards::Setup(Rx<bool>& isShowingRewardInfoRx) {
  btnRewardInfo->onClick.Subscribe(subs, [&] { isShowingRewardInfoRx = true; });
  btnRanking->onClick.Subscribe(subs, [&] { isShowingRewardInfoRx = false; });
  isShowingRewardInfoRx.Subscribe(subs, [this](bool areRewards) {
    rankingPresenter->object().SetActive(!areRewards);
    btnRewardInfo->object().SetActive(!areRewards);
    rankingRewardPresenter->object().SetActive(areRewards);
    btnRanking->object().SetActive(areRewards);
  });
}

void RunBoards::Show(LeaderboardType type) {
  rankingPresenter->Setup(type);
  rankingRewardPresenter->Setup(type);
}
