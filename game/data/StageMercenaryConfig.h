/*
 * Describes a hired unit by its card, its level and three missions, each with a condition and a
 * number of cards, and finds such a row by its name.
 */
#pragma once
#include "game/data/BaseConfig.h"

/// A hired unit and the missions that bring it.
struct StageMercenaryConfigItem {
  // Sets the length of attributes, and with it the mission indices that GetMission takes: 0 to 2.
  static constexpr int ATTRIBUTE_TOTAL_COUNT = 3;

  struct Attribute {
    MercenaryConditionType condition_type = {};
    float condition_value = 0;
    int32_t num_unitcard_used = 0;
    COLUMNS(condition_type, condition_value, num_unitcard_used)
  };

  std::string index_name;
  std::string item_unit_unitcard_ref = NONE_STR;
  int32_t level_applied = 0;
  std::array<Attribute, ATTRIBUTE_TOTAL_COUNT> attributes;
  COLUMNS(index_name, item_unit_unitcard_ref, level_applied, attributes)

  const Attribute& GetMission(int32_t missionIndex) const { return attributes.at(static_cast<size_t>(missionIndex)); }
};

class StageMercenaryConfig : public BaseConfig<StageMercenaryConfigItem> {
 public:
  const Item* GetConfig(const std::string& index) const { return byName_(*this, index); }

 private:
  Finder<&Item::index_name> byName_;
};
