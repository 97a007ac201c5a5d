#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "game/app/ObjectPool.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

class AbilitySkillTowerBase;
class EnemyTower;
class TowerBase;

/// Builds both castles anew for every stage. Each mode has a kind of its own.
class TowerController : public SceneSingleton<TowerController> {
  FIELDS(SceneSingleton, pool)
  /// The name of the player's castle among the items.
  virtual std::string IndexTower() const;
  void LoadTower();
  /// They stop acting: the battle is over.
  void StopTower();
  bool AnyTowerAlive() const;

  /// Shows a skill of the enemy castle.
  Ref<AbilitySkillTowerBase> SpawnAbilitySkill(Object& parent);

  // Null until the first stage is loaded.
  Ref<TowerBase> towerAlly;
  Ref<EnemyTower> towerEnemy;
  Ref<ObjectPool> pool;  // "ally_tower", "enemy_tower", "skill_tower"

 protected:
  using Stats = OrderedMap<StatType, double>;
};
