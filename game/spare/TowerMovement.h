#pragma once
#include "engine/core/Object.h"
#include "engine/core/Observable.h"

/// Moves a castle, which looks where it goes. In all battles so far castles stay where they are.
class TowerMovement {
 public:
  explicit TowerMovement(Object& tower) : tower_(&tower) {}

  /// It only turns round for what lies clearly to one side, unless `force` is set.
  void SetLook(float x, float y, bool force);
  void MoveX(float dx);
  void MoveY(float dy) { Move(0, dy); }
  void Move(float dx, float dy);
  /// Remembers a push; one without length or strength is none.
  void Knockback(float duration, float power);

  Vec2 lookVector;   // of length 1, once it has looked somewhere
  Rx<bool> flipXRx;  // looks to the left
  bool knockback = false;
  float knockback_duration = 0, knockback_power = 0;

 private:
  Ref<Object> tower_;
};
