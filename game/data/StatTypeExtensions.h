#pragma once
#include "game/data/Enums.h"
#include "game/data/StatEnums.h"

/// Stats and the groups in which the game adds and shows them.
namespace GroupStatTypeExtension {

GroupStatType ToGroupStatType(StatType type);
GroupStatType ToGroupStatType(const std::string& name);
/// Whether the stat raises its group by percent.
bool IsFromGroupInc(StatType statType);
bool IsFromGroupDec(StatType statType);
bool IsPercentGroup(GroupStatType type);
bool IsStatWithTwoDecimalPoint(GroupStatType type);
/// Whether less is better.
bool IsReduceGroupStat(GroupStatType type);

struct StatFormat {
  bool checkPercentGroup = false;
  std::string customizeUnit;
  bool forceDecimalIfInteger = false, forceDecimalIfStatTwoDecimal = false, forceDecimalTwoPoint = false;
  bool transferInteger = false;
};
/// The value as players read it.
std::string FormatStringStat(GroupStatType type, double value, const StatFormat& format = {});

}  // namespace GroupStatTypeExtension

namespace DeckStatTypeExtension {
GroupStatType ToGroupStatType(DeckStatType type);
}
