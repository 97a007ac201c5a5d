#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/StatEnums.h"

/// A stat that comes from a content of the game, such as the treasures, and not from a unit.
struct StatContentDetailConfigItem {
  std::string index_name;
  ContentType content_type = {};
  StatType basic_stat_type = {};
  double basic_stat_type_value = 0;
  std::string contents_stat_value_ref = NONE_STR;
  COLUMNS(index_name, content_type, basic_stat_type, basic_stat_type_value, contents_stat_value_ref)
};

class StatContentDetailConfig : public BaseConfig<StatContentDetailConfigItem> {
 public:
  const Item* GetConfig(const std::string& index_stat) const { return byName_(*this, index_stat); }

 private:
  Finder<&Item::index_name> byName_;
};
