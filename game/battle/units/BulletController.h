#pragma once
#include "game/app/ObjectPool.h"
#include "game/base/SceneSingleton.h"
#include "game/battle/units/IObjectBase.h"
#include "game/data/UnitSkillConfig.h"

/// Everything that hits comes from a bullet, a sword's blow too. The pool has one entry for each kind of skill.
class BulletController : public SceneSingleton<BulletController> {
  FIELDS(SceneSingleton, pool)
  void SpawnBullet(IObjectBase& target, IObjectBase& caster, Vec2 pos, const UnitSkillConfigItem& skCfg);
  void ResetData() { pool->DespawnAll(); }

  Ref<ObjectPool> pool;
};
