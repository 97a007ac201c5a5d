/*
 * Computes when the next period starts and converts moments and spans to text and back. The
 * calendar work is left to DateTime: moments are taken apart with Parts and put together with Of,
 * which has to carry values beyond their range. Nothing is kept between calls.
 */
#include "game/base/StaticUtilsTime.h"

#include <cstdio>

#include "engine/base/Log.h"
#include "game/base/StaticUtilsConvert.h"

DateTime StaticUtils::UnixEpochToDateTime(int64_t unixEpoch) {
  if (unixEpoch < DateTime::firstSecond || unixEpoch > DateTime::lastSecond)
    throw Error("{} seconds since 1970 are outside the years 1 to 9999", unixEpoch);
  return DateTime::Unix(unixEpoch);
}

DateTime StaticUtils::NextWeek(DateTime moment) {
  int weekday = moment.Parts().weekday;
  // Weekday 0 is Sunday, one day before Monday; a Monday, 1, gets 7 days and a Saturday, 6, gets
  // 2.
  return moment.Date().AddDays(weekday == 0 ? 1 : 8 - weekday);
}

DateTime StaticUtils::NextMonth(DateTime moment) {
  DateParts parts = moment.Parts();
  // In December this passes month 13, which Of must turn into January of the next year.
  return DateTime::Of(parts.year, parts.month + 1, 1);
}

DateTime StaticUtils::NextYear(DateTime moment) { return DateTime::Of(moment.Parts().year + 1, 1, 1); }

DateTime StaticUtils::NextTime(DateTime moment, std::string_view hourInDay) {
  size_t colon = hourInDay.find(':');
  if (colon == std::string_view::npos) throw Error("\"{}\" is no time of day", hourInDay);
  int minutes = StringToInt(hourInDay.substr(0, colon)) * 60 + StringToInt(hourInDay.substr(colon + 1));
  DateTime today = moment.Date().AddSeconds(60 * minutes);
  return today > moment ? today : today.AddDays(1);
}

std::string StaticUtils::TimespanToString(int64_t seconds) {
  int64_t days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
  seconds %= 60;
  // Once a unit shows, the smaller ones show even at zero: 7200 is "2h 0m 0s".
  if (days >= 1) return fmt::format("{}d {}h {}m {}s", days, hours, minutes, seconds);
  if (hours >= 1) return fmt::format("{}h {}m {}s", hours, minutes, seconds);
  if (minutes >= 1) return fmt::format("{}m {}s", minutes, seconds);
  return fmt::format("{}s", seconds);
}

std::string StaticUtils::DateTimeToString(DateTime moment) {
  DateParts at = moment.Parts();
  return fmt::format("{:02}/{:02}/{:04} {:02}:{:02}:{:02}", at.month, at.day, at.year, at.hour, at.minute, at.second);
}

DateTime StaticUtils::StringToDateTime(std::string_view text) {
  DateParts at;
  int dateEnd = 0, end = 0;
  std::string copy(text);
  std::sscanf(copy.c_str(), "%2d/%2d/%4d %n%2d:%2d:%2d %n", &at.month, &at.day, &at.year, &dateEnd, &at.hour,
              &at.minute, &at.second, &end);
  // %n stores how far reading got, and `end` stays 0 unless the full time was read. So "06/02/2024
  // 15:04" gets to 11 of 16 characters and is refused.
  bool whole = dateEnd > 0 && std::max(dateEnd, end) == static_cast<int>(text.size());
  if (whole && at.year >= 1) {
    DateTime moment = DateTime::Of(at.year, at.month, at.day, at.hour, at.minute, at.second);
    // The text names no weekday, so it is taken from the moment; the comparison then tests just
    // the values that were read.
    at.weekday = moment.Parts().weekday;
    if (moment.Parts() == at) return moment;  // no 30th of February
  }
  throw Error("\"{}\" is no date and time", text);
}
