/*
 * Follows whole battles from entry to end and beyond: victory and defeat, rewards, restarts,
 * pauses, quitting, a window out of sight and stages that can't go on. The tests drive the battle
 * by simulated time and scripted taps, then read the result from the game controller, the popups
 * and the player's models. Several reload the game to see what was really saved. The last one
 * plays hundreds of random battles and compares the number of live objects, tasks, tweens and
 * subscriptions with that at the start.
 */
#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/Tween.h"
#include "game/app/GameReloader.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/result/PopupCompleteNormalMode.h"
#include "game/battle/result/PopupLoseStage.h"
#include "game/battle/result/PopupPause.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StageConfig.h"
#include "game/meta/MissionController.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/MissionModel.h"
#include "game/state/StatisticModel.h"
#include "tests/game/battle/TestBattle.h"
#include "tools/sim/Simulation.h"

namespace {

// GetPopup gives something that turns into false when no popup of this type is open.
template <class T>
bool IsOpen() {
  return static_cast<bool>(PopupManager::instance->GetPopup<T>());
}

int64_t Gold() { return GetPlayerModel<CurrencyModel>().Get(CurrencyType::gold); }
int NextStage() { return StageController::GetLocationValue(PartType::mode_story); }

}  // namespace

TEST(GameControllerTest, AutoBattleWinsTheFirstStageAndIsPaidOnce) {
  TestBattle battle;
  const int64_t before = Gold();
  battle.Enter(101001);
  battle.PlayToEnd();
  ASSERT_EQ(battle.game().endRx.Get(), BattleEnd::won);
  EXPECT_EQ(NextStage(), 101002);
  EXPECT_EQ(StageController::GetTotalStarCollectedInStage(PartType::mode_story, 101001), 3);
  const int64_t gold = Gold();
  EXPECT_GT(gold, before);

  // The battle is already won, so neither a fallen castle nor a second call to WinStage may change
  // the result, pay again or open the popup for a defeat.
  battle.HitTower(TeamType::team);  // what still flies may bring the other castle down too
  battle.game().WinStage();
  battle.world.Play(
      "until PopupBoxSelection 10\nwait 0.5\ntap PopupBoxSelection/lCloseBtn\nuntil btnNextStage\nwait 1");
  EXPECT_EQ(Gold(), gold);
  EXPECT_FALSE(IsOpen<PopupLoseStage>());
  EXPECT_EQ(PopupManager::instance->countListPopupOpen(), 1);

  battle.world.Play("tap btnNextStage\nwait 1");
  EXPECT_EQ(GameController::location(), 101002);
  EXPECT_FALSE(battle.game().IsOver());

  GameReloader::instance->Reload();  // everything was saved by then
  battle.RunUntil([] { return CurrentScene() == "4-menu"; });
  EXPECT_EQ(Gold(), gold);
  EXPECT_EQ(NextStage(), 101002);
}

TEST(GameControllerTest, ALostBattlePaysNothingAndCanBeTriedAgain) {
  TestBattle battle;
  const int64_t gold = Gold();
  battle.Enter(101001);
  battle.SetAuto();
  battle.RunSeconds(5);
  battle.HitTower(TeamType::team);
  // The first castle to fall decides. The second hit must neither turn the defeat into a victory
  // nor bring any gold.
  battle.HitTower(TeamType::enemy);  // too late
  EXPECT_EQ(battle.game().endRx.Get(), BattleEnd::lost);
  battle.world.Play("until PopupLoseStage 10\nwait 1\ntap btnRestart\nwait 1");
  EXPECT_EQ(battle.game().retryCount, 1);
  EXPECT_EQ(GameController::stageDefeatCount, 1);
  EXPECT_EQ(Gold(), gold);
  EXPECT_EQ(NextStage(), 101001);

  battle.PlayToEnd();
  EXPECT_EQ(battle.game().endRx.Get(), BattleEnd::won);
}

