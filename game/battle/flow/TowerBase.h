#pragma once
#include "game/battle/units/IObjectBase.h"

/// A castle. Whoever fights addresses it like a unit.
class TowerBase : public Component, public IObjectBase {
 public:
  bool isAlive() const { return isAliveRx.Get(); }
  virtual Vec2 GetFootPosition() const { return GetPositionCharacter(CharacterPartType::foot); }
  /// The effect of a hit on this castle.
  virtual VFXType GetHitVFXType() const = 0;
  TowerStatBase& GetStatBase() override { return stat; }
  HitBase& GetHitBase() override { return hit; }
  Subscriptions& baseDespawnDisposable() override { return despawnDisposable; }

  TowerStatBase stat;
  TowerHitBase hit;
  Rx<bool> isAliveRx{true};
  Subscriptions despawnDisposable;
};
