#include "game/app/TimeText.h"

#include "game/base/StringHelper.h"

LocalizedParameter TimeText::Span(int64_t seconds) {
  constexpr struct {
    int64_t length;
    const char* key;
  } units[] = {{86400, "uitext_time_days"},
               {3600, "uitext_time_hours"},
               {60, "uitext_time_minutes"},
               {1, "uitext_time_seconds"}};
  size_t largest = 0;
  while (largest + 1 < std::size(units) && seconds < units[largest].length) ++largest;
  LocalizedParameter first{units[largest].key, {seconds / units[largest].length}};
  if (largest + 1 == std::size(units)) return first;
  int64_t rest = seconds % units[largest].length / units[largest + 1].length;
  if (rest == 0) return first;
  return {"uitext_time_two_units", {std::move(first), LocalizedParameter{units[largest + 1].key, {rest}}}};
}

TextParameter TimeText::Left(int64_t seconds) {
  if (seconds < 3600) return StringHelper::FormatTime(seconds, false);
  return Span(seconds);
}
