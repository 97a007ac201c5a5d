#include "engine/draw/Stage.h"
#include "game/battle/view/CameraController.h"
#include "tests/game/battle/TestBattle.h"

/// He looks at his castle while his window changes.
TEST(CameraController, StaysAtTheBeginningOfTheRoadInAWindowOfAnotherShape) {
  TestBattle battle;
  battle.Enter(705010);
  auto placeIn = [&](int width, int height) {
    Stage::SetWindowSize(width, height);
    battle.RunSeconds(0.1);
    return CameraController::instance->Position().x;
  };
  const float usual = placeIn(1920, 1080), wide = placeIn(2560, 1080);
  EXPECT_GT(wide, usual);
  EXPECT_FLOAT_EQ(placeIn(1920, 1080), usual);
}
