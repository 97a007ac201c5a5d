#pragma once
#include <functional>
#include <utility>

#include "game/data/BaseConfig.h"
#include "game/data/StagePoint.h"

/// What a kind of summon can give.
struct SummonItemConfigItem {
  struct ItemAttribute {
    SummonConditionType conditionType = {};
    std::string condition_value = NONE_STR;
    std::string item_unitcard_index_ref = NONE_STR;
    int32_t item_unitcard_index_ref_count = 0;
    std::string item_unitpiece_index_ref = NONE_STR;
    int32_t item_unitpiece_index_ref_count = 0;
    UnitForceChanceRateType unit_force_chance_rate = {};
    PickupGroupType pickup_group_type = PickupGroupType::none;
    PickupPeriodType pickup_period_type = PickupPeriodType::none;
    int32_t pickup_period_value = 0;
    int32_t pickup_step = 0;
    int32_t unit_pickup_rate_per = 0;
    UnitForceChanceRateType unit_pickup_change_grade = {};
    std::string unit_pickup_resource = NONE_STR;
    std::string unit_pickup_event_item_ref = NONE_STR;
    std::string info_text_ref = NONE_STR;
    OutputDataType output_csv_data = OutputDataType::output;
    COLUMNS(conditionType, condition_value, item_unitcard_index_ref, item_unitcard_index_ref_count,
            item_unitpiece_index_ref, item_unitpiece_index_ref_count, unit_force_chance_rate, pickup_group_type,
            pickup_period_type, pickup_period_value, pickup_step, unit_pickup_rate_per, unit_pickup_change_grade,
            unit_pickup_resource, unit_pickup_event_item_ref, info_text_ref, output_csv_data)

    StagePoint FormatConditionValueAsStage() const { return StagePoint::Parse(condition_value); }
    /// Where it is drawn.
    RankType Rank() const;
  };
  using Entries = std::vector<const ItemAttribute*>;
  /// Whether an entry may be drawn; an empty one allows all.
  using Condition = std::function<bool(const ItemAttribute&)>;

  int32_t index_num = 0;
  std::string index_name;
  SummonType summon_item_type = {};
  std::vector<ItemAttribute> attributes;
  COLUMNS(index_num, index_name, summon_item_type, attributes)

  Entries GetAttributes(OutputDataType type = OutputDataType::output) const;
  Entries GetAttributes(RankType rankType, OutputDataType type = OutputDataType::output) const;
  Entries GetItemAttributesPickup() const;
  /// The pick-up entry of that step of the rotation, or null.
  const ItemAttribute* GetPickup(int32_t step) const;
  /// The item and how many of it the entry gives as a card, or else as pieces.
  static std::pair<std::string, int32_t> GetItemRef(const ItemAttribute& att, ItemType itemType);

  // Draws; null when the rank has nothing of that type.
  const ItemAttribute* GetRandomItem(ItemType itemType, RankType rank, const Condition& specificCondition = {}) const;
  /// For a summon that moves today's pick-up entry to another rank: it comes at that rank only, and the others of its
  /// step not at all.
  const ItemAttribute* GetRandomItemGradeChange(const ItemAttribute& today, ItemType itemType, RankType rank,
                                                const Condition& specificCondition = {}) const;
  const ItemAttribute* GetRandomItemPickup(ItemType itemType, RankType rank, int32_t step,
                                           const Condition& specificCondition = {}) const;
  int32_t GetCountOfItems(bool isCard, RankType rankType, const Condition& specificCondition = {}) const;
  int32_t GetCountOfItemsByGradeChange(const ItemAttribute& today, bool isCard, RankType rankType,
                                       const Condition& specificCondition = {}) const;

 private:
  /// All that can be drawn now. It is worked out for each draw: the condition and the pick-up change while we run.
  Entries Candidates(RankType rank, const Condition& specificCondition) const;
};

class SummonItemConfig : public BaseConfig<SummonItemConfigItem> {
 public:
  const Item* GetConfig(int32_t index_num) const { return byNumber_(*this, index_num); }
  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }
  const Item* GetConfig(SummonType type) const { return byType_(*this, type); }
  /// The first entry of any pool that gives this card, or null.
  const Item::ItemAttribute* GetAttributeOfCard(const std::string& card) const;

 private:
  Finder<&Item::index_num> byNumber_;
  Finder<&Item::index_name> byName_;
  Finder<&Item::summon_item_type> byType_;
};
