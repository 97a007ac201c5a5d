#include "game/data/AttendanceConfig.h"

#include "game/data/Match.h"

bool AttendanceConfigItem::IsLastDay(int32_t currentDay) const {
  return currentDay == RangeOf(attributes, EnumName(index), std::mem_fn(&Attribute::day)).second;
}
