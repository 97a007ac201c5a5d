/*
 * Plays up to sixty battles by tapping random buttons and the back key, while castles fall at
 * random moments, and checks that each battle ends at most once and can be left. The game's own
 * events count loads, wins and losses; the fixed seed repeats the same choices in each run.
 */
#include "engine/app/Script.h"
#include "engine/base/Random.h"
#include "engine/core/Loop.h"
#include "engine/ui/Pointer.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/TowerController.h"
#include "game/meta/StageController.h"
#include "tests/game/battle/TestBattle.h"

namespace {

/// Taps whatever button he sees, and the back key.
void TapAnything(TestWorld& world, Random& chance) {
  std::vector<Object*> buttons = FindShown("Button");
  if (buttons.empty() || chance.Chance(10)) {
    Input::FeedBack();
  } else {
    // NextInt has to leave out its upper bound, as the size itself is no valid index.
    const Object& button = *buttons[static_cast<size_t>(chance.NextInt(0, static_cast<int>(buttons.size())))];
    const Vec2 place = button.ToWorld() * button.Area().Center();
    Input::Feed(place, true);
    Input::Feed(place, false);
  }
  world.Frame();
}

}  // namespace

// A battle ends once, whatever is pressed meanwhile, and never leaves the player on a dead field.
TEST(ClumsyPlayer, GetsOutOfEveryBattle) {
  TestBattle battle;
  Random chance(3);
  Subscriptions watch;
  int ends = 0, battles = 0, wins = 0;
  // A restart loads the stage too, so the count of ends begins again with it and battles can grow
  // beyond the number of rounds.
  GameController::OnEventLoadStage.Subscribe(watch, [&] { ends = 0, ++battles; });
  GameController::OnEventWinStage.Subscribe(watch, [&] { ++ends, ++wins; });
  GameController::OnEventLoseStage.Subscribe(watch, [&] { ++ends; });
  constexpr PartType modes[] = {PartType::mode_story, PartType::event_normal, PartType::event_frozen,
                                PartType::mode_infinite, PartType::mode_endless};
  for (int round = 0; round < 60 && !testing::Test::HasFailure(); ++round) {
    PartType mode = modes[round % std::size(modes)];
    battle.Enter(StageController::GetFirstLocation(mode), mode, chance.Next());
    for (int tap = 0; tap < 60 && CurrentScene() != "4-menu"; ++tap) {
      TapAnything(battle.world, chance);
      battle.RunSeconds(chance.NextFloat(0, 0.6f));
      // The tap or the time after it may have led out of the battle, and then there is no castle
      // to hit.
      if (CurrentScene() == "4-menu" || IsSceneLoadPending()) break;
      if (!GameController::instance || !TowerController::instance->towerAlly) continue;
      if (chance.Chance(6)) battle.HitTower(chance.Chance(50) ? TeamType::team : TeamType::enemy);
      EXPECT_LE(ends, 1);
    }
    EXPECT_TRUE(battle.RunUntil(CanGoOn, 20)) << "round " << round;
    if (CurrentScene() != "4-menu") battle.GoToMenu();
    battle.RunSeconds(1);
  }
  // Sixty rounds enter 60 stages; the rest must come from his own taps.
  EXPECT_GT(battles, 65) << "he also begins anew";
  EXPECT_GT(wins, 20);
}
