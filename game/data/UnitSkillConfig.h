/*
 * Holds the skills of units, in rows found by index_name: when a skill may be used, whom it
 * reaches, what it does and how it looks. The links to a status effect and to visual effects are
 * optional, and the two Contain methods tell whether a row has them.
 */
#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/EffectEnums.h"

/// What a unit does to others.
struct UnitSkillConfigItem {
  std::string index_name;
  UnitSkillCategoryType skill_category_type = {};
  UnitSkillType skill_type = {};
  int32_t skill_dmg_per = 100;
  ConditionType condition_type = {};
  // This is to be read together with condition_type, which says what the number is compared with.
  int32_t condition_value = 0;
  // As the mark for no limit is negative, a limit of 0 remains a value of its own; test for the
  // mark before comparing uses with it.
  int32_t use_battle_limit = -1;  // none
  CooldownType cooldown_type = {};
  float cooldown_value = 0, cooldown_start_value = 0;
  RangeStandardType range_std_type = {};
  RangeDirectionType range_direction_type = {};
  float range_distance = 0;
  float damage_extent = 0;
  PriorityAttackType priorityAttackType = {};
  ApplyTargetType apply_target = {};
  int32_t apply_num = 0, apply_count = 0;
  // This stays NONE_STR for a skill without a status effect.
  std::string status_effect_ref = NONE_STR;
  std::string name_text = NONE_STR, tooltip_text = NONE_STR, resource_icon = NONE_STR, resource_vfx = NONE_STR;
  ProjectileDurationType vfx_projectile_duration_type = {};
  float vfx_projectile_duration_time = 0, vfx_projectile_hitting_duration_time = 0;
  float vfx_projectile_speed = 0, vfx_projectile_size = 0;
  COLUMNS(index_name, skill_category_type, skill_type, skill_dmg_per, condition_type, condition_value, use_battle_limit,
          cooldown_type, cooldown_value, cooldown_start_value, range_std_type, range_direction_type, range_distance,
          damage_extent, priorityAttackType, apply_target, apply_num, apply_count, status_effect_ref, name_text,
          tooltip_text, resource_icon, resource_vfx, vfx_projectile_duration_type, vfx_projectile_duration_time,
          vfx_projectile_hitting_duration_time, vfx_projectile_speed, vfx_projectile_size)

  bool ContainVfx() const { return resource_vfx != NONE_STR; }
  // Ask this before using status_effect_ref as a key, since NONE_STR names no effect.
  bool ContainStatusEffect() const { return status_effect_ref != NONE_STR; }
};

class UnitSkillConfig : public BaseConfig<UnitSkillConfigItem> {
 public:
  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }

 private:
  Finder<&Item::index_name> byName_;
};
