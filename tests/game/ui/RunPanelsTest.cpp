/*
 * Drives the menu panels of the infinite and endless modes by scripted taps and then looks at the
 * models and controllers behind them: which wave a run starts at, how many entries are left and
 * what a new week resets. Tests set up progress in the player's models first, open the panel, and
 * check both the shown texts and the resulting state. An entry is spent when a run begins, and a
 * refused start leaves the count alone.
 */
#include "game/battle/flow/EndlessModeWaveController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/InfiniteModeGameController.h"
#include "game/data/StageConfig.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/TimeModel.h"
#include "game/state/TutorialModel.h"
#include "tests/game/ui/MenuTest.h"

namespace {

constexpr PartType infinite = PartType::mode_infinite, endless = PartType::mode_endless;

class RunPanels : public MenuTest {
 protected:
  RunPanels() { StageController::SetLocation(PartType::mode_story, 201001); }  // far enough for both modes
  // Returns void because a failing ASSERT returns without a value. It leaves only this helper, so
  // the calling test goes on to its next statement.
  void Says(const std::string& steps) { ASSERT_TRUE(world.Play(steps)); }
  /// Water's best wave was 12.
  void OpenContinuation() {
    // This one call gives both numbers the script expects below, the best wave and the last run,
    // unlike setting highestWaveRx alone.
    Endless().SetEndMode(ElementalType::water, 12, 0);
    Says(
        "tap btnEndlessMode\nwait 0.1\ntap btnWaterElemental\nwait 0.1\nexpect txtWeeklyWave Best wave: 12\ntap "
        "btnBattle\nuntil PopupSelectElementEndless\nwait 0.5\ntap ItemSelectElementEndlessPresenter[3]/btnEnter\n"
        "until PopupContinueEndlessMode\nwait 0.5\nexpect tmpCurrWave Last run: wave 12");
  }
  void PassAWeek() {
    // The offset is in minutes: 7 * 24 * 60 = 10080. The world must then run a little before the
    // change of week is looked for.
    GetPlayerModel<TimeModel>().cheatMinuteRx += 7 * 24 * 60;
    world.RunSeconds(1.5);
  }
  static GameModeInfinityModel& Infinity() { return GetPlayerModel<GameModeInfinityModel>(); }
  static GameModeEndlessModel& Endless() { return GetPlayerModel<GameModeEndlessModel>(); }
};

}  // namespace

TEST_F(RunPanels, TheChosenWaveBeginsForOneEntry) {
  Infinity().infiniteModeHighestClearRx = 45;
  // Item 4 is tapped last and replaces item 5, so the run starts at 40, within the 45 already
  // cleared. Pressing btnBattle x2 still costs one entry, from 3 to 2.
  Says(
      "tap btnInfiniteMode\nwait 0.1\nexpect localizedDailiyLimit 3 of 3 left today\ntap ItemWaveInfinite[5]\ntap "
      "ItemWaveInfinite[4]\ntap btnBattle x2\nuntil PopupCardSelection");
  EXPECT_EQ(CurrentScene(), "6-infinity-mode");
  EXPECT_EQ(InfiniteModeGameController::waveStartRx.Get(), 40);
  EXPECT_EQ(StageController::GetEntryValue(infinite), 2);
  EXPECT_EQ(Infinity().infiniteModeEnterCountRx.Get(), 1);
}

TEST_F(RunPanels, WhatIsSaidOfTheCardsEndsWithAnyOfThem) {
  // Without this mark the tutorial's message comes up at the card choice; picking a card must end
  // it just as well.
  GetPlayerModel<TutorialModel>().tutorialCompleted.Remove("tower_card");
  Says("tap btnInfiniteMode\nwait 0.1\ntap btnBattle\nuntil MessageBoxItem\nwait 0.5\ntap btnCards[2]\nwait 1.5");
  EXPECT_FALSE(TutorialController::InTutorial());
}

TEST_F(RunPanels, AWaveThatWasntReachedCantBegin) {
  Infinity().infiniteModeHighestClearRx = 145;
  Says(
      "tap btnInfiniteMode\nwait 0.1\ntap ItemWaveInfinite[7]\ntap btnNext\nwait 0.1\ntap btnBattle\nwait 0.4\nexpect "
      "ItemBanner You haven’t come this far yet.");
  // The wave is checked before anything is paid, so all 3 entries remain.
  EXPECT_EQ(StageController::GetEntryValue(infinite), 3);
  EXPECT_EQ(CurrentScene(), "4-menu");
}

