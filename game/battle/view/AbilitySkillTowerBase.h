#pragma once
#include "game/battle/flow/AbilityController.h"

/// Shows a skill of the enemy castle: its picture, what is left of its uses and how long it still cools.
class AbilitySkillTowerBase : public Component {
 public:
  void Setup(const Keep<AbilityController::AbilityData>&) {}
};
