#include "game/ui/ranking/RunBoards.h"

COMPONENT(RunBoards);

void RunBoards::OnStart() {
  btnRewardInfo->onClick.Subscribe(subs, [this] { isShowingRewardInfoRx = true; });
  btnRanking->onClick.Subscribe(subs, [this] { isShowingRewardInfoRx = false; });
  isShowingRewardInfoRx.Subscribe(subs, [this](bool areRewards) {
    ranking->object().SetActive(!areRewards);
    btnRewardInfo->object().SetActive(!areRewards);
    rewardInfo->object().SetActive(areRewards);
    btnRanking->object().SetActive(areRewards);
  });
}

void RunBoards::Show(LeaderboardType type) {
  ranking->Setup(type);
  rewardInfo->Setup(type);
}
