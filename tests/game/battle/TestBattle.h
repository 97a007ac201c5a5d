#pragma once
#include "game/battle/flow/GameController.h"
#include "tests/game/state/TestPlayer.h"

/// The whole game with a new player in its menu, who goes into battle: `battle.Enter(101001)`.
class TestBattle {
 public:
  TestBattle();

  /// Until the stage runs.
  void Enter(int stage, PartType mode = PartType::mode_story, uint64_t seed = 1);
  /// After somebody else has opened a battle.
  void RunUntilLoaded();
  void GoToMenu();
  /// Auto battle plays until a castle falls.
  void PlayToEnd();
  void SetAuto();
  bool RunUntil(const std::function<bool()>& test, double seconds = 10) { return player.world.RunUntil(test, seconds); }
  void RunSeconds(double seconds) { player.world.RunSeconds(seconds); }

  GameController& game() { return *GameController::instance; }
  /// Puts some of both sides into the middle of the field.
  void Melee(int ofEach);
  /// That share of its health is gone at once.
  void HitTower(TeamType team, double share = 1);

  TestPlayer player;
  TestWorld& world = player.world;
  Subscriptions picks;  // takes the first of all cards, until it is cleared
};

/// The fight runs, or something waits for an answer. Always in the menu.
bool CanGoOn();
