/*
 * Describes which basic stats and growth axes belong to an item, and finds such a row by the
 * item's reference.
 */
#pragma once
#include "game/data/BaseConfig.h"

/// Where the stats of a unit or castle stand and how they grow.
struct ItemStatGroupConfigItem {
  static constexpr int COUNT = 8;

  std::string index_name;
  std::string item_ref = NONE_STR;
  std::string stat_basic_ref = NONE_STR;
  // The places have fixed meanings: the accessors below read 0 as growth and 1 as promotion, so
  // their order must be kept.
  std::array<std::string, COUNT> level_growth_axis_refs = Nones<COUNT>();
  COLUMNS(index_name, item_ref, stat_basic_ref, level_growth_axis_refs)

  const std::string& unit_growth_index() const { return level_growth_axis_refs[0]; }
  const std::string& unit_promotion_index() const { return level_growth_axis_refs[1]; }
};

class ItemStatGroupConfig : public BaseConfig<ItemStatGroupConfigItem> {
 public:
  const Item* GetConfig(const std::string& item_ref) const { return byItem_(*this, item_ref); }

 private:
  Finder<&Item::item_ref> byItem_;
};
