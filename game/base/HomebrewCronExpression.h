#pragma once
#include <optional>
#include <string>

#include "engine/base/DateTime.h"

/// One end of a time window, by the calendar or by the week: "Monday 10:00 none", "00:00 12-25-2024", "18:30 Friday",
/// "none". What isn't said means any. Throws when the text is none of that.
class HomebrewCronExpression {
 public:
  HomebrewCronExpression() = default;
  explicit HomebrewCronExpression(const std::string& text);

  std::optional<int> minute, hour;
  std::optional<int> dayInWeek;  // 0 is Sunday
  std::optional<int> dayInMonth, month, year;

  bool IsAllStar() const;
  /// The moment by the calendar, with the seconds of `refDate`, and its year if none is said. Nothing for one with a
  /// weekday, unless that is to be ignored.
  std::optional<DateTime> GetDate(DateTime refDate, bool ignoreDayInWeek) const;
  /// Whether this point of the week has been reached, counting weeks from Sunday.
  bool IsLessThanOrEqualDayInWeek(DateTime dateTime) const;
  /// Whether this point of the week is still to come, or now.
  bool IsGreaterThanOrEqualDayInWeek(DateTime dateTime) const;

  /// By the calendar the end is outside; by the week it is inside.
  static bool IsInRange(DateTime dateTime, const HomebrewCronExpression& start, const HomebrewCronExpression& end);
  static bool IsInRangeYear(DateTime dateTime, const HomebrewCronExpression& start, const HomebrewCronExpression& end,
                            bool ignoreDayInWeek);
  static int DayOfWeek(const HomebrewCronExpression& hb);
  /// The next day that is this weekday, today included, at the same time of day. False when there is no weekday.
  static bool TryGetNextDayByDayOfWeek(const HomebrewCronExpression& hb, DateTime dateTime, DateTime& nextDate);

 private:
  void ReadTime(const std::string& text);
  void ReadDate(const std::string& text);
};

/// A time of day: "9:05".
struct HomebrewCronExpressionTime {
  int hour = 0, minute = 0;

  /// Throws when it isn't hour and minute.
  static HomebrewCronExpressionTime Parse(const std::string& text);
  /// On the date of `dateTime`.
  DateTime ToDateTime(DateTime dateTime) const;
  /// Always two digits.
  std::string ToString() const;
  friend auto operator<=>(const HomebrewCronExpressionTime&, const HomebrewCronExpressionTime&) = default;
};
