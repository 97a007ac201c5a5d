/*
 * Lets a battle run in real stages and looks at what the camera does: where it begins, how drags,
 * auto battle and heavy blows move it, and whether a restart puts it back. What the player sees is
 * judged by ToCanvas, whose origin is the middle of the window, so half the canvas width is the
 * edge. Each test enters its stage before it asks the camera anything.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>

#include "engine/app/Script.h"
#include "engine/draw/Stage.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/view/CameraController.h"
#include "tests/game/battle/TestBattle.h"

/// Where a stage is looked at from is the same in each window and at each step of the zoom.
TEST(CameraController, BeginsWithThePlayersCastleInSight) {
  TestBattle battle;
  for (const int stage : {101001, 705010})
    for (const Vec2 window : {Vec2{1920, 1080}, {1280, 960}, {2560, 1080}})
      for (const ZoomType zoom : {ZoomType::normal, ZoomType::closer}) {
        Stage::SetWindowSize(static_cast<int>(window.x), static_cast<int>(window.y));
        battle.Enter(stage);
        const float begin = CameraController::instance->Position().x;
        CameraController::instance->SetZoom(zoom);
        battle.RunSeconds(0.5);
        EXPECT_FLOAT_EQ(CameraController::instance->Position().x, begin);
        const Vec2 gate = TowerController::instance->towerAlly->GetFootPosition();
        // The gate must lie to the right of the left edge, which is at -960 on a canvas 1920 wide.
        EXPECT_GT(CameraController::instance->MainCamera().ToCanvas(gate).x, -Stage::CanvasSize().x / 2);
      }
  // The window size is static and would stay changed for later tests.
  Stage::SetWindowSize(1920, 1080);
}

TEST(CameraController, TheBarOfACastleThatIsPartlySeenCanBeRead) {
  TestBattle battle;
  battle.Enter(105007);
  // How far each bar's outer end lies within the window.
  auto ends = [&] {
    battle.RunSeconds(0.5);
    std::vector<float> within;
    for (const Object* bar : FindShown("HPBar/slider")) {
      float outer = 0;
      for (const Vec2 end : {bar->Area().min, bar->Area().max})
        outer = std::max(outer, std::abs(CameraController::instance->MainCamera().ToCanvas(bar->ToWorld() * end).x));
      // Positive when the bar is wholly in sight across the window: with half a width of 960, an
      // outer end at 900 gives 60 and one at 1100 gives -140.
      within.push_back(Stage::CanvasSize().x / 2 - outer);
    }
    return within;
  };
  EXPECT_THAT(ends(), testing::AllOf(testing::SizeIs(2), testing::Each(testing::Ge(0))));
  battle.world.Play("drag 900 100 -900 100 0.2");
  EXPECT_THAT(ends(), testing::Contains(testing::Lt(-100))) << "it goes with its castle";
}

/// The big spoon lands where he looks.
TEST(CameraController, LetsThePlayerAimAtWhoeverStormsACastle) {
  TestBattle battle;
  battle.Enter(101001);
  WaveController::instance->StopWave();
  battle.RunSeconds(3);
  const float far = TowerController::instance->towerEnemy->GetFootPosition().x;
  auto isHurt = [&](const char* look, float place) {
    const Enemy& monster =
        MonsterController::instance->SpawnMonster({.item_index = "item_enemy_goblin_0101", .posTower = {place, 0}});
    // The monster is there before the drag; the view then moves to it, and the skill strikes at
    // what is in view.
    battle.world.Play(look);
    AbilityController::instance->UsePower(TeamType::team, "battle_skill_sword_01");
    battle.RunSeconds(1);
    return monster.stat.hp() < monster.stat.hpMax();
  };
  EXPECT_TRUE(isHurt("drag -500 100 500 100 0.2", 1));
  // Dragging to the left moves the view to the right, towards the enemy's gate.
  EXPECT_TRUE(isHurt("drag 700 100 -900 100 0.2", far - 1));

  const float aimed = CameraController::instance->Position().x;
  battle.game().isAutoBattleRx = true;
  battle.Melee(1);
  battle.RunSeconds(0.5);
  EXPECT_LT(CameraController::instance->Position().x, aimed) << "auto battle leads him back";
}

TEST(CameraController, FeelsABossAndGetsUsedToACrowd) {
  TestBattle battle;
  battle.Enter(101001);
  battle.RunSeconds(3);
  CameraController& camera = *CameraController::instance;
  const float rest = camera.parentCamera->Position().y;
  // The furthest that the picture moves, in world units, while such a blow comes in each frame.
  auto moved = [&](float strength, float away, int blows, double seconds) {
    float most = 0;
    // One step for each sixtieth of a second; the blows come in the first frames and the rest is
    // time to settle.
    for (int frame = 0; frame < seconds * 60; ++frame) {
      if (frame < blows) CameraController::Feel(strength, camera.Position() + Vec2{away, 0});
      battle.RunSeconds(1.0 / 60);
      most = std::max(most, std::abs(camera.parentCamera->Position().y - rest));
    }
    return most;
  };
  constexpr float stamp = 18, thump = 8;
  const float alone = moved(stamp, 0, 1, 5);
  EXPECT_GT(alone, 0.08f);
  EXPECT_LT(alone, 0.2f) << "a fiftieth of the picture's height";
  EXPECT_FLOAT_EQ(camera.parentCamera->Position().y, rest);
  EXPECT_EQ(moved(thump, 15, 1, 1), 0) << "from afar";
  // A blow in each of 300 frames, just to wear the feeling down; the result isn't needed.
  moved(stamp, 0, 300, 5);
  EXPECT_LT(moved(stamp, 0, 60, 1), alone / 2);
  // Time to come to rest, or a leftover of the shaking would be measured during the pause.
  battle.RunSeconds(10);
  Subscriptions pause;
  battle.game().Pause(pause);
  EXPECT_EQ(moved(stamp, 0, 1, 1), 0);
}

TEST(CameraController, SeesEachStageFromWhereTheFirstWasSeen) {
  TestBattle battle;
  battle.Enter(101001);
  battle.RunSeconds(1);
  const float size = CameraController::instance->MainCamera().size;
  // The fall of the enemy's castle brings the camera closer, and the restart has to undo this.
  battle.HitTower(TeamType::enemy);
  battle.RunSeconds(6);
  EXPECT_LT(CameraController::instance->MainCamera().size, size) << "the ruins are shown";
  battle.game().RestartStage().Detach();
  battle.RunSeconds(1);
  EXPECT_FLOAT_EQ(CameraController::instance->MainCamera().size, size);
}
