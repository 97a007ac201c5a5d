#pragma once
#include <compare>
#include <cstdint>

/// Of a date: `weekday` 0 is Sunday.
struct DateParts {
  int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
  int weekday = 1;
  friend bool operator==(const DateParts&, const DateParts&) = default;
};

/// A moment in whole seconds, from year 1 to 9999. Unset is the first moment of year 1.
struct DateTime {
  static constexpr int64_t secondsToday = 86400;
  static constexpr int64_t firstSecond = -62135596800, lastSecond = 253402300799;

  int64_t unixSeconds = firstSecond;

  static constexpr DateTime Unix(int64_t seconds) { return {seconds}; }
  /// Months and days beyond the calendar roll over: month 13 is January of the next year.
  static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  constexpr bool IsSet() const { return unixSeconds != firstSecond; }
  DateParts Parts() const;
  /// Midnight of that day.
  DateTime Date() const;
  constexpr DateTime AddSeconds(int64_t seconds) const { return {unixSeconds + seconds}; }
  constexpr DateTime AddDays(int64_t days) const { return AddSeconds(days * secondsToday); }

  /// From the clock on the wall here to UTC and back, by the rules of the machine's time zone.
  DateTime LocalToUtc() const;
  DateTime UtcToLocal() const;

  friend constexpr auto operator<=>(const DateTime&, const DateTime&) = default;
  /// The seconds between.
  friend constexpr int64_t operator-(DateTime a, DateTime b) { return a.unixSeconds - b.unixSeconds; }
};
