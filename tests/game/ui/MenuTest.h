#pragma once
#include <gtest/gtest.h>

#include "engine/core/Loop.h"
#include "game/app/Game.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/UIMainGeneral.h"
#include "game/ui/shell/MenuController.h"
#include "tests/game/state/TestPlayer.h"

/// The game as a new player finds it after the start: in the menu.
class MenuTest : public testing::Test {
 protected:
  MenuTest() {
    StartGame();
    world.RunUntil([] { return MenuController::instance && CurrentScene() == "4-menu"; }, 5);
    world.RunUntil([] { return UIMainGeneral::isStoryMapInitialized; }, 1);
    world.RunFrames(1);
    player.KnowsTheNews();
  }

  static MenuController& Menu() { return *MenuController::instance; }

  TestPlayer player;
  TestWorld& world = player.world;
  Subscriptions subs;
};
