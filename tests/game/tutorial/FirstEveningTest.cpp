/*
 * Plays the first hours of a new player, from the first start through the opening battle to the
 * map and the early stages. FirstEvening starts the game without any finished tutorial; its guided
 * player answers the lines, and its other methods do what a player does between lessons: fight,
 * win, go home, enter a stage. The tests then disturb the opening battle by skipping, ending the
 * program, losing or pressing at random. Unless a test stops early, the way ends at the map or in
 * the lesson first_stage, which follows the battle.
 */
#include "engine/app/Script.h"
#include "engine/core/Loop.h"
#include "engine/draw/Stage.h"
#include "game/app/Game.h"
#include "game/app/PopupYesNoOk.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/view/CameraController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/UIMainGeneral.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"
#include "tests/game/battle/TestBattle.h"
#include "tests/game/state/TestPlayer.h"
#include "tests/game/tutorial/GuidedPlayer.h"

namespace {

// The loops below need this number before a game has loaded the tables, so it is written down
// here. It must change with the lines of first_battle, or lines go untested and the count after a
// lost battle fails.
constexpr size_t linesOfTheFirstBattle = 11;

/// A new player, from the first start on.
class FirstEvening {
 public:
  // The tutorials are forgotten before the start, so that the models are loaded without them.
  FirstEvening() {
    player.KnowsNoTutorial();
    StartGame();
  }
  // The list is emptied first and then compared with the whole tutorial. After a FollowTo into the
  // same tutorial this would miss the lines already heard, so such tests call guided.Follow
  // themselves.
  void Follow(const std::string& tutorial) {
    guided.heard.clear();
    guided.Follow(tutorial, 600);
    EXPECT_EQ(guided.heard, LinesOf(tutorial));
  }
  /// The battle then plays itself.
  void SetAuto() {
    world.Play("until btnAutoOption\nwait 2");
    GameController::instance->isAutoBattleRx = true;  // its button is still locked
  }
  /// However strong the player is by now.
  void Win() {
    // The button shows that the battle is up, and with it the towers used below.
    world.Play("until btnAutoOption\nwait 2");
    auto& castle = TowerController::instance->towerEnemy->stat;
    // Takes exactly what the castle has left, so the player's strength doesn't matter.
    castle.TakeDamage(castle.hp());
  }
  // Stages count from 1 and the list from 0: EnterStage(2) taps ItemStageStory[1].
  void EnterStage(int number) {
    world.Play(
        fmt::format("tap tab_battle\nwait 0.5\ntap ItemStageStory[{}]/btnStage\nwait 0.5\ntap btnStart", number - 1));
  }
  void GoHome() {
    // Up to 300 seconds, because a battle may still have to end before the button comes.
    world.Play("until btnHome 300\nwait 2\ntap btnHome\nuntil ContentBattleStoryMode\nwait 2");
    // The back key is pressed just for what is really there; on the bare menu it would ask whether
    // to quit.
    for (const char* above : {"PopupNotificationContent", "contentSelectStagePresenter"})
      if (!FindShown(above).empty()) world.Play("key back\nwait 1");
  }
  void ReachTheMap() {
    world.RunUntil([] { return CurrentScene() == "4-menu"; });
    // The battle has to be gone as well, not just covered by the menu.
    EXPECT_FALSE(GameController::instance);
  }

  // The order of these three matters: world refers into player, and guided refers to world.
  TestPlayer player;
  TestWorld& world = player.world;
  GuidedPlayer guided{world};
};

}  // namespace

