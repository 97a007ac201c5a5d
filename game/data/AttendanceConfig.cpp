/*
 * Finds a calendar's last day from the range of its days.
 */
#include "game/data/AttendanceConfig.h"

#include "game/data/Match.h"

int32_t AttendanceConfigItem::LastDay() const {
  return RangeOf(attributes, EnumName(index), std::mem_fn(&Attribute::day)).second;
}
