#include "game/ui/ranking/EndlessRewardMilestonePresenter.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigManager.h"
#include "game/meta/EndlessController.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/rewards/PopupReceiveReward.h"

COMPONENT(ItemEndlessRewardMilestonePresenter);
COMPONENT(EndlessRewardMilestonePresenter);

namespace {

constexpr ModeEndlessRewardType kind = ModeEndlessRewardType::score_point;

const Observable<int64_t>& Points() { return *GetPlayerModel<CurrencyModel>().GetRx(CurrencyType::endless_wave_point); }

}  // namespace

void EndlessRewardMilestonePresenter::OnStart() {
  const auto& row = *GetConfig<ModeEndlessRewardConfig>().GetConfig(kind);
  for (size_t i = 0; i < row.attributes.size(); ++i)
    Instantiate<ItemEndlessRewardMilestonePresenter>(itemReward, *parentReward)
        .Setup(row.attributes[i], static_cast<int>(i));
  Interval(subs, 1, [this] {
    localizedTime->SetKeyAndParameters("name_text_point_reward_reset",
                                       {StringHelper::FormatTime(EndlessController::GetResetTime(kind))});
  });
  // Each present takes the same length, however many points lie between it and the one before.
  slider->SetRange(0, static_cast<float>(row.attributes.size()));
  Points().Subscribe(subs, [this, &row](int64_t points) {
    const auto& current = row.GetAttributeInRange(points);
    const auto before = static_cast<float>(row.GetReceiveRewardMaxPrevious(current));
    const float share =
        (static_cast<float>(points) - before) / (static_cast<float>(current.rank_receive_reward_max) - before);
    slider->SetValueSilently(share + static_cast<float>(row.TotalPassCount(points)));
  });
  StageController::GetObservableCanClaimScoreRewardEndlessMode().Subscribe(
      subs, [this](bool can) { btnReward->object().Get<Image>()->grey = can ? 0 : 1; });
  btnReward->onClick.Subscribe(subs, [] { Claim().Detach(); });
}

Task<> EndlessRewardMilestonePresenter::Claim() {
  const Rewards rewards = StageController::ClaimScoreRewardEndlessMode();
  if (rewards.empty()) co_return;
  co_await PopupReceiveReward::Open(rewards);
}

void ItemEndlessRewardMilestonePresenter::Setup(const ModeEndlessRewardConfigItem::RewardAttribute& rewardAtt,
                                                int elementIndex) {
  const auto rewards = rewardAtt.GetRewards();
  auto reward = rewards.begin();
  for (Ref<MyItemQuantity> place : rewardMilestone) {
    const bool isThere = reward != rewards.end() && reward->first != NONE_STR;
    place->object().SetActive(isThere);
    if (isThere) place->Setup(reward->first, static_cast<int64_t>(reward->second));
    if (reward != rewards.end()) ++reward;
  }
  auto& progress = GetPlayerModel<GameModeEndlessModel>().endlessModeScoreReward;
  Combine(Points(), progress.indexRx, progress.isClaimedRx)
      .Subscribe(subs, [this, elementIndex, goal = int64_t{rewardAtt.rank_receive_reward_max}](int64_t points, int next,
                                                                                               bool isAllClaimed) {
        txtMilestone->SetText(fmt::format("{}/{}", std::min(points, goal), goal));
        bgClaim->SetActive(StageController::CanClaimScoreRewardEndlessMode(elementIndex));
        bgClaimed->SetActive(isAllClaimed || elementIndex < next);
      });
}
