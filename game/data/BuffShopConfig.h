#pragma once
#include <utility>

#include "engine/base/OrderedMap.h"
#include "game/data/BaseConfig.h"
#include "game/data/ShopEnums.h"
#include "game/data/StagePoint.h"
#include "game/data/StatEnums.h"

/// A place for a booster, with the boosters that can stand there.
struct BuffShopConfigItem {
  static constexpr int TOTAL_SPECIFIC = 2, TOTAL_STAT = 3;

  struct SpecificAttribute {
    SpecificType specific_type = SpecificType::none;
    float specific_value = 0;
    COLUMNS(specific_type, specific_value)
  };
  struct StatAttribute {
    StatType stat_type = {};
    double stat_type_init = 0, stat_type_add = 0;
    COLUMNS(stat_type, stat_type_init, stat_type_add)

    /// What weakens never takes everything, however often it was bought.
    double GetStatValue(int32_t level) const;
  };
  struct Attribute {
    ConditionType condition_type = {};
    std::string condition_value = "0";
    int32_t start_amount = 0;
    std::string buff_random_or_fix = "N";
    int32_t buff_random_rate = 0;  // -1 is never drawn
    PurchaseLimitType purchase_limit_type = {};
    int32_t purchase_max = 1;
    std::string purchase_item_ref = NONE_STR;
    double purchase_cost_init = 0, purchase_cost_add = 0;
    ApplyTargetType apply_target = {};
    int32_t apply_num = 0, apply_count = 0;
    DurationType duration_type = DurationType::none;
    double duration_time = 0, add_duration_time = 0;
    std::array<SpecificAttribute, TOTAL_SPECIFIC> specifics;
    std::array<StatAttribute, TOTAL_STAT> stats;
    std::string name_text = NONE_STR, tooltip_text = NONE_STR, resource_icon = NONE_STR;
    COLUMNS(condition_type, condition_value, start_amount, buff_random_or_fix, buff_random_rate, purchase_limit_type,
            purchase_max, purchase_item_ref, purchase_cost_init, purchase_cost_add, apply_target, apply_num,
            apply_count, duration_type, duration_time, add_duration_time, specifics, stats, name_text, tooltip_text,
            resource_icon)

    // Not in the tables.
    RangeStandardType range_std_type = {};
    RangeDirectionType range_direction_type = {};
    int32_t range_distance = 0;

    bool IsBuffFixed() const { return buff_random_or_fix == "N"; }
    bool IsAdWatch() const { return purchase_item_ref == AD_WATCH_STR; }
    StagePoint Location() const { return StagePoint::Parse(condition_value); }
    /// Throws when a stat stands there twice.
    OrderedMap<StatType, double> GetStats(int32_t level) const;
    double GetPurchaseCost(int32_t purchaseCount) const;
    double GetDurationTime(int32_t level) const;
    /// For the statistics.
    std::string GetReasonLog() const;
  };

  int32_t index_num = 0;
  std::string index_name;
  BuffType buff_type = {};
  std::vector<Attribute> attributes;
  OutputDataType output_csv_data = OutputDataType::output;
  COLUMNS(index_num, index_name, buff_type, attributes, output_csv_data)

  /// Its place in the shop.
  int32_t indexInteger() const { return index_num % 100; }
  const Attribute& GetAttribute(int32_t groupIndex) const { return attributes.at(static_cast<size_t>(groupIndex)); }
  /// Drawn by weight, with its place in the list. The first one when none can be drawn.
  std::pair<const Attribute*, int32_t> RandomAttribute() const;
};

class BuffShopConfig : public BaseConfig<BuffShopConfigItem> {
 public:
  using Flag = OutputDataType;

  std::vector<const Item*> GetConfigs(BuffType buff_type, Flag dataType = Flag::output) const;
  std::vector<const Item*> GetConfigs(Flag dataType = Flag::output) const;
  /// Those whose first booster raises a stat of that group.
  std::vector<const Item*> GetConfigs(GroupStatType type, Flag dataType = Flag::output) const;
  const Item* GetConfig(int32_t index_num, Flag dataType = Flag::output) const {
    return byNumber_(*this, index_num, dataType);
  }
  bool IsBuffAvailable(int32_t index_num) const { return GetConfig(index_num) != nullptr; }

 private:
  Finder<&Item::index_num, &Item::output_csv_data> byNumber_;
};