// Nothing but taps at what is lit; battles are left to themselves.
TEST(FirstEvening, LeadsToThirtyHeroesAndToTheDeck) {
  FirstEvening evening;
  evening.Follow("first_battle");
  evening.Follow("first_stage");
  evening.Follow("stage_1_1_tutorial_01");
  evening.SetAuto();
  // The battle that plays itself must be won within the 600 seconds that Follow allows.
  evening.Follow("after_first_win");
  const int squire = GetRow<ItemConfig>("item_unit_unitcard_human_sword_01").index_num;
  EXPECT_EQ(GetPlayerModel<UnitModel>().GetUnitGrowth(squire).Level(), 2);

  evening.EnterStage(2);
  evening.Follow("stage_stars");
  EXPECT_FALSE(FindShown("achieveDetailObject").empty()) << "what the stars ask for was promised";
  evening.Win();
  evening.GoHome();
  evening.EnterStage(3);
  evening.Win();
  evening.Follow("first_treasure");
  evening.GoHome();
  evening.EnterStage(4);
  evening.Win();
  // Counted before the lesson, which hands out the new heroes.
  const int before = GetPlayerModel<UnitModel>().TotalUnitOwned();
  evening.Follow("first_call");
  EXPECT_GT(GetPlayerModel<UnitModel>().TotalUnitOwned(), before);
  // The deck held all the heroes he had, and one of the new ones has joined it.
  EXPECT_EQ(GetPlayerModel<DeckModel>().GetTotalUnitUsed(0), before + 1) << "one of them comes along";
}

TEST(FirstEvening, LessonsWaitForNoticesAndCovers) {
  FirstEvening evening;
  // The battle exists now, but its first line hasn't been answered; the notice comes before it.
  evening.world.RunUntil([] { return static_cast<bool>(GameController::instance); });
  PopupYesNoOk::ShowOk("uitext_save_lost").Detach();
  // Long enough for the dialogue to have opened if nothing held it back.
  evening.world.RunSeconds(5);
  EXPECT_TRUE(FindShown("PopupDialogue").empty());
  EXPECT_TRUE(GameController::instance->isGamePausedRx().Get()) << "nobody fights behind it";
  evening.world.Play("tap PopupYesNoOk/btnOk");
  evening.Follow("first_battle");
  // This is the dialogue of the next lesson. The run stops when it opens, and the loading cover
  // must be gone by then.
  EXPECT_TRUE(evening.world.RunUntil([] { return !FindShown("PopupDialogue").empty(); }));
  EXPECT_TRUE(FindShown("UIMainGeneral/imgLoading").empty());
}

TEST(FirstEvening, ShowsWhatItHasBroughtAbout) {
  // Counted from 0, so five lines are heard before it and this is the sixth.
  constexpr size_t aboutHisBreath = 5;
  FirstEvening evening;
  evening.guided.FollowTo("first_battle", aboutHisBreath);
  evening.world.Play("until PopupDialogue");
  ASSERT_TRUE(evening.guided.Answer());
  evening.world.RunSeconds(1.2);
  EXPECT_TRUE(FindShown("PopupDialogue").empty()) << "the field is free to be seen";
  // Goes on from the middle, so the list of heard lines is kept and not compared with the whole.
  evening.guided.Follow("first_battle", 600);
}

// Their pot is never full.
TEST(FirstEvening, TellsOfThePotAlsoThoseWhoSpendAll) {
  constexpr size_t aboutTheSquire = 1;
  FirstEvening evening;
  evening.Follow("first_battle");
  evening.Follow("first_stage");
  // FollowTo compares the length of this list with the line's number, so the lines of the lessons
  // before must go.
  evening.guided.heard.clear();
  evening.guided.FollowTo("stage_1_1_tutorial_01", aboutTheSquire);
  evening.world.Play("until PopupDialogue");
  ASSERT_TRUE(evening.guided.Answer());
  EXPECT_TRUE(evening.world.RunUntil(
      [&] {
        // Whenever no dialogue is open and a button of the deck is lit, it is tapped at once, so
        // the pot is spent as fast as it fills. The run ends when the next line begins, at the
        // latest after 60 seconds.
        if (FindShown("PopupDialogue").empty() && !FindShown("ButtonDeckItem/objHighlight").empty())
          evening.world.Play("tap ButtonDeckItem/objHighlight");
        return TutorialController::IsTutorialScript();
      },
      60));
  const auto& castle = TowerController::instance->towerEnemy->stat;
  // The castle is untouched, so the line came before the battle was decided.
  EXPECT_EQ(castle.hp(), castle.hp_max.GetFinalValue()) << "there is still something to win";
}

