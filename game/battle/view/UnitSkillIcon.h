#pragma once
#include <string>

#include "engine/core/Component.h"

class ICoolDown;

/// Shows an active skill over an enemy's head, and how long it still cools.
class UnitSkillIcon : public Component {
 public:
  void Setup(float /*totalDuration*/, const ICoolDown&, const std::string& /*resource_icon*/) {}
};
