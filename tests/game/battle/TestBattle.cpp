/*
 * Starts the complete game for a test, waits for its menu and steers it into, through and out of
 * battles. Entering hands mode, stage and seed to the simulation tool and then waits for the event
 * that the stage has loaded. The helpers act through the controllers' static instances, so they
 * need a battle that has been entered, and time passes just while a Run method is at work.
 */
#include "tests/game/battle/TestBattle.h"

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "game/app/Game.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/data/StageConfig.h"
#include "game/ui/shell/MenuController.h"
#include "tools/sim/Simulation.h"

TestBattle::TestBattle() {
  EveryFrame(picks, [](float) { PickFirstCard(); });
  StartGame();
  RunUntil([] { return CurrentScene() == "4-menu"; });
  player.KnowsTheNews();
}

void TestBattle::GoToMenu() {
  MenuController::locationClearedStoryMode = 0;  // its stage isn't shown again
  GameController::ExitGameMode();
  LoadScene("4-menu");
  RunUntil([] { return !IsSceneLoadPending(); });
}

void TestBattle::Enter(int stage, PartType mode, uint64_t seed) {
  Simulation({.mode = mode, .stage = stage, .seed = seed});
  RunUntilLoaded();
}

void TestBattle::RunUntilLoaded() {
  // The callback refers to this flag, so the flag is declared before the subscriptions and
  // outlives them. A load that finished before this call isn't noticed.
  bool runs = false;
  Subscriptions watch;
  GameController::OnEventStageLoaded.Subscribe(watch, [&] { runs = true; });
  RunUntil([&] { return runs; });
}

void TestBattle::SetAuto() {
  game().isAutoBattleRx = true;
  game().isAutoSkillRx = true;
}

void TestBattle::PlayToEnd() {
  SetAuto();
  RunUntil([this] { return game().IsOver(); }, 600);
}

void TestBattle::Melee(int ofEach) {
  // With 22 units between the castles the allies come at 10 and the goblins at 12. Six of each
  // means sword, spear, shield, archer, sword and spear against six goblins.
  const float middle = static_cast<float>(GameController::stageCfg().enemy_ally_tower_distance) / 2;
  const std::string fighters[] = {"human_sword", "furry_spear", "dwarf_shield", "elf_archer"};
  for (int i = 0; i < ofEach; ++i) {
    AllyController::instance->SpawnAlly(
        {.item_index = "item_unit_unitcard_" + fighters[i % 4] + "_01", .pos = {middle - 1, 0}});
    MonsterController::instance->SpawnMonster({.item_index = "item_enemy_goblin_0101", .posTower = {middle + 1, 0}});
  }
}

void TestBattle::HitTower(TeamType team, double share) {
  auto& towers = *TowerController::instance;
  TowerStatBase& stat = team == TeamType::team ? towers.towerAlly->stat : towers.towerEnemy->stat;
  // The share is one of the full health, not of what is left: 0.4 and then 0.15 leave 0.45.
  stat.TakeDamage(stat.hp_max.GetFinalValue() * share);
}

bool CanGoOn() {
  if (IsSceneLoadPending()) return false;
  auto game = GameController::instance;
  // An open popup counts even when the battle is over or paused, since it can be answered.
  return !game || PopupManager::instance->countListPopupOpen() > 0 || !(game->IsOver() || game->isGamePausedRx().Get());
}
