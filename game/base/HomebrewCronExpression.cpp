/*
 * Reads the ends of time windows from text and tells whether a moment lies between two of them.
 * The constructor splits the text into weekday, time and date, and leaves unset what isn't said.
 * Calendar ends become moments through GetDate, while ends with a weekday are compared by their
 * place in a week that begins on Sunday. The range checks choose between these ways, and an end
 * with nothing set leaves the window open to any moment.
 */
#include "game/base/HomebrewCronExpression.h"

#include <strings.h>

#include "engine/base/Log.h"
#include "game/base/StaticUtilsConvert.h"

using StaticUtils::Split;

namespace {

std::optional<int> Number(const std::string& text) {
  // At most nine digits, so the number always fits an int. Anything else, such as a star, counts
  // as not said.
  if (text.empty() || text.size() > 9 || text.find_first_not_of("0123456789") != std::string::npos) return std::nullopt;
  return StaticUtils::StringToInt(text);
}

std::optional<int> Weekday(const std::string& text) {
  static const char* const names[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
  for (int day = 0; day < 7; ++day)
    if (strcasecmp(names[day], text.c_str()) == 0) return day;
  auto number = Number(text);
  return number && *number < 7 ? number : std::nullopt;
}

}  // namespace

HomebrewCronExpression::HomebrewCronExpression(const std::string& text) {
  auto parts = Split(text, ' ');
  // The date is the last of up to three parts and the time stands before it. "18:30 Friday" has
  // its date at 1, "Monday 10:00 none" at 2, and a single part is a date alone.
  size_t date = std::min<size_t>(parts.size(), 3) - 1;
  if (date == 2) dayInWeek = Weekday(parts[0]);
  if (date > 0) ReadTime(parts[date - 1]);
  ReadDate(parts[date]);
}

void HomebrewCronExpression::ReadTime(const std::string& text) {
  auto pieces = Split(text, ':');
  if (pieces.size() < 2) throw Error("\"{}\" is no time of day", text);
  hour = Number(pieces[0]);
  minute = Number(pieces[1]);
}

void HomebrewCronExpression::ReadDate(const std::string& text) {
  if (text == "none") return;
  // Weekdays are tried first, so a lone "5" is Friday. One found here replaces a weekday from the
  // first part.
  if (auto day = Weekday(text)) {
    dayInWeek = day;
    return;
  }
  auto pieces = Split(text, '-');
  if (pieces.size() < 2) throw Error("\"{}\" is no date and no day of the week", text);
  // Month before day: "12-25-2024" is the 25th of December.
  month = Number(pieces[0]);
  dayInMonth = Number(pieces[1]);
  if (pieces.size() > 2) year = Number(pieces[2]);
}

bool HomebrewCronExpression::IsAllStar() const {
  return !minute && !hour && !dayInWeek && !dayInMonth && !month && !year;
}

std::optional<DateTime> HomebrewCronExpression::GetDate(DateTime refDate, bool ignoreDayInWeek) const {
  if (dayInWeek && !ignoreDayInWeek) return std::nullopt;
  if (!month || !dayInMonth || !hour || !minute)
    throw Error("a date of the calendar needs month, day, hour and minute");
  DateParts now = refDate.Parts();
  // With the seconds of the reference taken over, comparing the result with that same moment goes
  // by whole minutes.
  return DateTime::Of(year.value_or(now.year), *month, *dayInMonth, *hour, *minute, now.second);
}

bool HomebrewCronExpression::IsLessThanOrEqualDayInWeek(DateTime dateTime) const {
  int today = dateTime.Parts().weekday;
  if (DayOfWeek(*this) != today) return DayOfWeek(*this) < today;
  // On the day itself the time decides. Without one, the point is reached at midnight.
  return HomebrewCronExpressionTime{hour.value_or(0), minute.value_or(0)}.ToDateTime(dateTime) <= dateTime;
}

bool HomebrewCronExpression::IsGreaterThanOrEqualDayInWeek(DateTime dateTime) const {
  int today = dateTime.Parts().weekday;
  if (DayOfWeek(*this) != today) return today < DayOfWeek(*this);
  return HomebrewCronExpressionTime{hour.value_or(23), minute.value_or(59)}.ToDateTime(dateTime) >= dateTime;
}

bool HomebrewCronExpression::IsInRange(DateTime dateTime, const HomebrewCronExpression& start,
                                       const HomebrewCronExpression& end) {
  if (start.IsAllStar() || end.IsAllStar()) return true;
  // Either end may lack a moment because it has a weekday. Both then go by the week, and DayOfWeek
  // throws if the other has none.
  auto from = start.GetDate(dateTime, false), to = end.GetDate(dateTime, false);
  if (from && to) return *from <= dateTime && dateTime < *to;
  bool begun = start.IsLessThanOrEqualDayInWeek(dateTime), lasts = end.IsGreaterThanOrEqualDayInWeek(dateTime);
  // A window from Friday to Monday runs over the end of the week, so one condition is enough:
  // Saturday is after Friday. Wednesday is neither after Friday nor before Monday, and is outside.
  return DayOfWeek(start) > DayOfWeek(end) ? begun || lasts : begun && lasts;
}

bool HomebrewCronExpression::IsInRangeYear(DateTime dateTime, const HomebrewCronExpression& start,
                                           const HomebrewCronExpression& end, bool ignoreDayInWeek) {
  if (start.IsAllStar() || end.IsAllStar()) return true;
  auto from = start.GetDate(dateTime, ignoreDayInWeek), to = end.GetDate(dateTime, ignoreDayInWeek);
  // An end that still goes by its weekday has no moment here, and the answer is false rather than
  // a weekly comparison.
  return from && to && *from <= dateTime && dateTime < *to;
}

int HomebrewCronExpression::DayOfWeek(const HomebrewCronExpression& hb) {
  if (!hb.dayInWeek) throw Error("a weekly window needs a day of the week at both ends");
  return *hb.dayInWeek;
}

bool HomebrewCronExpression::TryGetNextDayByDayOfWeek(const HomebrewCronExpression& hb, DateTime dateTime,
                                                      DateTime& nextDate) {
  nextDate = dateTime;
  if (!hb.dayInWeek) return false;
  // Adding 7 keeps the remainder from being negative: from Friday to Monday it is (1 - 5 + 7) % 7
  // = 3 days, and from a day to itself 0.
  nextDate = dateTime.AddDays((*hb.dayInWeek - dateTime.Parts().weekday + 7) % 7);
  return true;
}

HomebrewCronExpressionTime HomebrewCronExpressionTime::Parse(const std::string& text) {
  auto pieces = Split(text, ':');
  if (pieces.size() < 2) throw Error("\"{}\" is no time of day", text);
  return {StaticUtils::StringToInt(pieces[0]), StaticUtils::StringToInt(pieces[1])};
}

DateTime HomebrewCronExpressionTime::ToDateTime(DateTime dateTime) const {
  // Widened before multiplying, so that large hours don't overflow an int.
  return dateTime.Date().AddSeconds(int64_t{hour} * 3600 + int64_t{minute} * 60);
}

std::string HomebrewCronExpressionTime::ToString() const { return fmt::format("{:02}:{:02}", hour, minute); }
