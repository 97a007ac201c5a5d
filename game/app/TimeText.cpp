/*
 * Splits seconds into their largest units as nested localized parameters. Span takes the largest
 * unit and calls itself for the rest, while Left prefers a clock below a day.
 */
#include "game/app/TimeText.h"

#include "game/base/StringHelper.h"

namespace {

constexpr int64_t hour = 3600, day = 24 * hour;
constexpr struct Unit {
  int64_t length;
  const char* key;
} allUnits[] = {
    {day, "uitext_time_days"}, {hour, "uitext_time_hours"}, {60, "uitext_time_minutes"}, {1, "uitext_time_seconds"}};

const Unit* const smallest = std::end(allUnits) - 1;

const Unit* LargestIn(int64_t seconds) {
  // Stops at seconds at the latest, so 0 gives 0 seconds.
  const Unit* largest = allUnits;
  while (largest < smallest && seconds < largest->length) ++largest;
  return largest;
}

LocalizedParameter Count(const Unit& unit, int64_t seconds) { return {unit.key, {seconds / unit.length}}; }

}  // namespace

LocalizedParameter TimeText::Span(int64_t seconds, int units) {
  const Unit* largest = LargestIn(seconds);
  LocalizedParameter first = Count(*largest, seconds);
  const int64_t rest = seconds % largest->length;
  // A gap between units ends the text: 86520 seconds are a day and 2 minutes, but only the day is
  // told.
  if (units == 1 || largest == smallest || rest < largest[1].length) return first;
  return {"uitext_time_two_units", {std::move(first), Span(rest, units - 1)}};
}

TextParameter TimeText::Left(int64_t seconds) {
  if (seconds < day) return StringHelper::FormatTime(seconds);
  return Span(seconds);
}
