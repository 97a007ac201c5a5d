#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "game/app/ObjectPool.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"
#include "game/data/StatEnums.h"

class AbilitySkillTowerBase;
class EnemyTower;
class TowerBase;

/// Builds both castles anew for every stage.
class TowerController : public SceneSingleton<TowerController> {
  FIELDS(SceneSingleton, pool, enemyUsesTreasures, enemyHealthBar)
  /// The player's castle among the items.
  virtual std::string IndexTower() const;
  void LoadTower();
  /// They stop acting: the battle is over.
  void StopTower();
  /// Null before the first stage is loaded, and for teams without one.
  TowerBase* TowerOf(TeamType team) const;

  /// Shows a skill of the enemy castle.
  Ref<AbilitySkillTowerBase> SpawnAbilitySkill(Object& parent);

  // Null until the first stage is loaded.
  Ref<TowerBase> towerAlly;
  Ref<EnemyTower> towerEnemy;
  Ref<ObjectPool> pool;  // "ally_tower", "enemy_tower", "skill_tower"

  // What modes do differently
  bool enemyUsesTreasures = false;  // the player's strengthen the enemy castle too
  bool enemyHealthBar = true;

 protected:
  using Stats = OrderedMap<StatType, double>;
  /// `level` 0: those that the player has reached.
  Stats GetAllStat(const std::string& item_ref, int level, bool applyTreasureStat) const;
  /// Of the player's castle: its level, and the food in it at the start.
  virtual int Level() const { return 0; }
  virtual double StartFood() const;

 private:
  void LoadTowerAlly();
  void LoadAllySkillArrowRangeTip(TowerBase& tower);
  void LoadTowerEnemy();
};

/// The castle that the running tutorial sets up.
class TutorialTowerController : public TowerController {
 public:
  std::string IndexTower() const override;

 protected:
  int Level() const override;
  double StartFood() const override;
};