TEST_F(RunPanels, WithoutAnEntryNothingBegins) {
  // The first pair is spelled out so that the list's type can be deduced; the braces after it are
  // converted to that type. Both modes are tried in the same menu, so each turn closes its panel
  // before the next.
  for (auto [mode, button] : {std::pair(infinite, "btnInfiniteMode"), {endless, "btnEndlessMode"}}) {
    StageController::SetEntryValue(mode, 0);
    Says(
        fmt::format("tap {}\nwait 0.1\ntap btnBattle\nwait 0.4\nexpect ItemBanner You can’t enter here today.\nwait "
                    "3\ntap btnCloses\nwait 0.1",
                    button));
    EXPECT_EQ(StageController::GetEntryValue(mode), 0);
  }
  EXPECT_EQ(CurrentScene(), "4-menu");
}

TEST_F(RunPanels, TheWaveChestOpensOnceItIsEarned) {
  Infinity().infiniteModeWaveClearRx = 7;
  Says(
      "tap btnInfiniteMode\nwait 0.1\nexpect txtRewardProgress 7/10\ntap btnReward\nwait 0.4\nexpect ItemBanner Climb "
      "10 floors to open the chest.\nwait 3");
  // Progress beyond the goal is shown capped, 12 as 10/10, and the same button that only gave a
  // banner at 7 now opens the box.
  Infinity().infiniteModeWaveClearRx = 12;
  Says("wait 0.1\nexpect txtRewardProgress 10/10\ntap btnReward\nuntil PopupBoxSelection");
}

TEST_F(RunPanels, AFreshEndlessRunMeetsTheChosenElement) {
  Says(
      "tap btnEndlessMode\nwait 0.1\ntap btnBattle\nuntil PopupSelectElementEndless\nwait 0.5\ntap "
      "ItemSelectElementEndlessPresenter[1]/btnEnter\nuntil UIMainGameplay");
  EXPECT_EQ(GameController::stageCfg().GetElementByMonGroupInEndlessMode(), ElementalType::fire);
  EXPECT_EQ(EndlessModeWaveController::waveAdd, 0);
  EXPECT_EQ(StageController::GetEntryValue(endless), 2);
  EXPECT_EQ(Endless().endlessModeEnterCountRx.Get(), 1);
}

TEST_F(RunPanels, AnEndlessRunGoesOnAtItsBestWave) {
  // Only the best wave is set, so the last run still reads wave 1. btnHighWave goes by the best
  // one: starting at wave 12 means 12 - 1 = 11 waves added.
  Endless().GetWaveProgression(ElementalType::water).highestWaveRx = 12;
  Says(
      "tap btnEndlessMode\nwait 0.1\ntap btnWaterElemental\nwait 0.1\nexpect txtWeeklyWave Best wave: 12\ntap "
      "btnBattle\nuntil PopupSelectElementEndless\nwait 0.5\ntap ItemSelectElementEndlessPresenter[3]/btnEnter\nuntil "
      "PopupContinueEndlessMode\nwait 0.5\nexpect tmpCurrWave Last run: wave 1\ntap btnHighWave\nuntil UIMainGameplay");
  EXPECT_EQ(GameController::stageCfg().GetElementByMonGroupInEndlessMode(), ElementalType::water);
  EXPECT_EQ(EndlessModeWaveController::waveAdd, 11);
  EXPECT_EQ(StageController::GetEntryValue(endless), 2);
}

TEST_F(RunPanels, ANewWeekBeginsAtTheFirstWaveWhateverWasOpen) {
  OpenContinuation();
  PassAWeek();
  // The popup was opened with wave 12 and stays open over the change of week, so its texts and its
  // button must follow. A best wave of 0 has to add 0 waves, not -1.
  Says("expect txtWeeklyWave Best wave: 0\nexpect tmpCurrWave Last run: wave 1\ntap btnHighWave\nuntil UIMainGameplay");
  EXPECT_EQ(EndlessModeWaveController::waveAdd, 0);
}

TEST_F(RunPanels, ARunIntoANewWeekTakesNoOldWavesAlong) {
  OpenContinuation();
  Says("tap btnHighWave\nuntil UIMainGameplay\nwait 8");
  PassAWeek();
  GameController::instance->LoseStage();
  world.RunSeconds(2);
  // The run began at wave 12 in the old week but is lost in the new one, so 1 is recorded instead
  // of 12.
  EXPECT_EQ(Endless().GetWaveProgression(ElementalType::water).highestWaveRx.Get(), 1);
}
