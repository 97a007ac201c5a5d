#pragma once
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/core/Event.h"
#include "game/app/ObjectPool.h"
#include "game/base/SceneSingleton.h"
#include "game/data/StageMonGroupConfig.h"

class Enemy;
class UnitBase;
class UnitSkillIcon;

struct MonsterSpawn {
  std::string item_index;
  Vec2 posTower;
  bool applyVfxSpawn = true;
  const StageMonGroupConfigItem::GroupDetail* groupDetail = nullptr;  // of its wave
  ElementalType customizeElementalType = ElementalType::undefined;    // undefined: that of its wave
};

/// The enemy's units on the field, and orders to all of them.
class MonsterController : public SceneSingleton<MonsterController> {
  FIELDS(SceneSingleton, pool)
  void OnUpdate() override;

  /// Of a kind, that many stay to be seen in a crowd.
  static constexpr int MINIMUM_SHOW_EACH_TYPE = 5;
  /// With the name of its item.
  static inline Event<UnitBase&, std::string> OnEventMonsterSpawn;

  /// Takes all of them off the field: a stage begins.
  void LoadMonster();
  Enemy& SpawnMonster(const MonsterSpawn& spawn);
  void RemoveEnemy(Enemy& enemy);
  Ref<UnitSkillIcon> SpawnUnitSkillIcon();

  // For use at once: nobody keeps these pointers over a frame.
  std::vector<Enemy*> GetMonsters(bool isAlive = true) const;
  std::vector<UnitBase*> GetMonstersAsBase(bool isAlive = true) const;
  /// Dead or alive.
  bool ContainMonster(CharacterType charType) const;

  // To all of them.
  void StandbyEnemies();
  void RetreatEnemies();
  void SetSpeed(float factor);  // of their cooldowns; 0 holds them

  Ref<ObjectPool> pool;  // "enemy", "enemy_skill_icon"
  /// In the order in which they came; the dead stay for a second.
  std::vector<Ref<Enemy>> monsters;

 private:
  void HideCrowds();
};
