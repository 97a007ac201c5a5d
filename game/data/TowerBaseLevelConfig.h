/*
 * Describes the rise of a castle part as a list of level bands, each with its own prices, items
 * and texts. A caller first picks the band for a level with GetAttribute, then asks that same band
 * for the cost, since the starting price and its increase belong to the band.
 */
#pragma once
#include <optional>

#include "game/data/BaseConfig.h"
#include "game/data/StatEnums.h"

/// How a part of the castle rises. Its prices are whole numbers.
struct TowerBaseLevelConfigItem {
  static constexpr int TOTAL_SHARE_ITEM = 2;

  struct Attribute {
    UpgradeLevelType levelup_type = {};
    int32_t level_min = 0, level_max = 0;
    std::string levelup_item_ref = NONE_STR;
    int32_t levelup_cost_init = 0, levelup_cost_add = 0;
    // Both items go by the single pair of init and add values below; neither has a price of its
    // own.
    std::array<std::string, TOTAL_SHARE_ITEM> levelup_share_use_item_ref = Nones<TOTAL_SHARE_ITEM>();
    int32_t levelup_share_use_cost_init = 0, levelup_share_use_cost_add = 0;
    std::string stat_ref = NONE_STR;
    std::string name_text = NONE_STR, tooltip_text = NONE_STR;
    std::string resource_icon = NONE_STR, resource_char = NONE_STR, resource_char_skin_type = NONE_STR;
    std::string towerpiece_item_ref = NONE_STR;
    COLUMNS(levelup_type, level_min, level_max, levelup_item_ref, levelup_cost_init, levelup_cost_add,
            levelup_share_use_item_ref, levelup_share_use_cost_init, levelup_share_use_cost_add, stat_ref, name_text,
            tooltip_text, resource_icon, resource_char, resource_char_skin_type, towerpiece_item_ref)

    double GetLevelCost(int32_t level) const;
    double GetLevelShare(int32_t level) const;
  };

  std::string index_name;
  ContentType content_type = {};
  std::vector<Attribute> attributes;
  COLUMNS(index_name, content_type, attributes)

  int32_t MAX_LEVEL() const;
  // Throws when no band is left besides those that unlock, so also when there are no bands at all.
  int32_t MIN_LEVEL() const;
  std::optional<int32_t> MIN_LEVEL_GET_UNIT() const;
  bool IsContainGetUnit() const { return MIN_LEVEL_GET_UNIT().has_value(); }
  const Attribute* GetAttribute(UpgradeLevelType type, int32_t level) const;
  // Ignores the type: if an unlocking band and another cover the same level, the earlier row wins.
  const Attribute* GetAttribute(int32_t level) const;
};

class TowerBaseLevelConfig : public BaseConfig<TowerBaseLevelConfigItem> {
 public:
  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }

 private:
  Finder<&Item::index_name> byName_;
};
