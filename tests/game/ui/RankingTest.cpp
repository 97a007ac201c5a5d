/*
 * Checks the ranking boards, their round rewards and the presents for wave points without a
 * network. A server component with fixed answers replaces the real controller, and the tests then
 * use either the whole popup or a RunBoards built alone from its template. The answers take a few
 * frames, which lets a test change tabs or sign in while a request is under way. Payments are read
 * as differences in gems.
 */
#include "game/meta/EndlessController.h"
#include "game/services/ServerAPIConfig.h"
#include "game/services/ServerAPIController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/DeckModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/ui/ranking/PopupRanking.h"
#include "game/ui/ranking/RunBoards.h"
#include "tests/game/ui/MenuTest.h"

namespace {

/// Sixty players and this one, on the board of fire alone.
class RankingServer : public ServerAPIController {
 public:
  RankingServer() { userTokenRx = "token"; }
  Task<std::optional<LeaderboardRangeData>> GetLeaderboardRange(LeaderboardType type, int begin, int end) override {
    // The delay matters: it lets an answer arrive after the player has moved to another element.
    co_await Frames(2);
    LeaderboardRangeData board;
    if (type != LeaderboardType::endless_mode_fire) co_return board;
    // Both ends of the range are included. The score holds the wave in billions and the points
    // below that, so rank 2 has 98'000'000'345 and is shown as wave 98 with 345 points.
    for (int rank = begin; rank <= end; ++rank)
      board.rank_list.push_back({rank, (100 - rank) * 1'000'000'000LL + 345, {.n = fmt::format("Player {}", rank)}});
    // The second row carries a value that names no unit, and it must still be shown. The range has
    // to hold at least two ranks for this access.
    board.rank_list[1].ExtraData.d = "_" + std::string("not a unit");
    board.rank_info = LeaderboardPlayerData{61, 2'000'000'007, {.n = "Me"}};
    co_return board;
  }
  Task<std::optional<LeaderboardInfo>> GetLeaderboardInfo(LeaderboardType) override {
    co_return LeaderboardInfo{.round = 2};
  }
  // Only round 1 has a result for this player. While the current round is 2, that is the one that
  // has ended.
  Task<std::optional<LeaderboardPlayerData>> GetMyRankLeaderboard(LeaderboardType, int round) override {
    co_return round == 1 ? std::optional(LeaderboardPlayerData{.rank = 1}) : std::nullopt;
  }
  void SignIn() { userTokenRx = "token"; }
};
COMPONENT(RankingServer);

}  // namespace

TEST_F(MenuTest, TheRankingShowsTheBoardOfTheChosenElement) {
  Replace<RankingServer, ServerAPIController>();
  ServerAPIConfig::Use({.liveHost = "https://somewhere"});
  // The board without entries is tested first, then the one of fire, and last a quick change of
  // tabs. There the rows of fire must not replace the notice of the board chosen after it.
  EXPECT_TRUE(world.Play(
      "tap tab_ranking\nuntil PopupRanking\nwait 0.5\nexpect txtNoti There are no rankings to show.\n"
      "tap multiTabEndless/btnSelect[1]\nwait 0.5\nexpect ItemRankStage[1]/txtName Player 2\n"
      "expect ItemRankStage[1]/localizedRecord Wave 98, 345 points\nexpect parentMine/txtRankNumber 61\n"
      // The answer for fire comes too late.
      "tap multiTabEndless/btnSelect[0]\ntap multiTabEndless/btnSelect[1]\ntap multiTabEndless/btnSelect[2]\nwait 0.5\n"
      "expect txtNoti There are no rankings to show."));
}

TEST_F(MenuTest, OnlyTheFirstThreeOfARunsBoardAreLarge) {
  Replace<RankingServer, ServerAPIController>();
  ServerAPIConfig::Use({.liveHost = "https://somewhere"});
  auto& boards = Instantiate<RunBoards>(LoadTemplate("ranking/run-boards"), world.Root());
  Rx<bool> areRewards;
  boards.Setup(areRewards);
  boards.Show(LeaderboardType::endless_mode_fire);
  world.RunSeconds(0.5);
  ListView& list = boards.rankingPresenter->list->View();
  // Rows 0 and 2 are large and row 3 is small, while at 40 all three are small. Scrolling back to
  // 0 proves that a reused row also grows again.
  for (int first : {0, 40, 0}) {  // the same rows show others meanwhile
    list.ScrollTo(first);
    world.RunSeconds(0.1);
    for (int i : {first, first + 2, first + 3}) {
      const Object* row = list.CellOf(i);
      ASSERT_TRUE(row) << i;
      EXPECT_EQ(row->Size().y, i < 3 ? 94 : 84) << i;
      EXPECT_EQ(row->Get<ItemRankStage>()->txtRankNumber->style.size, i < 3 ? 38 : 36) << i;
    }
  }
}

TEST_F(MenuTest, ARoundsRewardComesWithALateSignInAndOnce) {
  Replace<RankingServer, ServerAPIController>();
  auto& server = dynamic_cast<RankingServer&>(*ServerAPIController::instance);
  // The session ends before the boards are set up, so at first there is no reward to show.
  server.EndSession();
  LeaderboardController::GetMyLeaderboardLocal(LeaderboardType::endless_mode_fire).roundRewardId = 1;
  GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(ElementalType::fire).lastRoundReset = 2;
  auto& boards = Instantiate<RunBoards>(LoadTemplate("ranking/run-boards"), world.Root());
  Rx<bool> areRewards{true};
  boards.Setup(areRewards);
  boards.Show(LeaderboardType::endless_mode_fire);
  world.RunSeconds(0.2);
  EXPECT_TRUE(boards.rankingRewardPresenter->noRewardObj->IsActive());
  server.SignIn();
  // Following the rounds after the sign-in must update boards that are already open, without
  // calling Show again.
  EndlessController::FollowBoardRounds().Detach();
  world.RunSeconds(0.2);
  EXPECT_TRUE(boards.rankingRewardPresenter->yourReward->object().IsActive());
  EXPECT_FALSE(boards.rankingRewardPresenter->noRewardObj->IsActive());

  const int64_t before = GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem);
  GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(ElementalType::fire).lastRoundReset = 1;  // just ended
  // The rounds are followed again after each press, which gives the reward a chance to come back.
  // Two presses may still add only 1000 gems in all.
  for (int press = 0; press < 2; ++press) {
    boards.rankingRewardPresenter->btnYourReward->Click();
    world.RunSeconds(0.5);
    EndlessController::FollowBoardRounds().Detach();
    world.RunSeconds(0.5);
  }
  EXPECT_EQ(GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem), before + 1000);
}

TEST_F(MenuTest, WavePointsEarnPresentsOnce) {
  auto& wallet = GetPlayerModel<CurrencyModel>();
  wallet.Set(CurrencyType::endless_wave_point, 450);
  // The gems are read before the popup opens. The first press on btnReward pays 20, the second
  // nothing, although the 450 points are below the third milestone of 600.
  const int64_t before = wallet.Get(CurrencyType::gem);
  EXPECT_TRUE(
      world.Play("tap tab_ranking\nuntil PopupRanking\nwait 0.5\n"
                 "expect ItemEndlessRewardMilestonePresenter[2]/txtMilestone 450/600\ntap btnReward\nuntil "
                 "PopupReceiveReward\nwait 0.5\n"
                 "key back\nwait 0.5\ntap btnReward\nwait 0.5"));
  EXPECT_EQ(wallet.Get(CurrencyType::gem), before + 20);
}
