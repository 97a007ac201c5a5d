/*
 * Keeps the player's best score for each leaderboard in LeaderboardModel and brings it to the
 * backend. SetMyLeaderboard stores a better score as due, posts it and then asks for the rank;
 * what didn't get through stays due until PostWhatIsDue or a later battle sends it. Rewards go by
 * rounds: TryInitLeaderboard remembers the first one in roundRewardId, GetWaitingReward compares
 * that with the current round, and ClaimReward moves it on. Since the tasks wait for answers, they
 * look at the login and the local record again afterwards.
 */
#include "game/meta/LeaderboardController.h"

#include "game/base/StaticUtilsConvert.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/data/ModeInfinityRewardConfig.h"
#include "game/meta/EndlessController.h"
#include "game/meta/IAPController.h"
#include "game/meta/RewardController.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"

namespace {

ServerAPIController& Server() { return *ServerAPIController::instance; }

std::string DeckText(const std::vector<int>& decks) {
  std::string text;
  for (size_t slot = 0; slot < decks.size(); ++slot) {
    if (slot > 0) text += '_';
    // An empty slot or an unknown unit writes nothing but keeps its separator, so the others stay
    // in place: units with the codes a and b around an empty slot give "a__b".
    const auto* item = decks[slot] == 0 ? nullptr : GetConfig<ItemConfig>().GetConfig(decks[slot]);
    if (item) text += item->index_utf;
  }
  return text;
}

LeaderboardItemExtraData ExtraData(std::string deck) {
  std::string currency = IAPController::instance ? IAPController::instance->CurrencyCode.Get() : "";
  return {GetPlayerModel<SettingModel>().nickName.Get(), std::move(currency), std::move(deck)};
}

template <class Row>
std::vector<LeaderboardController::RankBand> ReadBands(const Row& row) {
  std::vector<LeaderboardController::RankBand> bands;
  for (const auto& each : row.attributes) {
    auto& band = bands.emplace_back();
    band.first = each.rank_receive_reward_min;
    band.last = each.rank_receive_reward_max;
    band.isListed = each.output_csv_data != OutputDataType::none;
    // Entries named "none" or without a positive amount are left out, so a band holds just what
    // can be given.
    for (const auto& [item, amount] : each.GetRewards())
      if (item != NONE_STR && amount > 0) band.rewards[item] = amount;
  }
  return bands;
}

}  // namespace

LeaderboardModel::LeaderboardModelItem& LeaderboardController::GetMyLeaderboardLocal(LeaderboardType type) {
  return GetPlayerModel<LeaderboardModel>().GetItem(type);
}

void LeaderboardController::SetMyLeaderboardLocal(LeaderboardType type, int myRank, int64_t myPoint,
                                                  std::vector<int> decks) {
  auto& mine = GetMyLeaderboardLocal(type);
  // An equal score has to pass: SetMyLeaderboard comes a second time with the same one to bring
  // the rank.
  if (myPoint < mine.myPointRxV2.Get()) return;
  // Say rank 12 is held. A better score with rank 0 sets lastRankRx to 12 and leaves myRankRx
  // alone. The answer 9 then clears isShowRankChanged and leaves 12 as the last rank and 9 as the
  // current one. Another 9 changes none of the three.
  int before = mine.myRankRx.Get();
  if (myRank != 0 && myRank != before) mine.isShowRankChanged = false;
  mine.decks = std::move(decks);
  mine.myPointRxV2 = myPoint;
  if (myRank != before) mine.lastRankRx = before;  // whoever tells of it again tells of no other change
  if (myRank != 0) mine.myRankRx = myRank;
  GetPlayerModel<LeaderboardModel>().Save();
}

std::vector<int> LeaderboardController::GetDecks(const LeaderboardItemExtraData& data) {
  std::vector<int> units;
  for (const std::string& code : StaticUtils::Split(data.d, '_')) {
    // The reverse of DeckText: an empty piece becomes 0, so the units keep their slots.
    const auto* item = code.empty() ? nullptr : GetConfig<ItemConfig>().GetConfigByUtfCode(code);
    units.push_back(item ? item->index_num : 0);
  }
  return units;
}

