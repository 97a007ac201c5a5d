#pragma once
#include "engine/base/OrderedMap.h"
#include "game/data/BaseConfig.h"
#include "game/data/StatEnums.h"

/// Up to eleven stats that grow with a level.
struct StatDetailConfigItem {
  static constexpr int CAPACITY = 11;

  struct Stat {
    StatType stat_type = {};
    double stat_init = 0, stat_add = 0;
    COLUMNS(stat_type, stat_init, stat_add)

    double GetStatValue(int32_t level) const;
  };

  int32_t index_num = 0;
  std::string index_name;
  ContentType content_type = {};
  std::array<Stat, CAPACITY> stats;
  COLUMNS(index_num, index_name, content_type, stats)

  const Stat& star_stat() const { return stats[0]; }
  /// Throws when the row has no such stat.
  double GetStat(StatType type, int32_t level) const;
  /// Throws when a stat stands there twice.
  OrderedMap<StatType, double> GetStats(int32_t level) const;
  OrderedMap<StatType, double> GetStats(GroupStatType groupType, int32_t level) const;
};

class StatDetailConfig : public BaseConfig<StatDetailConfigItem> {
 public:
  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }

 private:
  Finder<&Item::index_name> byName_;
};