TEST(FirstEvening, PointsAtTheKingWhereHeStands) {
  constexpr size_t aboutTheKing = 8;
  FirstEvening evening;
  evening.guided.FollowTo("first_battle", aboutTheKing);
  evening.world.RunSeconds(1);
  // The camera must stand still from one frame to the next, or the lit place and the king would be
  // measured at different views.
  const float view = CameraController::instance->Position().x;
  evening.world.RunFrames(1);
  EXPECT_EQ(CameraController::instance->Position().x, view) << "a short road has no room to move in";
  const auto lit = TutorialItemPresenter::Pointed();
  ASSERT_TRUE(lit);
  const auto monsters = MonsterController::instance->GetMonsters();
  // A boss's body is turned from the battle's coordinates into those of the canvas, where the lit
  // rectangle is measured. One boss inside it is enough.
  EXPECT_TRUE(std::any_of(monsters.begin(), monsters.end(), [&](const Enemy* monster) {
    const Vec2 chest = monster->GetPositionCharacter(CharacterPartType::body);
    return CharacterTypeExt::IsBossType(monster->stat.charType) &&
           lit->Contains(CameraController::instance->MainCamera().ToCanvas(chest));
  }));
}

TEST(FirstEvening, CanBeSkippedAtEachLine) {
  for (size_t line = 0; line < linesOfTheFirstBattle; ++line) {
    SCOPED_TRACE(line);
    FirstEvening evening;
    evening.guided.FollowTo("first_battle", line);
    evening.world.Play("until btnSkip\nwait 1\ntap btnSkip");
    evening.ReachTheMap();
    evening.Follow("first_stage");
  }
}

TEST(FirstEvening, WhoSkipsItAgainAndAgainIsStillToldWhereToGo) {
  FirstEvening evening;
  evening.world.Play("until btnSkip");
  // Kept as numbers, because the taps go on while the button is away or belongs to another lesson.
  const Vec2 skip = FindShown("btnSkip").at(0)->WorldPosition();
  evening.world.RunUntil([&] {
    evening.world.Play(fmt::format("tap {} {}", skip.x, skip.y));
    // The scene alone isn't enough: the menu may be there while a cover still lies over it.
    return CurrentScene() == "4-menu" && !UIMainGeneral::isCovered;
  });
  evening.Follow("first_stage");
}

// A first battle cut off at any of its lines counts as over: the next start leads to the map and
// on to the next lesson.
TEST(FirstEvening, DoesntComeTwice) {
  for (size_t line = 0; line < linesOfTheFirstBattle; ++line) {
    SCOPED_TRACE(line);
    FirstEvening evening;
    evening.guided.FollowTo("first_battle", line);
    EndEverything();
    StartGame();
    evening.ReachTheMap();
    evening.Follow("first_stage");
  }
}

TEST(FirstEvening, ALostBattleBeginsAnewAndTheTutorialGoesOn) {
  for (size_t line : {1, 3, 7}) {
    SCOPED_TRACE(line);
    FirstEvening evening;
    evening.guided.FollowTo("first_battle", line);
    // The line is answered first, so the castle falls between two lines and not while one holds
    // the battle.
    evening.guided.Answer();
    evening.world.RunFrames(3);
    auto& castle = TowerController::instance->towerAlly->stat;
    castle.TakeDamage(castle.hp());
    evening.world.RunUntil([] { return GameController::instance->IsOver(); });
    evening.guided.Follow("first_battle", 600);
    // The new battle goes on behind the lines already heard. If it repeated them, there would be
    // more than eleven.
    EXPECT_EQ(evening.guided.heard.size(), linesOfTheFirstBattle);
    evening.ReachTheMap();
  }
}

TEST(FirstEvening, LeavesAWayOnWhateverIsPressed) {
  for (size_t line = 0; line < linesOfTheFirstBattle; line += 3) {
    SCOPED_TRACE(line);
    FirstEvening evening;
    evening.guided.FollowTo("first_battle", line);
    evening.world.Play(fmt::format("monkey 30 {}", line));
    // The taps that follow are made at the usual size, whatever the presses did.
    Stage::SetWindowSize(1920, 1080);
    // Follow fails for a tutorial that it doesn't see in progress, so it is called just while this
    // one is still on.
    if (TutorialController::tutorialIndexRx.Get() == "first_battle") evening.guided.Follow("first_battle", 600);
    EXPECT_TRUE(evening.world.RunUntil([&] { return !evening.guided.Answer() && CanGoOn(); }, 60));
  }
}
