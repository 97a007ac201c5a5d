/*
 * Plays the tutorials of a table, each in a game where the others count as known, and checks that
 * their lines come in order, can be skipped, and survive the end of the program and random
 * presses. A Beginning names the tutorial and the way to it; Begin strikes it from the finished
 * ones and goes that way; a GuidedPlayer then taps and notes what he hears. That list is compared
 * with LinesOf, which reads the tables of the running game. The tests after the table cover single
 * cases that need a way of their own.
 */
#include <gtest/gtest.h>

#include "engine/app/Script.h"
#include "engine/core/Loop.h"
#include "engine/draw/Stage.h"
#include "game/app/Game.h"
#include "game/app/LocalizationController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/ItemConfig.h"
#include "game/devtools/ExperiencedPlayer.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TutorialModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/shell/MenuController.h"
#include "tests/game/battle/TestBattle.h"
#include "tests/game/tutorial/GuidedPlayer.h"
#include "tools/sim/Simulation.h"

namespace {

constexpr PartType story = PartType::mode_story;

/// The game with a player who can be anywhere.
struct Traveller {
  // The story's location is set as well as the battle's stage, so that both agree.
  void Enter(int stage) {
    StageController::SetLocation(story, stage);
    battle.Enter(stage);
  }
  void EnterFirst(PartType mode) { battle.Enter(StageController::GetFirstLocation(mode), mode); }
  // No fight is needed: the enemy's tower is hit as soon as the stage is entered. The beginning of
  // first_defeat does the same to the player's own.
  void Win(int stage) {
    Enter(stage);
    battle.HitTower(TeamType::enemy);
  }
  // MenuController exists once the menu is up, hence the second of waiting before its instance is
  // used. The page is chosen first and the tab opened after it.
  void OpenHeroes(SubTabUpgradeAndDeck page) {
    battle.GoToMenu();
    battle.RunSeconds(1);
    MenuController::instance->GotoSubTabOfUpgradeAndDeck(page);
    MenuController::instance->SelectContent(MenuContentType::upgrade_and_deck);
  }
  TestBattle battle;
};

/// Where a tutorial begins, and how the player comes there.
struct Beginning {
  const char* tutorial;
  std::function<void(Traveller&)> go;
  // With this a failed test prints the tutorial's name; without it GoogleTest would show the bytes
  // of the struct.
  friend std::ostream& operator<<(std::ostream& out, const Beginning& one) { return out << one.tutorial; }
};

// One row makes one case of each TEST_P below. The first field becomes part of the test's name, so
// it must be unique and hold just letters, digits and underscores.
const Beginning beginnings[] = {
    {"first_stage", [](Traveller& game) { game.battle.GoToMenu(); }},
    {"stage_1_1_tutorial_01", [](Traveller& game) { game.Enter(101001); }},
    {"stage_stars", [](Traveller& game) { game.Enter(101002); }},
    {"after_first_win", [](Traveller& game) { game.Win(101001); }},
    {"first_treasure", [](Traveller& game) { game.Win(101003); }},
    {"treasure_set",
     [](Traveller& game) {
       // Gives item_treasure_0101_1 and item_treasure_0101_2, so both are owned before the battle
       // is won.
       for (int treasure : {1, 2}) RewardController::Reward(fmt::format("item_treasure_0101_{}", treasure), 1);
       game.Win(101009);
     }},
    {"first_call", [](Traveller& game) { game.Win(101004); }},
    {"hired_hero",
     [](Traveller& game) {
       game.Enter(101005);
       // Twenty kills are reported at once instead of being fought for.
       MercenaryController::instance->UpdateProgress(MercenaryConditionType::kill_monster, 20);
     }},
    {"booster", [](Traveller& game) { game.Win(101008); }},
    {"skill_sword", [](Traveller& game) { game.Enter(105001); }},
    {"skill_tornado", [](Traveller& game) { game.Enter(105001); }},
    {"skill_shield", [](Traveller& game) { game.Enter(105001); }},
    {"sky_tower", [](Traveller& game) { game.Win(102005); }},
    {"tower_card",
     [](Traveller& game) {
       // This is all that differs from tower_start below: here the player comes without picks.
       game.battle.picks.Clear();
       Simulation({.mode = PartType::mode_infinite});
     }},
    {"tower_start", [](Traveller&) { Simulation({.mode = PartType::mode_infinite}); }},
    {"festival", [](Traveller& game) { game.EnterFirst(PartType::event_normal); }},
    {"frost_peak", [](Traveller& game) { game.EnterFirst(PartType::event_frozen); }},
    {"first_defeat",
     [](Traveller& game) {
       game.Enter(101002);
       // His own tower is hit this time, so the battle is lost.
       game.battle.HitTower(TeamType::team);
     }},
    {"star_level",
     [](Traveller& game) {
       // No battle is entered here. The levels are set right in the model, and then the page of
       // upgrades is opened.
       StageController::SetLocation(story, 105001);
       // The model keeps its units by this number, so it is looked up from the name of the item.
       const int squire = GetRow<ItemConfig>("item_unit_unitcard_human_sword_01").index_num;
       GetPlayerModel<UnitModel>().GetUnitGrowth(squire).levelRx = 20;
       GetPlayerModel<UnitModel>().GetUnitPromotion(squire).promoLevelRx = 1;
       game.OpenHeroes(SubTabUpgradeAndDeck::upgrade);
     }},
    {"endless", [](Traveller& game) { game.Win(104001); }},
    {"elements", [](Traveller& game) { game.Enter(103001); }},
    {"seventh_stage", [](Traveller& game) { game.Enter(102007); }},
    {"country_2", [](Traveller& game) { game.Enter(201001); }},
    {"chapter_1_5", [](Traveller& game) { game.Enter(105001); }},
    {"letter_7", [](Traveller& game) { game.Win(705010); }},
};

/// How many lines it has; no game runs.
size_t CountLines(const std::string& tutorial) {
  TestTables tables;
  tables.ReadShipped();
  return LinesOf(tutorial).size();
}

class EveryLine : public testing::TestWithParam<Beginning> {
 protected:
  // The window's size outlives a test, and ComesInItsPlace may end at the small one.
  ~EveryLine() override { Stage::SetWindowSize(1920, 1080); }

