#include "game/ui/ranking/RankingRewardPresenter.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/data/ModeInfinityRewardConfig.h"
#include "game/meta/EndlessController.h"
#include "game/meta/LeaderboardController.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/account/AccountFlow.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(RankRewardInfoItemPresenter);
COMPONENT(RankingRewardPresenter);

namespace {

/// `shownAlone`: some bands count without standing in the list.
template <class Row>
std::vector<RankBand> ReadBands(const Row& row, bool shownAlone) {
  std::vector<RankBand> bands;
  for (const auto& attribute : row.attributes) {
    if (shownAlone && attribute.output_csv_data == OutputDataType::none) continue;
    RankBand& band =
        bands.emplace_back(RankBand{attribute.rank_receive_reward_min, attribute.rank_receive_reward_max, {}});
    for (size_t i = 0; i < attribute.reward_item_refs.size(); ++i)
      if (attribute.reward_item_refs[i] != NONE_STR && attribute.reward_item_values[i] > 0)
        band.rewards.emplace_back(attribute.reward_item_refs[i], attribute.reward_item_values[i]);
  }
  return bands;
}

std::vector<RankBand> BandsOf(LeaderboardType type, bool shownAlone) {
  if (type == LeaderboardType::infinite_mode)
    return ReadBands(*GetConfig<ModeInfinityRewardConfig>().GetConfig(ModeInfinityRewardType::ranking_reward),
                     shownAlone);
  return ReadBands(*GetConfig<ModeEndlessRewardConfig>().GetConfig(ModeEndlessRewardType::ranking_reward), shownAlone);
}

}  // namespace

void RankRewardInfoItemPresenter::Setup(const RankBand& band) {
  constexpr int everybody = 1'000'000;
  if (band.last >= everybody)
    txtRequire->SetKeyAndParameters("uitext_ranking_place_open", {band.first});
  else if (band.first == band.last)
    txtRequire->SetKeyAndParameters("uitext_ranking_place", {band.first});
  else
    txtRequire->SetKeyAndParameters("uitext_ranking_place",
                                    {FormatNumber(band.first, "N0") + "–" + FormatNumber(band.last, "N0")});
  for (size_t i = 0; i < rewards.size(); ++i) {
    const bool isThere = i < band.rewards.size();
    rewards[i]->object().SetActive(isThere);
    if (isThere) rewards[i]->Setup(band.rewards[i].first, band.rewards[i].second);
  }
}

void RankingRewardPresenter::OnStart() {
  btnYourReward->onClick.Subscribe(subs, [this] { Claim().Detach(); });
}

void RankingRewardPresenter::Setup(LeaderboardType type) {
  type_ = type;
  parentReward->DestroyChildren();
  for (const RankBand& band : BandsOf(type, true))
    Instantiate<RankRewardInfoItemPresenter>(itemReward, *parentReward).Setup(band);
  loading_.Start([this] { return LoadRewardObjectStatus(); });
}

Task<std::optional<RankingRewardPresenter::Waiting>> RankingRewardPresenter::AskWhatWaits() {
  const LeaderboardType type = type_;
  try {
    co_await EndlessController::MeetRound(type);  // else a reward that was taken would wait again afterwards
    const auto info = co_await LeaderboardController::GetLeaderboardInfo(type);
    const int round = LeaderboardController::GetMyLeaderboardLocal(type).roundRewardId;
    if (!info || round == -1 || round == info->round) co_return std::nullopt;
    const auto mine = co_await LeaderboardController::GetMyRanking(type, round);
    if (!mine) co_return std::nullopt;
    for (const RankBand& band : BandsOf(type, false))
      if (mine->rank >= band.first && mine->rank <= band.last) co_return Waiting{info->round, band};
  } catch (const std::exception& error) {
    LogWarning("a round's reward: {}", error.what());
  }
  co_return std::nullopt;
}

Task<> RankingRewardPresenter::LoadRewardObjectStatus() {
  yourReward->object().SetActive(false);
  noRewardObj->SetActive(true);
  const auto waiting = co_await AskWhatWaits();
  if (!waiting) co_return;
  yourReward->object().SetActive(true);
  noRewardObj->SetActive(false);
  yourReward->Setup(waiting->band);
}

/// Everything is asked before anything is given: what was given is marked in the same moment.
Task<> RankingRewardPresenter::Claim() {
  const BusyGuard busy(btnYourReward);
  const LeaderboardType type = type_;
  const auto waiting = co_await AskWhatWaits();
  if (!waiting) co_return AccountFlow::TellOfFailure();
  Rewards rewards;
  for (const auto& [item, amount] : waiting->band.rewards) rewards[item] += amount;
  LeaderboardController::ClaimReward(type, waiting->currentRound, rewards);
  loading_.Start([this] { return LoadRewardObjectStatus(); });
  co_await MenuController::InMenu();
  co_await PopupReceiveReward::Open(rewards);
}
