#include "game/ui/ranking/RankingRewardInfoPresenter.h"

#include "engine/base/Log.h"
#include "game/meta/EndlessController.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(RankRewardInfoItemPresenter);
COMPONENT(RankingRewardInfoPresenter);

void RankRewardInfoItemPresenter::Setup(const RankBand& band) {
  txtRequire->SetKeyAndParameters("uitext_ranking_place", {fmt::format("{} - {}", band.first, band.last)});
  auto reward = band.rewards.begin();
  for (Ref<MyItemQuantity> place : rewards) {
    const bool isThere = reward != band.rewards.end();
    place->object().SetActive(isThere);
    if (!isThere) continue;
    place->Setup(reward->first, reward->second);
    ++reward;
  }
}

void RankingRewardInfoPresenter::OnStart() {
  btnYourReward->onClick.Subscribe(subs, [this] { Claim().Detach(); });
  auto load = [this] {
    if (type_ != LeaderboardType::undefined) loading_.Start([this] { return LoadRewardObjectStatus(); });
  };
  load();
  // Not with the sign-in itself: a score of this save could be posted before the player has chosen another one.
  EndlessController::onRoundsFollowed.Subscribe(subs, load);
  EndlessController::OnNextRound(subs, load);
}

void RankingRewardInfoPresenter::Setup(LeaderboardType type) {
  type_ = type;
  parentReward->DestroyAllChild();
  for (const RankBand& band : LeaderboardController::GetRankBands(type))
    if (band.isListed) Instantiate<RankRewardInfoItemPresenter>(itemReward, *parentReward).Setup(band);
  if (HasStarted()) loading_.Start([this] { return LoadRewardObjectStatus(); });
}

Task<std::optional<WaitingReward>> RankingRewardInfoPresenter::AskWhatWaits() {
  const LeaderboardType type = type_;
  try {
    co_await EndlessController::FollowBoardRound(type);  // else a reward that was taken would wait again afterwards
    co_return co_await LeaderboardController::GetWaitingReward(type);
  } catch (const std::exception& error) {
    LogWarning("a round's reward: {}", error.what());
  }
  co_return std::nullopt;
}

Task<> RankingRewardInfoPresenter::LoadRewardObjectStatus() {
  yourReward->object().SetActive(false);
  noRewardObj->SetActive(false);  // nobody knows yet
  const auto waiting = co_await AskWhatWaits();
  yourReward->object().SetActive(waiting.has_value());
  noRewardObj->SetActive(!waiting);
  if (waiting) yourReward->Setup(waiting->band);
}

/// Everything is asked before anything is given: what was given is marked in the same moment.
Task<> RankingRewardInfoPresenter::Claim() {
  const BusyGuard busy(btnYourReward);
  const LeaderboardType type = type_;
  const auto waiting = co_await AskWhatWaits();
  if (!waiting) co_return AccountFlow::TellOfFailure();
  LeaderboardController::ClaimReward(type, waiting->currentRound, waiting->band.rewards);
  loading_.Start([this] { return LoadRewardObjectStatus(); });
  co_await MenuController::InMenu();
  co_await PopupReceiveReward::Open(waiting->band.rewards);
}
