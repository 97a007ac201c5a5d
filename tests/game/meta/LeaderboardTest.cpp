/*
 * Runs the leaderboard and endless mode rules against a board held in memory, which a test can
 * move to another round, disconnect or sign out of. The controllers post to that board and keep
 * the player's own score, rank and waves in the models, and the tests compare both sides. Its
 * answers take a frame, so the world has to run until a task is done before the outcome can be
 * read. A new round starts when a test changes the round number, and the controllers find out the
 * next time they ask.
 */
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/meta/EndlessController.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/SettingController.h"
#include "game/services/ServerAPIController.h"
#include "game/state/DeckModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/SettingModel.h"
#include "game/state/TimeModel.h"
#include "tests/game/meta/RulesTest.h"

namespace {

/// Keeps the player's scores by round and answers a frame later.
class Boards : public ServerAPIController {
 public:
  Boards() { userTokenRx = "token"; }
  Task<std::optional<LeaderboardInfo>> GetLeaderboardInfo(LeaderboardType) override {
    // The frame passes before the flag is read, so what counts is the connection when the answer
    // comes, not when the question was asked.
    co_await Frames(1);
    if (isLost) throw Error("no connection");
    co_return LeaderboardInfo{.round = round, .end_time = end};
  }
  Task<std::optional<LeaderboardPlayerData>> GetMyRankLeaderboard(LeaderboardType type, int customRound) override {
    co_await Frames(1);
    // A board without a score in that round is a normal answer, not an error.
    auto* posted = scores[customRound].Find(type);
    co_return posted ? std::optional(*posted) : std::nullopt;
  }
  Task<ServerAPIResponseStatus> PostToLeaderboard(LeaderboardType type, LeaderboardItemExtraData extra,
                                                  int64_t score) override {
    co_await Frames(1);
    if (isLost) throw Error("no connection");
    // The score goes to the round that is running when the answer comes. The rank is 4 whatever
    // the score, and the tests below count on that number.
    scores[round].Set(type, LeaderboardPlayerData{.rank = 4, .score = score, .ExtraData = extra});
    co_return ServerAPIResponseStatus::success;
  }
  Task<ServerAPIResponseStatus> PostToUserData(LeaderboardType type, LeaderboardItemExtraData extra) override {
    co_await Frames(1);
    // Only the extra data changes, so a score must already have been posted to this board in the
    // current round.
    scores[round].Find(type)->ExtraData = extra;
    co_return ServerAPIResponseStatus::success;
  }
  void SignOut() { userTokenRx = ""; }

  int round = 7;
  int64_t end = 0;
  bool isLost = false;
  OrderedMap<int, OrderedMap<LeaderboardType, LeaderboardPlayerData>> scores;
};
COMPONENT(Boards);

class Leaderboards : public RulesTest {
 protected:
  /// Runs a task to its end.
  template <class T>
  T Wait(Task<T> task) {
    // The detached task writes into this local through a pointer, so Wait must not return before
    // the result has arrived.
    std::optional<T> result;
    Take(std::move(task), &result).Detach();
    player.world.RunUntil([&] { return result.has_value(); });
    return *result;
  }
  void Finish(Task<> task) {
    player.world.RunUntil([&] { return task.IsDone(); });
  }
  static constexpr LeaderboardType fire = LeaderboardType::endless_mode_fire;
  // Members are set up in the order they are declared, so the board is in the world before the
  // controller is first asked for the player's entry.
  Boards& boards = player.world.Add<Boards>();
  LeaderboardModel::LeaderboardModelItem& mine = LeaderboardController::GetMyLeaderboardLocal(fire);

 private:
  template <class T>
  static Task<> Take(Task<T> task, std::optional<T>* result) {
    *result = co_await std::move(task);
  }
};

}  // namespace

