/*
 * Holds status effects, in rows found by index. A row can carry several effects, each with its own
 * condition, targets, duration and stats, and the strength of a stat is worked out for a level by
 * GetStatValue.
 */
#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/EffectEnums.h"
#include "game/data/StatEnums.h"

/// What a skill leaves on those it meets.
struct UnitSkillStatusEffectConfigItem {
  static constexpr int TOTAL_STAT = 3;

  struct StatAttribute {
    StatType stat_type = {};
    // Neither is the final value: GetStatValue combines both with the level.
    double stat_type_init = 0, stat_type_add = 0;
    COLUMNS(stat_type, stat_type_init, stat_type_add)

    double GetStatValue(int32_t level) const;
  };
  struct Attribute {
    SkillStatusEffectType status_effect_type = {};
    ConditionType buff_condition_type = {};
    float buff_condition_value = 0;
    ApplyTargetType buff_apply_target = {};
    float buff_range_distance = 0;
    BuffRangeStandardType buff_range_std_type = BuffRangeStandardType::none;
    int32_t buff_apply_num = 0;
    // This starts at 1, while the numbers around it start at 0.
    int32_t apply_stack_max_count = 1;
    DurationType duration_type = DurationType::none;
    float duration_time = 0;
    int32_t dot_damage_skill = 0;
    // All three are present in each effect. One that isn't filled keeps amounts of 0, so its
    // presence alone doesn't mean that a stat is changed.
    std::array<StatAttribute, TOTAL_STAT> stats;
    COLUMNS(status_effect_type, buff_condition_type, buff_condition_value, buff_apply_target, buff_range_distance,
            buff_range_std_type, buff_apply_num, apply_stack_max_count, duration_type, duration_time, dot_damage_skill,
            stats)
  };

  std::string index;
  std::vector<Attribute> attributes;
  COLUMNS(index, attributes)
};

class UnitSkillStatusEffectConfig : public BaseConfig<UnitSkillStatusEffectConfigItem> {
 public:
  const Item* GetConfig(const std::string& index) const { return byName_(*this, index); }

 private:
  Finder<&Item::index> byName_;
};
