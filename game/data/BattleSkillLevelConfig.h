/*
 * Describes the skills of a castle as table rows and finds them by name or by type. A row is
 * filled through its COLUMNS and then only read: callers take a pointer from the table and ask it
 * for costs, values and purchase options at a given level or count. The row holds no progress of
 * the player, which is why level and amount come in as arguments.
 */
#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/StagePoint.h"
#include "game/data/StatEnums.h"

// With its underlying type given, this is enough to hold and compare such a field; the enumerators
// stay in their own header.
enum class SkillType : int8_t;

/// A skill or an upgrade that a castle has in battle.
struct BattleSkillLevelConfigItem {
  // The options are columns of the same row, five fields each, so two take ten. Another count
  // shifts the columns behind them.
  static constexpr int PURCHASE_TOTAL_COUNT = 2;

  /// Sells more uses; the next option takes over after `purchase_max` purchases.
  struct PurchaseAttribute {
    std::string purchase_item_ref = NONE_STR;
    int32_t purchase_max = 0;
    double purchase_cost_init = 0, purchase_cost_add = 0;
    int32_t use_recovery_count = 0;
    COLUMNS(purchase_item_ref, purchase_max, purchase_cost_init, purchase_cost_add, use_recovery_count)

    bool ContainPurchaseItem() const { return purchase_item_ref != NONE_STR; }
    // Such an option also passes ContainPurchaseItem, since its text isn't "none"; ask this one to
    // tell it from an item that is paid with.
    bool IsAdPurchaseItem() const { return purchase_item_ref == AD_WATCH_STR; }
    /// `amount`: purchases made before.
    double GetPurchaseCost(int32_t amount) const;
  };

  std::string index_name;
  ContentType content_type = {};
  SkillType skill_type = {};
  ConditionType condition_type = {};
  std::string condition_value = NONE_STR;
  UpgradeLevelType levelup_type = {};
  int32_t level_min = 0, level_max = 0;
  std::string levelup_item_ref = NONE_STR;
  float levelup_cost_init = 0, levelup_cost_add = 0;
  int32_t start_use_amount = 0;
  int32_t use_battle_limit = -1;
  std::array<PurchaseAttribute, PURCHASE_TOTAL_COUNT> purchaseAttributes;
  CooldownType cooldown_type = {};
  float cooldown_value = 0, cooldown_start_value = 0;  // battle seconds
  RangeStandardType range_std_type = {};
  RangeDirectionType range_direction_type = {};
  float range_distance = 0;
  ApplyTargetType apply_target = {};
  int32_t apply_num = 0, apply_count = 0;
  DurationType duration_type = DurationType::none;
  float duration_time = 0, add_duration_time = 0;
  StatType stat_type = {};
  float stat_init = 0, stat_add = 0;
  std::string name_text = NONE_STR, tooltip_text = NONE_STR, resource_icon = NONE_STR;
  // Reading and writing follow this list, not the declarations above. Its order has to match the
  // table, and a field left out of it keeps its default.
  COLUMNS(index_name, content_type, skill_type, condition_type, condition_value, levelup_type, level_min, level_max,
          levelup_item_ref, levelup_cost_init, levelup_cost_add, start_use_amount, use_battle_limit, purchaseAttributes,
          cooldown_type, cooldown_value, cooldown_start_value, range_std_type, range_direction_type, range_distance,
          apply_target, apply_num, apply_count, duration_type, duration_time, add_duration_time, stat_type, stat_init,
          stat_add, name_text, tooltip_text, resource_icon)

  /// How many purchase options there are.
  int32_t purchaseTotalAvailable() const;
  // Throws for an index outside 0 to 1. An option within the range may still be an empty one.
  const PurchaseAttribute& GetPurchaseAttribute(int32_t index) const;
  // Checks one place only, and throws instead of giving false when there is no such place.
  bool ContainPurchaseItem(int32_t index) const { return GetPurchaseAttribute(index).ContainPurchaseItem(); }
  StagePoint FormatConditionValueAsStage() const { return StagePoint::Parse(condition_value); }
  double GetStatValue(int32_t level = 0) const;
  double GetLevelCost(int32_t level) const;
  double GetDurationTime(int32_t level = 0) const;
};

class BattleSkillLevelConfig : public BaseConfig<BattleSkillLevelConfigItem> {
 public:
  // Null when no row has the name; the first row when several do.
  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }
  std::vector<const Item*> GetConfigs(ContentType type) const;
  std::vector<const Item*> GetConfigs(SkillType skill_type) const;

 private:
  // Filled by the first lookup and again after the table's rows change, so a lookup may write to
  // it although GetConfig is const.
  Finder<&Item::index_name> byName_;
};
