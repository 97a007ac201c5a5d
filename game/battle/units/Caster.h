#pragma once
#include "game/battle/units/IObjectBase.h"

/// Whoever deals a blow or an effect. When he is gone, it stays as strong as he last was.
class Caster {
 public:
  struct Strength {
    double attack_power = 0, crit_dmg = 0, crit_rate = 0, knockback_rate = 0, freeze_rate = 0;
    ElementalType elementalType = {};
    TeamType teamType = {};
    Vec2 place;
  };

  explicit Caster(IObjectBase* object = nullptr) : object_(object) { Now(); }
  /// Null once he is gone.
  Ref<Object> Obj() const { return object_ ? &object_->Obj() : nullptr; }

  const Strength& Now();
  /// One blow at that element, before the share of its skill.
  double GetFinalDamage(ElementalType targetType, bool& isCrit);

 private:
  ObjectRef object_;
  Strength last_;
};
