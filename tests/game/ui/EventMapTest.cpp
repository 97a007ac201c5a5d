/*
 * Runs the same tests on the maps of two event modes, by taps and by the clock. The fixture brings
 * the player to the third stage, with all stars on the first and one on the second. Moving the
 * cheat minutes closes or reopens an event, and a wait of a little over a second follows so that
 * the screens can catch up. What is refused is checked by its banner, what counts by the stored
 * location and currency.
 */
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/meta/ModeOpening.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/TimeModel.h"
#include "game/ui/shell/MenuController.h"
#include "tests/game/ui/MenuTest.h"

namespace {

class EventMap : public MenuTest, public testing::WithParamInterface<PartType> {
 protected:
  // The members below are already initialised when this body runs, so mode can be used. The story
  // comes first, as events need it; the location is then the third stage, which makes indices 0
  // and 1 stages that he has passed.
  EventMap() {
    StageController::SetLocation(PartType::mode_story, 201001);  // far enough for events
    stages = StageController::GetStages(mode);
    StageController::SetLocation(mode, stages[2]);
    for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(mode, stages[0], star);
    StageController::SaveStageAchievementReward(mode, stages[1], 0);
  }
  void Says(const std::string& steps) { ASSERT_TRUE(world.Play(steps)); }
  void Open() {
    Says(mode == PartType::event_frozen ? "tap btnEventFrozen\nwait 0.3" : "tap btnEventNormal\nwait 0.3");
  }
  // The name must exist below the scene's root even when it is hidden, since the result of the
  // search is used directly.
  static bool IsShown(const char* name) { return World::Root(Lifetime::scene).FindBelow(name)->IsShown(); }

  // Members are initialised in the order they are declared: the next one reads mode, and the two
  // after that read isFestival, so they can't change places.
  const PartType mode = GetParam();
  const bool isFestival = mode == PartType::event_normal;
  // By the clock of scripts a Monday has just begun, and both are open.
  const int minutesUntilClosed = (isFestival ? 12 : 4 * 24 + 12) * 60;  // Monday noon; Friday noon
  // Ends with a line break so that more steps can be appended. The spaces before d and h don't
  // break, and the script must have the same ones.
  const std::string refusal = fmt::format("expect ItemBanner Opens in 2\u00a0d {}\u00a0h.\n", isFestival ? 21 : 11);
  std::vector<int> stages;
};

INSTANTIATE_TEST_SUITE_P(Both, EventMap, testing::Values(PartType::event_normal, PartType::event_frozen));

}  // namespace

TEST_P(EventMap, AllStarsOfAStageBringGemsOnce) {
  Open();
  const auto gems = [] { return GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem); };
  const int64_t before = gems();
  Says("tap ItemStageEvent[1]/btnReward\nwait 0.5");
  EXPECT_EQ(gems(), before) << "one star isn't enough";
  Says("tap ItemStageEvent[0]/btnReward\nuntil PopupReceiveReward");
  EXPECT_EQ(gems(), before + 10);
  EXPECT_TRUE(StageController::IsStageBonusAchievementClaimed(mode, stages[0]));
}

TEST_P(EventMap, OnlyReachedStagesWithStarsLeftOpen) {
  Open();
  // The wait at the end lets the banner go before the next tap.
  Says("tap ItemStageEvent[0]/btnStage\nwait 0.4\nexpect ItemBanner You have all the stars of this stage.\nwait 3");
  // Index 4 lies beyond the third stage, so nothing may open. Index 2 is the one he stands at and
  // is called Stage 3, as names count from one.
  Says("tap ItemStageEvent[4]/btnStage\nwait 0.3");
  EXPECT_FALSE(IsShown("contentSelectStagePresenter"));
  Says("tap ItemStageEvent[2]/btnStage\nwait 0.3\nexpect localizedStage Stage 3");
}

