/*
 * Gives a clock below a day, otherwise whole days and hours: 90000 seconds are 1 and 1.
 */
#include "game/app/TimeLeft.h"

#include "game/base/StringHelper.h"

TextParameter TimeLeft(int64_t seconds) {
  constexpr int64_t hour = 60 * 60, day = 24 * hour;
  if (seconds < day) return StringHelper::FormatTime(seconds);
  return LocalizedParameter{"uitext_time_days", {seconds / day, seconds % day / hour}};
}