Task<> LeaderboardController::SetMyLeaderboard(LeaderboardType type, int64_t point, std::vector<int> decks) try {
  if (!ServerAPIController::IsLoggedIn()) co_return;
  auto& mine = GetMyLeaderboardLocal(type);
  if (point > mine.myPointRxV2.Get()) {
    // Set before the call below, because that one saves: score and flag are written together, and
    // the post is still due if the game ends before the answer.
    mine.isPostDue = true;
    SetMyLeaderboardLocal(type, 0, point, decks);
  }
  if (mine.isPostDue) {  // perhaps from an earlier battle
    // The stored best takes the place of this battle's score: with 900 still due, a battle of 700
    // posts 900 and its deck.
    point = mine.myPointRxV2.Get();
    decks = mine.decks;
  }
  co_await SetMyLeaderboardSever(type, point, decks);
  if (auto ranked = co_await GetMyRanking(type)) SetMyLeaderboardLocal(type, ranked->rank, point, std::move(decks));
} catch (const std::exception& error) {
  LogWarning("the player's score on a leaderboard: {}", error.what());
  // If the post went through and just the question for the rank failed, the flag is already down
  // and nothing has to follow.
  if (GetMyLeaderboardLocal(type).isPostDue) EndlessController::FollowLater();
}

Task<> LeaderboardController::PostWhatIsDue(LeaderboardType type) {
  const auto& mine = GetMyLeaderboardLocal(type);
  if (mine.isPostDue) co_await SetMyLeaderboard(type, mine.myPointRxV2.Get(), mine.decks);
}

Task<bool> LeaderboardController::SetMyLeaderboardSever(LeaderboardType type, int64_t myPoint, std::vector<int> decks) {
  if (!ServerAPIController::IsLoggedIn()) co_return false;
  const auto status = co_await Server().PostToLeaderboard(type, ExtraData(DeckText(decks)), myPoint);
  auto& mine = GetMyLeaderboardLocal(type);
  // A better score may have been stored during the wait. If 700 was posted and 900 is stored by
  // now, the flag belongs to the 900 and stays.
  if (!IsRefusal(status) && myPoint >= mine.myPointRxV2.Get()) mine.isPostDue = false;
  // Narrower than the check above: an answer that is neither a refusal nor a success clears the
  // flag and still returns false.
  co_return status == ServerAPIResponseStatus::success;
}

Task<> LeaderboardController::SetLocalToServer() {
  for (LeaderboardType type : boards) {
    // Asked again for each board, because the player may sign out while an earlier post is under
    // way.
    if (!ServerAPIController::IsLoggedIn()) co_return;
    const int64_t best = GetMyLeaderboardLocal(type).myPointRxV2.Get();
    if (best > 0) co_await SetMyLeaderboardSever(type, best);
  }
}

Task<std::optional<LeaderboardInfo>> LeaderboardController::GetLeaderboardInfo(LeaderboardType type) {
  if (!ServerAPIController::IsLoggedIn()) co_return std::nullopt;
  co_return co_await Server().GetLeaderboardInfo(type);
}

Task<std::optional<LeaderboardPlayerData>> LeaderboardController::GetMyRanking(LeaderboardType type, int customRound) {
  if (customRound == -1) {
    auto info = co_await GetLeaderboardInfo(type);
    if (!info) co_return std::nullopt;
    customRound = info->round;
  }
  // For a round given by the caller this is the first check; for the current one it repeats the
  // check after a wait.
  if (!ServerAPIController::IsLoggedIn()) co_return std::nullopt;
  co_return co_await Server().GetMyRankLeaderboard(type, customRound);
}

Task<std::optional<LeaderboardRangeData>> LeaderboardController::GetLeaderboardFromServer(LeaderboardType type) {
  co_return co_await Server().GetLeaderboardRange(type, 1, 50);
}

Task<bool> LeaderboardController::TryInitLeaderboard(LeaderboardType type) {
  auto info = co_await GetLeaderboardInfo(type);
  auto& mine = GetMyLeaderboardLocal(type);
  // A round that is already remembered must stay, or the reward that waits for it would be lost.
  if (!info || mine.roundRewardId != -1) co_return false;
  mine.roundRewardId = info->round;
  GetPlayerModel<LeaderboardModel>().Save();
  co_return true;
}