TEST(LeaderboardScore, CountsWavesBeforePoints) {
  using namespace LeaderboardController;
  // A wave is worth 1'000'000'000, so 3 waves and 450 points make 3'000'000'450. Points have to
  // stay below one wave's worth for the way back to work.
  EXPECT_EQ(ConvertValtoScore(3, 450), 3'000'000'450);
  EXPECT_EQ(ConvertScoreToVal(3'000'000'450), (std::pair(3, 450)));
  EXPECT_LT(ConvertValtoScore(0, 999'999'999), ConvertValtoScore(1, 0));
  // The highest int as wave gives 2'147'483'647'000'000'005, which still fits into 64 bits.
  EXPECT_EQ(ConvertScoreToVal(ConvertValtoScore(2'147'483'647, 5)), (std::pair(2'147'483'647, 5)));
}

TEST_F(Leaderboards, AScoreIsPostedWithItsDeckAndRemembered) {
  int unit = GetPlayerModel<DeckModel>().GetDeck(0).GetDecksValue()[0];
  // The empty place in the middle has to survive: three places need two separators, which are
  // counted below.
  std::vector<int> deck{unit, 0, unit};
  Finish(LeaderboardController::SetMyLeaderboard(fire, 500, deck));
  const auto& posted = *boards.scores[7].Find(fire);
  EXPECT_EQ(posted.ExtraData.n, GetPlayerModel<SettingModel>().nickName.Get());
  EXPECT_EQ(std::count(posted.ExtraData.d.begin(), posted.ExtraData.d.end(), '_'), 2);
  EXPECT_EQ(mine.myPointRxV2.Get(), 500);
  EXPECT_EQ(mine.myRankRx.Get(), 4);
  // Rank 9 comes with 499 points, less than the 500 already held, so both are ignored.
  LeaderboardController::SetMyLeaderboardLocal(fire, 9, 499);
  EXPECT_EQ(mine.myRankRx.Get(), 4) << "a worse score changes nothing";

  SettingController::ChangeNickName("Rowan");
  player.world.RunFrames(30);  // one board after the other
  EXPECT_EQ(boards.scores[7].Find(fire)->ExtraData.n, "Rowan");

  boards.SignOut();
  // 900 would beat 500, but without a token the score isn't even kept locally.
  Finish(LeaderboardController::SetMyLeaderboard(fire, 900));
  EXPECT_EQ(mine.myPointRxV2.Get(), 500);
}

TEST_F(Leaderboards, ARankChangesOnceHoweverOftenItIsTold) {
  mine.myRankRx = 9;
  Finish(LeaderboardController::SetMyLeaderboard(fire, 500));
  // Rank 4 is already there from the post. If it were taken as a change again, 4 would move into
  // lastRankRx and the 9 would be lost.
  LeaderboardController::SetMyLeaderboardLocal(fire, 4, 500);  // the result of the run asks, too
  EXPECT_EQ(mine.lastRankRx.Get(), 9);
}

TEST_F(Leaderboards, ARoundsRewardWaitsInTheNextRoundOnly) {
  EXPECT_TRUE(Wait(LeaderboardController::TryInitLeaderboard(fire)));
  // Round 7 has to be met first, so that round 8 is later seen as a different one.
  Finish(EndlessController::ResetRankingIfRoundIdDifferent(ElementalType::fire));
  Finish(LeaderboardController::SetMyLeaderboard(fire, 500));
  auto& progress = GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(ElementalType::fire);
  progress.highestWaveRx = 12;
  EXPECT_FALSE(Wait(LeaderboardController::CanClaimReward(fire)));

  // Moving on to round 8 clears the 12 waves and the 500 points, but the reward for round 7 must
  // outlive them until it is claimed.
  boards.round = 8;
  Finish(EndlessController::ResetRankingIfRoundIdDifferent(ElementalType::fire));
  EXPECT_EQ(progress.highestWaveRx.Get(), 0);
  EXPECT_EQ(mine.myPointRxV2.Get(), 0);
  EXPECT_TRUE(Wait(LeaderboardController::CanClaimReward(fire)));
  LeaderboardController::ClaimReward(fire, boards.round, {});
  EXPECT_FALSE(Wait(LeaderboardController::CanClaimReward(fire)));
}

/// The week's reset came first, and he has played since then.
TEST_F(Leaderboards, WhatWasReachedInARoundStaysWhenItIsMet) {
  Finish(EndlessController::FollowBoardRounds());
  auto& progress = GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(ElementalType::fire);
  progress.highestWaveRx = 12;
  Finish(LeaderboardController::SetMyLeaderboard(fire, 500));
  ++boards.round;
  // The new round ends together with the player's current week, so what he reached this week
  // belongs to it and isn't cleared.
  boards.end = GetPlayerModel<TimeModel>().nextWeekReset.unixSeconds;
  Finish(EndlessController::FollowBoardRounds());
  EXPECT_EQ(progress.highestWaveRx.Get(), 12);
  EXPECT_EQ(mine.myPointRxV2.Get(), 500);
  EXPECT_TRUE(boards.scores[boards.round].Find(fire)) << "the old round still ran there when he posted it";
  EXPECT_TRUE(Wait(LeaderboardController::CanClaimReward(fire)));
}

TEST_F(Leaderboards, TheInfiniteModeHasRoundsToo) {
  const auto tower = LeaderboardType::infinite_mode;
  auto& progress = GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(ElementalType::fire);
  progress.highestWaveRx = 12;
  Finish(EndlessController::FollowBoardRounds());
  EXPECT_EQ(progress.highestWaveRx.Get(), 12) << "from before he was signed in";
  auto play = [&](int64_t score) {
    Finish(LeaderboardController::SetMyLeaderboard(tower, score));
    EXPECT_EQ(LeaderboardController::GetMyLeaderboardLocal(tower).myPointRxV2.Get(), score);
  };
  // Each call moves the board one round further. After a score in round 7 the two calls ask in
  // rounds 8 and 9, the claim is made in 9, and round 10 has nothing left to give.
  auto hasReward = [&] {
    ++boards.round;
    Finish(EndlessController::FollowBoardRounds());
    return Wait(LeaderboardController::CanClaimReward(tower));
  };
  play(30);
  EXPECT_TRUE(hasReward());
  EXPECT_TRUE(hasReward()) << "it waits while he stays away";
  LeaderboardController::ClaimReward(tower, boards.round, {});
  EXPECT_FALSE(hasReward());
  // 20 is less than the 30 from before, so it only counts if the rounds in between have cleared
  // the local score.
  play(20);
  EXPECT_TRUE(hasReward());
}

/// It is met as soon as the connection is back: the next round would take the place of one that nobody has met.
TEST_F(Leaderboards, ARoundThatBeginsWithoutAConnectionTakesWhatWasReachedMeanwhile) {
  const auto boardsOfRuns = {fire, LeaderboardType::infinite_mode};
  Finish(EndlessController::FollowBoardRounds());
  for (auto type : boardsOfRuns) Finish(LeaderboardController::SetMyLeaderboard(type, 900));
  boards.isLost = true;
  ++boards.round;
  boards.end = GetPlayerModel<TimeModel>().nextWeekReset.unixSeconds;
  // The reset can't wait for the board: the 900 of the old round has to be gone before 500 can
  // count as a best score.
  EndlessController::ResetRewardType(ModeEndlessRewardType::ranking_reward, ResetType::weekly);
  for (auto type : boardsOfRuns) Finish(LeaderboardController::SetMyLeaderboard(type, 500));
  boards.isLost = false;
  // Nothing is called here, so both scores have to go out by themselves within 62 seconds of the
  // connection's return. The old round's reward must still be there afterwards.
  player.world.RunSeconds(62);
  for (auto type : boardsOfRuns) {
    SCOPED_TRACE(EnumName(type));
    const auto* posted = boards.scores[boards.round].Find(type);
    EXPECT_TRUE(posted && posted->score == 500);
    EXPECT_TRUE(Wait(LeaderboardController::CanClaimReward(type)));
  }
}

/// Perhaps he neither plays there again nor looks at the board before its round is over.
TEST_F(Leaderboards, AScoreThatDidntArriveIsPostedAsSoonAsThereIsAConnection) {
  boards.isLost = true;
  Finish(LeaderboardController::SetMyLeaderboard(fire, 500));
  // This first stretch passes without a connection, so a failed attempt must not be the last one.
  player.world.RunSeconds(62);
  boards.isLost = false;
  player.world.RunSeconds(62);
  EXPECT_TRUE(boards.scores[boards.round].Contains(fire));
}

TEST_F(Leaderboards, ADeckKeepsItsEmptyPlaces) {
  const auto& sword = GetRow<ItemConfig>("item_unit_unitcard_human_sword_01");
  const auto deck = [](const std::string& codes) { return LeaderboardController::GetDecks({.d = codes}); };
  // Separators stand between places, so there is always one place more than separators: two give
  // three places, nine give ten, and no text at all gives a single empty one.
  EXPECT_EQ(deck(sword.index_utf + "__" + sword.index_utf), (std::vector{sword.index_num, 0, sword.index_num}));
  EXPECT_EQ(deck(sword.index_utf + "_________"), (std::vector{sword.index_num, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
  EXPECT_EQ(deck(""), std::vector{0});
}

TEST_F(Leaderboards, ATimedResetAlsoHappensWithoutAConnection) {
  auto& model = GetPlayerModel<GameModeEndlessModel>();
  model.SetEndMode(ElementalType::fire, 5, 300);
  Give(CurrencyType::endless_wave_point, 300);
  EndlessController::ResetRewardType(ModeEndlessRewardType::ranking_reward, ResetType::daily);
  EXPECT_EQ(Held(CurrencyType::endless_wave_point), 300) << "it starts over every week";
  boards.isLost = true;
  EndlessController::ResetRewardType(ModeEndlessRewardType::ranking_reward, ResetType::weekly);
  // No frame has run since the reset, so it must have happened within the call, before the board
  // could answer.
  EXPECT_EQ(Held(CurrencyType::endless_wave_point), 0);
  EXPECT_EQ(model.GetWaveProgression(ElementalType::fire).highestWaveRx.Get(), 0);
  // The board fails a frame after it is asked, so these frames let the error arrive while the test
  // still runs. It must not escape from the controller.
  player.world.RunFrames(3);
}
