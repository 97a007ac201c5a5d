#pragma once
#include <algorithm>
#include <vector>

#include "game/app/ObjectPool.h"
#include "game/battle/units/UnitBase.h"
#include "game/data/EffectEnums.h"

/// An overlay for developers, about those who fight. Its switch lasts over battles and decides whether somebody who
/// comes onto the field is watched; what is shown stays for as long as he does.
class BattleViewer : public Component {
  FIELDS(Component, pool)
  void OnStart() override;
  /// Forgets everybody: a stage begins.
  virtual void ResetView() { pool->DespawnAll(); }

  Ref<ObjectPool> pool;

 protected:
  virtual bool IsOn() const = 0;
  virtual void Watch(UnitBase& unit) = 0;
};

/// Something that goes with a fighter until he falls or leaves.
class ViewerItem : public Component {
  FIELDS(Component)
  void OnUpdate() override;

 protected:
  void Follow(IObjectBase& owner, CharacterPartType part, Vec2 offset = {});

 private:
  void Place() { object().SetWorldPosition(owner_->GetPositionCharacter(part_) + offset_); }
  ObjectRef owner_;
  CharacterPartType part_ = CharacterPartType::body;
  Vec2 offset_;
};
