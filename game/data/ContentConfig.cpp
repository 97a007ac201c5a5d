/*
 * Turns the text of open_point into one number or a pair when asked.
 */
#include "game/data/ContentConfig.h"

#include "game/base/StaticUtilsConvert.h"

int32_t ContentConfigItem::open_point_int_value() const { return StaticUtils::StringToInt(open_point); }
std::pair<int32_t, int32_t> ContentConfigItem::open_point_summon_value() const {
  // Asks for 2 numbers because both places are read below.
  auto numbers = ParseInts(open_point, 2);
  return {numbers[0], numbers[1]};
}
