#pragma once
#include "engine/ui/Widgets.h"
#include "game/battle/flow/AbilityController.h"

/// Shows a skill of the enemy castle: its picture, what is left of its uses and how long it still cools.
class AbilitySkillTowerBase : public Component {
  FIELDS(Component, imgSkill, imgCooldown, txtAmount, txtCooldown)
  void Setup(const Keep<AbilityController::AbilityData>& skill, Vec2 place, float below);
  void OnUpdate() override;

  Ref<Image> imgSkill, imgCooldown;
  Ref<Label> txtAmount, txtCooldown;

 private:
  Keep<AbilityController::AbilityData> skill_;
  Vec2 place_;  // of the first one
  float below_ = 0;
  Subscriptions uses_;
};
