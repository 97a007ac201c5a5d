#pragma once
#include <string>

#include "game/battle/units/HitBase.h"
#include "game/battle/units/StatBase.h"
#include "game/data/EffectEnums.h"

class UnitSkillBase;

/// Whatever can be aimed at and hit in a battle: a unit or a castle. Whoever fights asks no further.
class IObjectBase {
 public:
  virtual ~IObjectBase() = default;

  /// The place of a body part, to hang effects on; its own when it has no such part.
  virtual Object& GetTransformCharacter(CharacterPartType type) const = 0;
  virtual Vec2 GetPositionCharacter(CharacterPartType type) const = 0;
  /// How large effects are drawn on it.
  virtual float GetVfxSize() const = 0;
  virtual Object& Obj() const = 0;
  virtual StatBase& GetStatBase() = 0;
  virtual HitBase& GetHitBase() = 0;
  virtual const std::string& GetResourceChar() const = 0;
  virtual const std::string& index_item() const = 0;
  /// -1 while it faces left, else 1.
  virtual float ObjectFlipValue() const = 0;
  /// Takes no damage that ends it.
  virtual bool IsImmortal() const { return false; }
  /// Null for a castle.
  virtual UnitSkillBase* unitSk() { return nullptr; }
  /// Ends when it leaves the field.
  virtual Subscriptions& baseDespawnDisposable() = 0;
  /// The flash of a hit.
  virtual void Tint() = 0;

  bool beingDamaged = false;  // since it came onto the field
  bool isCostLimit = false;   // takes a place of its side's unit limit
  bool isSkeletonActive = false;
};

/// Refers to one as long as it lives, and a pooled one as long as this life of it lasts.
class ObjectRef {
 public:
  ObjectRef(IObjectBase* object = nullptr) : base_(object), object_(object ? &object->Obj() : nullptr) {}
  explicit operator bool() const { return static_cast<bool>(object_); }
  IObjectBase* Get() const { return object_ ? base_ : nullptr; }
  /// Also reaches one that has just ended, until the frame's end.
  IObjectBase* operator->() const { return base_; }
  IObjectBase& operator*() const { return *base_; }

 private:
  IObjectBase* base_;
  Ref<Object> object_;
};

/// One that a query found, and how far away. For use at once.
struct ObjectDistanceData {
  IObjectBase* objectBase = nullptr;
  float distance = 0;
};

/// One that is hit, and what else the hit does to it.
struct ObjectAttackData {
  IObjectBase* objectBase = nullptr;
  float distance = 0;
  bool HaveKnockback = false, HaveFreezed = false;
};