TEST(GameControllerTest, TheBattleRunsWhileNobodyHoldsIt) {
  TestBattle battle;
  battle.Enter(101001);
  auto& game = battle.game();
  game.SetGameSpeed(GameSpeedType::normal);
  // Tells how much battle time goes by in one second of the player: 0 while paused, 1 at normal
  // speed. Rounding to tenths hides the part of a frame by which a run may be off.
  auto passes = [&] {
    double before = game.timeStart;
    battle.RunSeconds(1);
    return std::round((game.timeStart - before) * 10) / 10;
  };
  EXPECT_EQ(passes(), 1);
  // Two holders with lifetimes of their own: clearing the first must leave the battle paused,
  // because the second still holds it.
  Subscriptions popup, dialogue;
  game.Pause(popup);
  Keep<GroupItem> speech = game.Pause(dialogue);
  game.SetGameSpeed(GameSpeedType::very_fast);  // for later
  EXPECT_EQ(passes(), 0);
  popup.Clear();
  EXPECT_EQ(passes(), 0);
  // Ending the same pause twice has to count once. After that the speed chosen during the pause
  // holds, and one second is worth three.
  speech->End();
  speech->End();
  EXPECT_EQ(passes(), 3);
}

TEST(GameControllerTest, NoPauseDecidesABattle) {
  auto fight = [](double pauses) {
    TestBattle battle;
    UseAccount("part_5");
    battle.Enter(501010);
    battle.SetAuto();
    auto& game = battle.game();
    for (int second = 1; !game.IsOver() && second < 300; ++second) {
      battle.RunUntil([&] { return game.IsOver() || game.timeStart >= second; });
      // Declared outside the condition so that the pause outlives it and lasts through RunSeconds,
      // up to the end of this round. With 0.5 the battle is held for half a second after each
      // second of its own time.
      Subscriptions pause;
      if (pauses > 0 && !game.IsOver()) game.Pause(pause);
      battle.RunSeconds(pauses);
    }
    return std::pair(game.timeStart, game.GetStatTowerAlly().hp());
  };
  const auto [seconds, hp] = fight(0);
  const auto [pausedSeconds, pausedHp] = fight(0.5);
  EXPECT_NEAR(pausedSeconds, seconds, 5) << "only the fallen leave in a pause too";
  EXPECT_EQ(pausedHp, hp);
}

TEST(GameControllerTest, WhoClosesTheWindowInABattleKeepsWhatWasCounted) {
  TestBattle battle;
  battle.Enter(101001);
  battle.RunSeconds(20);
  MissionController::UpdateProgress(MissionType::kill_monster, 7, false);
  auto counted = [] {
    return std::pair(GetPlayerModel<StatisticModel>().playtimeSeconds.Get(),
                     PlayerModelManager::ModelToString(GetPlayerModel<MissionModel>()));
  };
  const auto before = counted();
  // Makes sure that there is something to lose: if nothing had been counted, the comparison after
  // the reload would hold without any saving.
  EXPECT_GT(before.first, 10);
  // Has to come before the reload, which reads the models back from what was saved by then.
  World::TellQuit();
  GameReloader::instance->Reload();
  battle.RunUntil([] { return CurrentScene() == "4-menu"; });
  EXPECT_EQ(counted(), before);
}

TEST(GameControllerTest, AHiddenBattleWaits) {
  TestBattle battle;
  battle.Enter(101001);
  World::TellBackground(true);
  battle.RunSeconds(1);
  EXPECT_TRUE(IsOpen<PopupPause>());
  const double before = battle.game().timeStart;
  battle.RunSeconds(1);
  EXPECT_EQ(battle.game().timeStart, before);
}

TEST(GameControllerTest, ALessonOutOfSightHasNoPauseBehindIt) {
  TestBattle battle;
  battle.player.KnowsNoTutorial();
  battle.Enter(101001);
  battle.world.Play("until PopupDialogue");
  World::TellBackground(true);
  battle.RunSeconds(1);
  EXPECT_FALSE(IsOpen<PopupPause>());
  EXPECT_TRUE(battle.game().isGamePausedRx().Get());
}