Task<int> LeaderboardController::GetRoundThatWaits(LeaderboardType type, int over) {
  const int earlier = GetMyLeaderboardLocal(type).roundRewardId;
  if (over == -1) co_return earlier;
  // The backend is asked only when another round is remembered. With 4 remembered and 6 over, a
  // rank in 6 gives 6; without one, a rank in 4 gives 4; with neither it is 6 again.
  if (earlier == -1 || earlier == over || co_await GetMyRanking(type, over)) co_return over;
  co_return co_await GetMyRanking(type, earlier) ? earlier : over;
}

Task<bool> LeaderboardController::CanClaimReward(LeaderboardType lbType) {
  co_return (co_await GetWaitingReward(lbType)).has_value();
}

std::vector<LeaderboardController::RankBand> LeaderboardController::GetRankBands(LeaderboardType type) {
  // The infinite mode has its own table; the other boards share the endless one.
  if (type == LeaderboardType::infinite_mode)
    return ReadBands(*GetConfig<ModeInfinityRewardConfig>().GetConfig(ModeInfinityRewardType::ranking_reward));
  return ReadBands(*GetConfig<ModeEndlessRewardConfig>().GetConfig(ModeEndlessRewardType::ranking_reward));
}

Task<std::optional<LeaderboardController::WaitingReward>> LeaderboardController::GetWaitingReward(
    LeaderboardType type) {
  const auto info = co_await GetLeaderboardInfo(type);
  const int waiting = GetMyLeaderboardLocal(type).roundRewardId;
  // While the remembered round is still the current one, its ranks aren't final and nothing waits.
  if (!info || waiting == -1 || waiting == info->round) co_return std::nullopt;
  const auto mine = co_await GetMyRanking(type, waiting);
  if (!mine) co_return std::nullopt;
  // Both ends of a band belong to it. With round 4 remembered, round 5 running and rank 7 in round
  // 4, a band from 4 to 10 is returned together with the 5.
  for (const RankBand& band : GetRankBands(type))
    if (mine->rank >= band.first && mine->rank <= band.last) co_return WaitingReward{info->round, band};
  co_return std::nullopt;
}

void LeaderboardController::ClaimReward(LeaderboardType type, int currentRound, const Rewards& rewards) {
  RewardController::Reward(rewards);
  // Until this moves on, GetWaitingReward offers the same round again. Nothing is checked here, so
  // `currentRound` should be the one that came with the waiting reward.
  GetMyLeaderboardLocal(type).roundRewardId = currentRound;
  GetPlayerModel<LeaderboardModel>().Save();
}

Task<> LeaderboardController::ChangeNickNameSever() {
  if (!ServerAPIController::IsLoggedIn()) co_return;
  bool isKnown = true;
  for (LeaderboardType type : boards)
    if (type != LeaderboardType::stage_ranking) isKnown &= co_await UpdateNicknameLeaderBoard(type);
  auto& settings = GetPlayerModel<SettingModel>();
  settings.isNamePostDue = !isKnown;
  settings.Save();
  // The value means nothing; flipping it is the signal.
  notifyChangeNameServer() = !notifyChangeNameServer().Get();
}

/// False when it has to come again.
Task<bool> LeaderboardController::UpdateNicknameLeaderBoard(LeaderboardType leaderboard) try {
  auto mine = co_await GetMyRanking(leaderboard);
  // Without a score on the board there is nothing to rename, which counts as done. The deck is the
  // one the backend returned, because the post carries name, currency and deck together.
  co_return !mine || !IsRefusal(co_await Server().PostToUserData(leaderboard, ExtraData(mine->ExtraData.d)));
} catch (const std::exception& error) {
  LogWarning("the player's name on a leaderboard: {}", error.what());
  co_return false;
}

Rx<bool>& LeaderboardController::notifyChangeNameServer() {
  static Rx<bool> changed;
  return changed;
}
