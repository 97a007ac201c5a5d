/*
 * Describes offers to summon units: their limits, their price options and the rewards that come
 * with them. Every lookup takes an output kind besides its own key and uses Flag::output if the
 * caller names none. Rows of another kind stay out of sight until asked for. Once a row is found,
 * GetCost gives the price for a number of units and GetValidFixedRewards the fixed rewards in use.
 */
#pragma once
#include <utility>

#include "game/data/BaseConfig.h"

/// An offer to summon units.
struct SummonDetailConfigItem {
  static constexpr int FIXED_REWARD_TOTAL = 2, REF_COUNT = 4;

  struct FixedReward {
    // NONE_STR marks an unused slot, whatever amount stands beside it.
    std::string first_summon_item_ref = NONE_STR;
    int32_t first_summon_item_value = 0;
    COLUMNS(first_summon_item_ref, first_summon_item_value)
  };
  /// The price options: place i of every field belongs to option i.
  struct DetailAttribute {
    // Filled with NONE_STR by Nones, as the array's own elements would start as empty strings.
    std::array<std::string, REF_COUNT> summon_item_refs = Nones<REF_COUNT>();
    std::array<int64_t, REF_COUNT> summon_item_cots{};
    // How many units the option gives. GetCost searches this array and uses the place it finds in
    // summon_item_refs and summon_item_cots, so the three must stay in step.
    std::array<int32_t, REF_COUNT> summon_values{};
    std::array<std::string, REF_COUNT> summon_select_refs = Nones<REF_COUNT>();
    std::array<std::string, REF_COUNT> summon_select_grade_refs = Nones<REF_COUNT>();
    COLUMNS_IN_TURN(REF_COUNT, summon_item_refs, summon_item_cots, summon_values, summon_select_refs,
                    summon_select_grade_refs)
  };

  int32_t index_num = 0;
  std::string index_name;
  SummonType summon_type = {};
  std::string summon_level_ref = NONE_STR;
  SummonLimitType summon_limit = {};
  int32_t summon_limit_count = 0;
  std::array<FixedReward, FIXED_REWARD_TOTAL> fixedRewards;
  // The key by which GetConfigs picks offers of one period type.
  SummonPeriodType summon_ad_total_period_type = {};
  int32_t summon_ad_total_period_limit_value = 0;
  int32_t summon_ad_limit_minute_value = 0;
  int32_t summon_ad_limit_count = 0;
  int32_t summon_ad_value = 0;
  DetailAttribute attribute;
  std::string summon_reward_ref = NONE_STR;
  std::string name_text = NONE_STR, tooltip_text = NONE_STR;
  // The second half of every lookup key. A row with another value isn't found by a call that
  // leaves the flag out.
  OutputDataType output_csv_data = OutputDataType::output;
  COLUMNS(index_num, index_name, summon_type, summon_level_ref, summon_limit, summon_limit_count, fixedRewards,
          summon_ad_total_period_type, summon_ad_total_period_limit_value, summon_ad_limit_minute_value,
          summon_ad_limit_count, summon_ad_value, attribute, summon_reward_ref, name_text, tooltip_text,
          output_csv_data)

  std::vector<const FixedReward*> GetValidFixedRewards() const;
  /// Item and amount for that many units; an empty text when no option gives so many.
  std::pair<std::string, int64_t> GetCost(int32_t summon_count) const;
};

class SummonDetailConfig : public BaseConfig<SummonDetailConfigItem> {
 public:
  using Flag = OutputDataType;

  const Item* GetConfig(int32_t index_num, Flag type = Flag::output) const { return byNumber_(*this, index_num, type); }
  const Item* GetConfig(const std::string& index_name, Flag type = Flag::output) const {
    return byName_(*this, index_name, type);
  }
  const Item* GetConfig(SummonType summonType, Flag type = Flag::output) const {
    return byType_(*this, summonType, type);
  }
  // Both conditions must hold: the period type and the output kind.
  std::vector<const Item*> GetConfigs(SummonPeriodType limitType, Flag type = Flag::output) const;
  std::vector<const Item*> GetConfigs(Flag type = Flag::output) const;

 private:
  // The kind is part of the key in all three finders, so rows of different kinds can share a
  // number, name or type and still be told apart.
  Finder<&Item::index_num, &Item::output_csv_data> byNumber_;
  Finder<&Item::index_name, &Item::output_csv_data> byName_;
  Finder<&Item::summon_type, &Item::output_csv_data> byType_;
};
