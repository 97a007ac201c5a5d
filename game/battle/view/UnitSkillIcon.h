#pragma once
#include <string>

#include "engine/ui/Widgets.h"

class ICoolDown;

/// Shows an active skill over an enemy's head, and how long it still cools.
class UnitSkillIcon : public Component {
  FIELDS(Component, imgIcon, imgIconCooldown, txtCooldown)
  /// The cooldown lives as long as the enemy, who gives the icon back before.
  void Setup(float totalDuration, const ICoolDown& cooldown, const std::string& resource_icon);
  void OnUpdate() override;
  void OnHide() override { cooldown_ = nullptr; }

  Ref<Image> imgIcon, imgIconCooldown;
  Ref<Label> txtCooldown;

 private:
  const ICoolDown* cooldown_ = nullptr;
  float seconds_ = 0;
};
