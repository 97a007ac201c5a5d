#include "game/app/TimeText.h"

#include "game/base/StringHelper.h"

TextParameter TimeText::Left(int64_t seconds) {
  constexpr int64_t hour = 3600, day = 24 * hour;
  if (seconds < day) return StringHelper::FormatTime(seconds);
  const LocalizedParameter days{"uitext_time_days", {seconds / day}};
  const int64_t hours = seconds % day / hour;
  if (hours == 0) return days;
  return LocalizedParameter{"uitext_time_two_units", {days, LocalizedParameter{"uitext_time_hours", {hours}}}};
}
