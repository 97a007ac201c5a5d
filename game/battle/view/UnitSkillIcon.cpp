/*
 * Shows what is left of a skill's cooldown as a fill and in seconds, read anew at each update from
 * Setup until OnHide drops the pointer.
 */
#include "game/battle/view/UnitSkillIcon.h"

#include "game/app/AssetManager.h"
#include "game/app/CoolDown.h"
#include "game/base/StringHelper.h"

COMPONENT(UnitSkillIcon);

void UnitSkillIcon::Setup(float totalDuration, const ICoolDown& cooldown, const std::string& resource_icon) {
  cooldown_ = &cooldown;
  seconds_ = totalDuration;
  imgIcon->SetPicture(AssetManager::instance->LoadSpriteResourceIconUnitSkill(resource_icon));
}

void UnitSkillIcon::OnUpdate() {
  if (!cooldown_) return;
  // With 8 seconds in all, a progress of 0.75 gives a fill of 0.25 and a text for 2 seconds.
  float left = 1 - cooldown_->Progress();
  imgIconCooldown->fill = left;
  txtCooldown->SetText(left > 0 ? StringHelper::FormatRoundPreciseValue(left * seconds_, "0.0", 1, false) : "");
}
