#pragma once
#include <string>
#include <string_view>

#include "engine/base/DateTime.h"

/// Moments and spans. None of these reads a clock.
namespace StaticUtils {

inline int64_t DateTimeToUnixEpoch(DateTime moment) { return moment.unixSeconds; }
/// Throws when the moment lies outside the years 1 to 9999.
DateTime UnixEpochToDateTime(int64_t unixEpoch);

// The next instants at which something starts anew.
inline DateTime NextMinute(DateTime moment) { return moment.AddSeconds(60); }
inline DateTime BeginToday(DateTime moment) { return moment.Date(); }
inline DateTime NextDay(DateTime moment) { return moment.Date().AddDays(1); }
/// The midnight that begins the next Monday, also on a Monday.
DateTime NextWeek(DateTime moment);
DateTime NextMonth(DateTime moment);
DateTime NextYear(DateTime moment);
/// The next instant after `moment` at a time of day like "9:30".
DateTime NextTime(DateTime moment, std::string_view hourInDay);

/// For countdowns: "1d 1h 1m 1s", "1m 1s", "59s".
std::string TimespanToString(int64_t seconds);

/// "06/02/2024 15:04:05". Reading also takes a date alone; anything else throws.
std::string DateTimeToString(DateTime moment);
DateTime StringToDateTime(std::string_view text);

}  // namespace StaticUtils
