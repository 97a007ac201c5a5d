/*
 * Moves a castle by offsets, derives its look direction and left flip from a vector, and stores
 * the values of a push.
 */
#include "game/spare/TowerMovement.h"

#include <cmath>

void TowerMovement::SetLook(float x, float y, bool force) {
  // Shorter than 0.01 there is no usable direction to normalise, so the old look stays.
  if (x * x + y * y < 0.0001f) return;
  lookVector = Normalized({x, y});
  // Compares the raw x, not the normalised one: (0.05, 1) turns lookVector but leaves the flip
  // alone.
  if (force || std::abs(x) > 0.1f) flipXRx = x < 0;
}

void TowerMovement::MoveX(float dx) {
  SetLook(dx, 0, false);
  Move(dx, 0);
}

void TowerMovement::Move(float dx, float dy) { tower_->SetPosition(tower_->Position() + Vec2{dx, dy}); }

void TowerMovement::Knockback(float duration, float power) {
  knockback_duration = duration;
  knockback_power = power;
  knockback = duration != 0 && power != 0;
}