  /// He knows all the others, and comes there.
  void Begin(Traveller& game) {
    game.battle.RunSeconds(0.1);
    // Struck off before the way is gone, because arriving is what sets the tutorial off.
    GetPlayerModel<TutorialModel>().tutorialCompleted.Remove(tutorial);
    GetParam().go(game);
  }
  /// In a game of its own for each.
  void AtEachLine(const std::function<void(Traveller&, GuidedPlayer&)>& act) {
    for (size_t line = 0, lines = CountLines(tutorial); line < lines; ++line) {
      SCOPED_TRACE(line);
      Traveller game;
      Begin(game);
      GuidedPlayer player(game.battle.world);
      player.FollowTo(tutorial, line);
      // The line is on its way or on the screen and still has no answer when act takes over.
      act(game, player);
    }
  }
  const std::string tutorial = GetParam().tutorial;
};

}  // namespace

// With nothing but taps at what is lit. A line that comes too early or too late would lack its widget.
TEST_P(EveryLine, ComesInItsPlace) {
  Traveller game;
  Begin(game);
  GuidedPlayer player(game.battle.world);
  // Called after a line is noted and before it is answered. At the first line heard holds 1, which
  // is odd, so the window gets small and the text German; the second line turns both back. The
  // player looks for the lit widget again after this, so his tap follows it to its new place.
  player.onLine = [&] {  // that doesn't matter to it
    const bool even = player.heard.size() % 2 == 0;
    even ? Stage::SetWindowSize(1920, 1080) : Stage::SetWindowSize(1024, 768);
    // Nobody waits for the loading itself; the 0.3 seconds below leave time for it and for the new
    // layout.
    LocalizationController::instance->LoadLocalizationData(even ? Language::English : Language::German).Detach();
    game.battle.RunSeconds(0.3);
  };
  player.Follow(tutorial);
  // A line without its widget is noted with "!" in front, so this compares the order and the
  // widgets at once.
  EXPECT_EQ(player.heard, LinesOf(tutorial));
}

