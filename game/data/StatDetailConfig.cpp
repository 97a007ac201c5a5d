/*
 * Works out the stats of a row at a given level, one by one or as a map of all of them or of one
 * group. Every value comes from Stat::GetStatValue, so a change to the growth formula reaches them
 * all.
 */
#include "game/data/StatDetailConfig.h"

#include "game/data/Formula.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"

double StatDetailConfigItem::Stat::GetStatValue(int32_t level) const {
  return Formula::GetInitAddValue(stat_init, stat_add, level);
}

// Takes the first slot of that type and doesn't notice a second one, unlike GetStats.
double StatDetailConfigItem::GetStat(StatType type, int32_t level) const {
  for (const Stat& stat : stats)
    if (stat.stat_type == type) return stat.GetStatValue(level);
  throw Error("the stats \"{}\" have no {}", index_name, EnumName(type));
}

namespace {

template <class Test>
OrderedMap<StatType, double> Selected(const StatDetailConfigItem& item, int32_t level, Test test) {
  OrderedMap<StatType, double> values;
  for (const auto& stat : item.stats)
    if (test(stat.stat_type) && !values.Add(stat.stat_type, stat.GetStatValue(level)))
      throw Error("the stats \"{}\" have {} twice", item.index_name, EnumName(stat.stat_type));
  return values;
}

}  // namespace

OrderedMap<StatType, double> StatDetailConfigItem::GetStats(int32_t level) const {
  // Unused slots share the type none and would otherwise clash with each other.
  return Selected(*this, level, [](StatType type) { return type != StatType::none; });
}
// Ask for a real group: undefined matches every stat without one, unused slots included, and two
// of those throw as duplicates.
OrderedMap<StatType, double> StatDetailConfigItem::GetStats(GroupStatType groupType, int32_t level) const {
  return Selected(*this, level,
                  [&](StatType type) { return GroupStatTypeExtension::ToGroupStatType(type) == groupType; });
}
