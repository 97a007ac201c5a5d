/*
 * Gives battle tests a quiet field on which the test decides who stands where. The constructor
 * enters a stage, stops its waves and sets normal speed, so that a second of frames is a second of
 * battle. The static helpers spawn through the controllers of that battle and return references,
 * which Dummy turns into passive targets with round numbers.
 */
#pragma once
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveController.h"
#include "game/data/StatEnums.h"
#include "game/data/UnitSkillConfig.h"
#include "tests/game/battle/TestBattle.h"

/// A field of 22 units between the castles, on which nobody comes but whom the test sends.
struct TestField : testing::Test {
  TestField() {
    battle.Enter(101001);
    WaveController::instance->StopWave();
    battle.game().SetGameSpeed(GameSpeedType::normal);
  }

  static UnitBase& Ally(float x, const std::string& unit = "human_sword") {
    // Without the random position a test can count on the exact x.
    return AllyController::instance->SpawnAlly(
        {.item_index = "item_unit_unitcard_" + unit + "_01", .pos = {x, 0}, .isRandomPos = false});
  }
  static UnitBase& Goblin(float x) {
    return MonsterController::instance->SpawnMonster({.item_index = "item_enemy_goblin_0101", .posTower = {x, 0}});
  }
  /// One with 1000 health and nothing else, who does nothing.
  static UnitBase& Dummy(UnitBase& unit) {
    // Range, team and character type are kept from the spawned unit. A test adds further stats
    // after this call.
    unit.stat.InitStat(unit.stat.rangeType, unit.stat.teamType, unit.stat.charType, ElementalType::none,
                       {{StatType::stat_unit_hp_max, 1000}});
    unit.StandBy();
    return unit;
  }
  static double Lost(const UnitBase& unit) { return unit.stat.hpMax() - unit.stat.hp(); }
  void ClearField() {
    AllyController::instance->LoadAlly();
    MonsterController::instance->LoadMonster();
  }

  TestBattle battle;
};