TEST_P(EveryLine, CanBeSkipped) {
  AtEachLine([](Traveller& game, GuidedPlayer& player) {
    game.battle.world.Play("until btnSkip\nwait 1\ntap btnSkip\nwait 0.5");
    game.battle.RunUntil([&] { return player.IsFree(); });  // the Sky Tower is still being shown
  });
}

TEST_P(EveryLine, CanBeCutOffByTheEndOfTheProgram) {
  AtEachLine([](Traveller& game, GuidedPlayer& player) {
    EndEverything();
    StartGame();
    game.battle.RunUntil([] { return CurrentScene() == "4-menu"; });
    // Time enough for a tutorial to open at the map, which would make IsFree false.
    game.battle.RunSeconds(1.5);
    EXPECT_TRUE(player.IsFree());
  });
}

// Whatever is pressed, sooner or later nothing is left to say and the game goes on.
TEST_P(EveryLine, LeavesAWayOnWhateverIsPressed) {
  // The seed makes the presses repeatable, so a failure can be played again.
  for (int seed : {1, 2}) {
    Traveller game;
    Begin(game);
    game.battle.world.Play(fmt::format("monkey 30 {}", seed));
    GuidedPlayer player(game.battle.world);
    // Answer is tried at each pass and taps if there is a line. CanGoOn is asked just in a pass
    // that had nothing to answer.
    EXPECT_TRUE(game.battle.RunUntil([&] { return !player.Answer() && CanGoOn(); }, 60)) << seed;
  }
}

INSTANTIATE_TEST_SUITE_P(Table, EveryLine, testing::ValuesIn(beginnings),
                         [](const auto& one) { return std::string(one.param.tutorial); });

TEST(ClosedMode, DoesntHoldUpItsLesson) {
  for (const auto& [tutorial, stage] : {std::pair("sky_tower", 102005), {"endless", 104001}}) {
    Traveller game;
    game.battle.RunSeconds(0.1);
    for (const auto& row : GetConfig<ContentsOpenTimeConfig>()) {
      // The rows of the loaded table are changed in place. They begin and end on the same weekday,
      // so on the other days these modes are closed, and the lesson must be given all the same.
      auto& times = const_cast<ContentsOpenTimeConfigItem&>(row);
      times.time_type = TimeType::day_in_week;
      times.start_day_str = times.end_day_str = "Thursday";
    }
    GetPlayerModel<TutorialModel>().tutorialCompleted.Remove(tutorial);
    game.Win(stage);
    GuidedPlayer(game.battle.world).Follow(tutorial);
  }
}

/// The program ends while the castle still falls.
TEST(CutOffWin, IsTalkedOfAtTheMap) {
  Traveller game;
  game.battle.RunSeconds(0.1);
  // Otherwise the second start would take him for a player who knows letter_1 again.
  ExperiencedPlayer::isWanted = false;
  GetPlayerModel<TutorialModel>().tutorialCompleted.Remove("letter_1");
  // EndEverything drops what is in memory, so the change has to be in the file before that.
  GetPlayerModel<TutorialModel>().Save();
  game.Win(105010);
  game.battle.RunSeconds(1);
  EndEverything();
  StartGame();
  game.battle.world.Play("until PopupNotificationContent\nwait 0.5\nkey back");
  GuidedPlayer player(game.battle.world);
  player.Follow("letter_1");
  EXPECT_EQ(player.heard, LinesOf("letter_1"));
}

TEST(SkippedLesson, LeavesTheBackKeyToThePopupThatItOpened) {
  Traveller game;
  game.battle.RunSeconds(0.1);
  GetPlayerModel<TutorialModel>().tutorialCompleted.Remove("booster");
  game.Win(101008);
  GuidedPlayer(game.battle.world).FollowTo("booster", 2);
  ASSERT_TRUE(game.battle.world.Play("until PopupBuffBooster\nwait 0.5\ntap btnSkip\nwait 0.5\nkey back\nwait 0.5"));
  EXPECT_TRUE(FindShown("PopupBuffBooster").empty());
}