TEST_P(EventMap, WhoIsInsideSeesItClose) {
  const char* map = isFestival ? "contentEventNormal" : "contentEventFrozen";
  auto& minutesAhead = GetPlayerModel<TimeModel>().cheatMinuteRx;
  Open();
  // The clock jumps while the map is open. The stage can still be looked at, but starting it is
  // refused and the panel stays.
  minutesAhead = minutesUntilClosed;
  Says("wait 1.1\ntap ItemStageEvent[2]/btnStage\nwait 0.5\ntap btnStart\nwait 0.4\n" + refusal);
  EXPECT_TRUE(IsShown("contentSelectStagePresenter")) << "no battle begins";
  Says("key back\nwait 3");
  Open();
  Says(refusal);
  EXPECT_FALSE(IsShown(map));
  Menu().OnNavigate(isFestival ? TooltipShortcutType::event_normal : TooltipShortcutType::event_frozen);
  EXPECT_TRUE(IsShown(map)) << "shortcuts lead there at any time";
  Says("key back\nwait 0.1");
  // A full week later it is the beginning of a Monday again, and the event is open.
  minutesAhead = 7 * 24 * 60;
  Says("wait 1.1");
  Open();
  EXPECT_TRUE(IsShown(map));
}

TEST_P(EventMap, IsGoneOutsideOfItsDaysWhereTheTableHidesIt) {
  const char* button = mode == PartType::event_normal ? "btnEventNormal" : "btnEventFrozen";
  // Changes the loaded row itself, so that the button disappears on closed days instead of
  // refusing.
  const_cast<ContentsOpenTimeConfigItem&>(*ModeOpening::GetTimes(mode)).end_period_hide_type = HideType::contents_hide;
  // Days count from Monday: 5 is a Saturday, when just the festival is there, and 2 a Wednesday,
  // when just the other is.
  for (auto [day, isShown] : {std::pair(5, mode == PartType::event_normal), {2, mode == PartType::event_frozen}}) {
    GetPlayerModel<TimeModel>().cheatMinuteRx = day * 24 * 60;
    Says("wait 1.1");
    EXPECT_EQ(IsShown(button), isShown) << day;
  }
}

TEST_P(EventMap, ABattleThatOutlastsItsDaysCountsAndIsTheLast) {
  Open();
  Says("tap ItemStageEvent[2]/btnStage\nwait 0.5\ntap btnStart\nuntil btnAutoOption\nwait 2");
  // The battle began while the event was open, and it closes during the fight. Damage equal to the
  // castle's remaining health then wins the stage.
  GetPlayerModel<TimeModel>().cheatMinuteRx = minutesUntilClosed;
  auto& castle = TowerController::instance->towerEnemy->stat;
  castle.TakeDamage(castle.hp());
  // Both ways on are refused, the button for the next stage and the map. That the fourth stage's
  // panel can be opened at all shows that the win was counted.
  Says("until btnHome 60\nwait 2\ntap btnNextStage\nwait 0.4\n" + refusal +
       "wait 3\ntap btnHome\nuntil ItemStageEvent\nwait 1\ntap ItemStageEvent[3]/btnStage\nwait 0.5\ntap btnStart\n"
       "wait 0.4\n" +
       refusal);
  EXPECT_EQ(StageController::GetLocationValue(mode), stages[3]);
}

TEST_P(EventMap, StaysAtTheChapterOfItsTabs) {
  StageController::SetLocation(mode, stages[9]);
  Open();
  Says("tap ItemStageEvent[9]/btnStage\nwait 0.5\ntap btnStart\nuntil btnPause\nwait 3");
  // Wins and losses are called directly, as the fights don't matter here. The win leads from the
  // tenth stage into the next one, which is lost.
  GameController::instance->WinStage();
  Says("until btnNextStage\nwait 2\ntap btnNextStage\nwait 1\nuntil btnPause\nwait 3");
  GameController::instance->LoseStage();
  // The stage after the tenth is called Stage 1 again, so it belongs to the next chapter. The
  // panel shows it, while the map behind it must still be at Chapter 1, where he left it.
  Says(
      "until PopupLoseStage\nwait 1\ntap btnHome\nuntil ContentSelectStagePresenter\nwait 1\n"
      "expect localizedStage Stage 1\ntap contentSelectStagePresenter/btnCloses\nwait 0.3\n"
      "expect chapterAchievement/txtTitle Chapter 1");
}
