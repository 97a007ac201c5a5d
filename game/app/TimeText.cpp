#include "game/app/TimeText.h"

#include "game/base/StringHelper.h"

namespace {

constexpr int64_t hour = 3600;
constexpr struct Unit {
  int64_t length;
  const char* key;
} units[] = {
    {86400, "uitext_time_days"}, {hour, "uitext_time_hours"}, {60, "uitext_time_minutes"}, {1, "uitext_time_seconds"}};

const Unit* LargestIn(int64_t seconds) {
  const Unit* largest = units;
  while (largest + 1 < std::end(units) && seconds < largest->length) ++largest;
  return largest;
}

LocalizedParameter Count(const Unit& unit, int64_t seconds) { return {unit.key, {seconds / unit.length}}; }

}  // namespace

LocalizedParameter TimeText::Span(int64_t seconds) {
  const Unit* largest = LargestIn(seconds);
  LocalizedParameter first = Count(*largest, seconds);
  const int64_t rest = seconds % largest->length;
  if (largest + 1 == std::end(units) || rest < largest[1].length) return first;
  return {"uitext_time_two_units", {std::move(first), Count(largest[1], rest)}};
}

TextParameter TimeText::Left(int64_t seconds) {
  if (seconds < hour) return StringHelper::FormatTime(seconds, false);
  return Span(seconds);
}
