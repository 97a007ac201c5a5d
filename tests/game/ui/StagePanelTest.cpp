/*
 * Checks the panel that opens for a stage: the way into battle, sweeping, rewards and the choice
 * of a deck. Most tests raise the event that opens the panel and then let a script tap and read
 * it, while stars, tickets and decks are set through controllers and models. What the panel shows
 * is compared with those models, also after they change while it is open.
 */
#include "game/battle/flow/GameController.h"
#include "game/meta/BuffController.h"
#include "game/meta/DeckController.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/DeckModel.h"
#include "game/state/TimeModel.h"
#include "game/ui/menu/map/ContentBattleStoryMode.h"
#include "tests/game/ui/MenuTest.h"

namespace {

constexpr PartType story = PartType::mode_story;

class StagePanel : public MenuTest {
 protected:
  // Raises the event directly, so no stage has to be found and tapped on the map first. Two frames
  // pass before the panel is used.
  void Open(int location, PartType mode = story) {
    ContentBattleStoryMode::OnEventOpenSelectStage.Raise(location, mode);
    world.RunFrames(2);
  }
  // A failed step marks the test as failed, but ASSERT leaves only this method and the test
  // continues with its next line.
  void Says(const std::string& steps) { ASSERT_TRUE(world.Play(steps)); }
};

}  // namespace

TEST_F(StagePanel, LeadsIntoItsBattleOnce) {
  StageController::SetLocation(story, 101003);
  Open(101003);
  Says(
      "expect localizedStage Stage 3\ntap btnPreviousStage\nwait 0.1\nexpect localizedStage Stage 2\nexpect "
      "txtClassMonster Warrior");
  int loads = 0;
  // Subscribed before the double tap, so a second load would be counted. The panel had been moved
  // from stage 3 back to stage 2, and the battle must be the latter.
  GameController::OnEventLoadStage.Subscribe(subs, [&] { ++loads; });
  Says("tap btnStart x2\nuntil UIMainGameplay\nwait 1");
  EXPECT_EQ(GameController::location(), 101002);
  EXPECT_EQ(CurrentScene(), "5-story-mode");
  EXPECT_EQ(loads, 1);
}

TEST_F(StagePanel, SweepsAskForStarsBeforeTickets) {
  StageController::SetLocation(story, 101002);
  GetPlayerModel<CurrencyModel>().Set(CurrencyType::sweep_ticket, 0);
  Open(101001);
  // Stars and tickets are both missing, and the stars are to be named first. The long wait keeps
  // this banner apart from the one expected next.
  Says("tap btnSweep\nwait 0.3\nexpect ItemBanner Win 3 stars here first, then you can sweep.\nwait 2");
  for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(story, 101001, star);
  Open(101001);
  Says("tap btnSweep\nwait 0.3\nexpect ItemBanner No sweep tickets left. Missions and chests bring new ones.");
  GetPlayerModel<CurrencyModel>().Set(CurrencyType::sweep_ticket, 4);
  // Four tickets held against a price of one. The panel is still open from before and has to
  // follow the purse.
  Says("wait 0.1\nexpect txtTicketCost 4/1");

  auto& wallet = GetPlayerModel<CurrencyModel>();
  const int64_t gold = wallet.Get(CurrencyType::gold);
  // Max takes all four tickets. The double tap must not sweep again: 4 x 1000 and the first win's
  // 5000 make 9000 gold.
  Says("tap btnSweep\nuntil PopupSweep\nwait 0.5\ntap PopupSweep/btnMax\ntap PopupSweep/btnSweep x2");
  Says("until PopupReceiveReward");
  EXPECT_EQ(wallet.Get(CurrencyType::sweep_ticket), 0);
  EXPECT_EQ(wallet.Get(CurrencyType::gold), gold + 4 * 1000 + 5000) << "with the first win's, which is still open";
}

TEST_F(StagePanel, ItsRewardsFollowABoosterThatRunsOut) {
  StageController::SetLocation(story, 101002);
  for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(story, 101001, star);
  GetPlayerModel<CurrencyModel>().Set(CurrencyType::sweep_ticket, 4);
  // The booster adds 30 percent, so 500 is shown as 650.
  ASSERT_TRUE(BuffController::BuyBooster(103, 0));
  Open(101001);
  Says(
      "wait 0.5\nexpect contentSelectStagePresenter/parentItem/txtAmount 650\ntap btnSweep\nuntil PopupSweep\nwait "
      "0.5\n"
      "expect PopupSweep/parentReward/txtAmount 650");
  // Past the end of the booster while the popup is open. The popup must fall back to 500, and so
  // must the panel underneath, which is read after the popup is closed.
  GetPlayerModel<TimeModel>().cheatMinuteRx += 31;
  Says("wait 1.5\nexpect PopupSweep/parentReward/txtAmount 500\nkey back\nwait 0.5");
  Says("expect contentSelectStagePresenter/parentItem/txtAmount 500");
}

TEST_F(StagePanel, ShowsTheDeckThatWillFight) {
  StageController::SetLocation(story, 101002);
  Open(101002);
  Says("tap btnDeck\nwait 0.1\ntap DeckPresetSelectItemPresenter[1]");
  EXPECT_EQ(GetPlayerModel<DeckModel>().SelectedDeck(), 1);
  // Read before the deck is emptied, since value() throws when the slot holds nobody.
  const int hare = DeckController::TryGetIndexUnitBySlot(1, 1).value();
  DeckController::UnEquipAllDeck(1, false);
  DeckController::EquipDeck(hare, 0, 1, false);
  Says("wait 0.1\nexpect ItemSlotDeckUsingPresenter[0]/txtFood 45");
  // Decks count from 0, so the number of unlocked ones is also the index of the first locked one.
  // Tapping it must leave deck 1 selected.
  const int open = GetPlayerModel<DeckModel>().TotalDeckUnlocked();
  Says(fmt::format("tap DeckPresetSelectItemPresenter[{}]\nwait 0.3\nexpect ItemBanner This deck is still locked.",
                   open));
  EXPECT_EQ(GetPlayerModel<DeckModel>().SelectedDeck(), 1);
}

TEST_F(StagePanel, EventsHaveNeitherSweepNorNeighbours) {
  StageController::SetLocation(story, 201001);
  const int next = StageController::GetStages(PartType::event_normal)[1];
  StageController::SetLocation(PartType::event_normal, next);
  Says("tap btnEventNormal\nwait 0.3\ntap ItemStageEvent[1]/btnStage\nwait 0.3\nexpect localizedStage Stage 2");
  // The buttons are looked up in the whole scene, hidden ones included: they have to be there and
  // not be shown.
  for (const char* absent : {"btnSweep", "btnNextStage", "btnPreviousStage"})
    EXPECT_FALSE(World::Root(Lifetime::scene).FindBelow(absent)->IsShown()) << absent;
}
