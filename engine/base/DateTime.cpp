/*
 * Turns seconds since 1970 into calendar parts and back with std::chrono, and shifts between UTC
 * and local time with the C library. A local time is a DateTime as well, so the caller has to know
 * which of the two it holds.
 */
#include "engine/base/DateTime.h"

#include <algorithm>
#include <chrono>
#include <ctime>

using std::chrono::days, std::chrono::sys_days, std::chrono::sys_seconds, std::chrono::year_month;

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
  // Only the month goes through the calendar, the day is added as a count: month 14, day 31 of
  // 2023 is 1 February 2024 plus 30 days, 2 March.
  year_month first = std::chrono::year{year} / std::chrono::January + std::chrono::months{month - 1};
  int64_t days = sys_days{first / 1}.time_since_epoch().count() + day - 1;
  return {((days * 24 + hour) * 60 + minute) * 60 + second};
}

DateParts DateTime::Parts() const {
  sys_seconds moment{std::chrono::seconds{unixSeconds}};
  // Rounds down before 1970, too: -1 is 23:59:59 on 31 December 1969.
  sys_days date = std::chrono::floor<days>(moment);
  std::chrono::year_month_day calendar{date};
  std::chrono::hh_mm_ss clock{moment - date};
  return {.year = static_cast<int>(calendar.year()),
          .month = static_cast<int>(static_cast<unsigned>(calendar.month())),
          .day = static_cast<int>(static_cast<unsigned>(calendar.day())),
          .hour = static_cast<int>(clock.hours().count()),
          .minute = static_cast<int>(clock.minutes().count()),
          .second = static_cast<int>(clock.seconds().count()),
          .weekday = static_cast<int>(std::chrono::weekday{date}.c_encoding())};
}

DateTime DateTime::Date() const {
  return {std::chrono::floor<days>(sys_seconds{std::chrono::seconds{unixSeconds}}).time_since_epoch().count() *
          secondsToday};
}

DateTime DateTime::LocalToUtc() const {
  DateParts parts = Parts();
  std::tm clock{};
  clock.tm_year = parts.year - 1900;
  clock.tm_mon = parts.month - 1;
  clock.tm_mday = parts.day;
  clock.tm_hour = parts.hour;
  clock.tm_min = parts.minute;
  clock.tm_sec = parts.second;
  // Leaves it to mktime whether summer time applies.
  clock.tm_isdst = -1;
  return {std::mktime(&clock)};
}

DateTime DateTime::UtcToLocal() const {
  auto moment = static_cast<std::time_t>(unixSeconds);
  std::tm clock{};
  localtime_r(&moment, &clock);
  // Seconds east of UTC, summer time included: 3600 where clocks are one hour ahead.
  return {unixSeconds + clock.tm_gmtoff};
}