TEST(GameControllerTest, ABattleThatBeginsOutOfSightWaits) {
  TestBattle battle;
  // Done by hand instead of with Enter, because the window has to go out of sight before the new
  // scene has begun its battle.
  GameController::InitGameMode(101001, PartType::mode_story);
  LoadScene("5-story-mode");
  World::TellBackground(true);
  battle.RunSeconds(10);
  EXPECT_TRUE(IsOpen<PopupPause>());
  EXPECT_LT(battle.game().timeStart, 0.1);
}

TEST(GameControllerTest, ABattleThatCantGoOnLeadsBackToTheMenu) {
  TestBattle battle;
  auto& stage = const_cast<StageConfigItem&>(*StageController::GetStage(PartType::mode_story, 101001));
  // The table is shared, so the old value is kept and put back below; without it the second half
  // of the test couldn't enter the stage at all.
  const std::string castle = std::exchange(stage.enemy_tower_item_ref, "item_tower_lost");
  battle.world.ExpectError("the battle can't go on");
  GameController::InitGameMode(101001, PartType::mode_story);
  LoadScene("5-story-mode");
  battle.RunSeconds(0.5);
  EXPECT_EQ(CurrentScene(), "4-menu");

  stage.enemy_tower_item_ref = castle;
  battle.Enter(101001);
  // An unknown item as the reward lets the battle begin as usual and stops it only when the
  // victory is to be paid.
  stage.rewards[0] = {RewardConditionType::stage_clear, 0, "item_lost", 1, 100};
  battle.world.ExpectError("the battle can't go on");
  battle.HitTower(TeamType::enemy);
  battle.RunSeconds(0.5);
  EXPECT_EQ(CurrentScene(), "4-menu");
}

// Whatever happens at whatever moment, nothing of a battle outlives it.
TEST(GameControllerTest, RestartsNextStagesAndExitsLeaveNothingBehind) {
  TestBattle battle;
  // A fixed seed gives the same course of events in each run, so a failure after a certain number
  // of battles can be repeated.
  Random chance(5);
  auto left = [&] {
    battle.GoToMenu();
    battle.RunSeconds(1.2);
    return std::tuple(LiveSubscriptions(), World::LiveObjects(), LiveTasks(), LiveTweens());
  };
  // The badges of the map are there from the start: those that come up on the way would count.
  StageController::SetLocation(PartType::mode_story, 101004);
  for (int stage : StageController::GetStages(PartType::mode_story, 1, 1))
    for (int star : {0, 1, 2}) StageController::SaveStageAchievementReward(PartType::mode_story, stage, star);
  // Counted by the same way back to the menu as later on, so that whatever the menu itself keeps
  // alive is in both numbers.
  const auto before = left();
  constexpr PartType modes[] = {PartType::mode_story, PartType::event_normal, PartType::event_frozen,
                                PartType::mode_infinite, PartType::mode_endless};
  int battles = 0;
  while (battles < 300) {
    PartType mode = modes[chance.NextInt(0, std::size(modes))];
    battle.Enter(StageController::GetFirstLocation(mode), mode, chance.Next());
    battle.SetAuto();
    // Counts stages, not entries: continue still runs the ++battles, so the stage that ends in the
    // menu counts too. With a chance of 90 in 100 to go on, about ten stages follow each other on
    // average before the leftovers are counted.
    for (bool goesOn = true; goesOn; ++battles) {
      battle.Melee(chance.NextInt(0, 8));
      battle.RunSeconds(chance.NextFloat(0, 4));
      if (chance.Chance(30)) battle.HitTower(chance.Chance(50) ? TeamType::team : TeamType::enemy);
      battle.RunSeconds(chance.NextFloat(0, 1));
      auto& game = battle.game();
      goesOn = chance.Chance(90);
      if (!goesOn) continue;
      (chance.Chance(50) ? game.RestartStage() : game.LoadNextStage()).Detach();
      // Asked before another frame runs: the field has to be empty as soon as the call returns,
      // not some time later.
      EXPECT_TRUE(AllyController::instance->allies.empty() && MonsterController::instance->monsters.empty());
      EXPECT_EQ(AllyController::instance->GetCurrentUnitLimitValue(), 0);
      EXPECT_TRUE(AbilityController::instance->abilities.empty());
    }
    ASSERT_EQ(left(), before) << "after " << battles << " battles";
  }
}
