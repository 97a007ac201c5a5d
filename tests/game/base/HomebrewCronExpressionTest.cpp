/*
 * Checks time windows written as text, first as a pair of expressions and then as the opening
 * times of a mode. IsInRange() answers for one moment, while TimeRemaining() gives the seconds to
 * the next opening or closing. The dates are counted from Monday 2024-05-06, so weekdays can be
 * read off the day numbers.
 */
#include <gtest/gtest.h>

#include "game/base/HomebrewCronExpression.h"
#include "game/data/ContentsOpenTimeConfig.h"

TEST(HomebrewCronExpression, WindowsByWeekAndCalendar) {
  // 2024-05-06 is a Monday.
  auto may = [](int day, int hour, int minute = 0, int second = 0) {
    return DateTime::Of(2024, 5, day, hour, minute, second);
  };
  struct {
    const char *start, *end;
    DateTime now;
    bool inside;
  } cases[] = {
      {"Monday 10:00 none", "Wednesday 18:00 none", may(7, 9), true},
      {"Monday 10:00 none", "Wednesday 18:00 none", may(6, 9, 59), false},
      {"Monday 10:00 none", "wednesday 18:00 none", may(8, 18), true},
      {"Monday 10:00 none", "Wednesday 18:00 none", may(8, 18, 0, 30), false},
      {"Monday 10:00 none", "Wednesday 18:00 none", may(5, 12), false},
      // Over the end of the week.
      {"Friday 20:00 none", "Monday 06:00 none", may(11, 10), true},
      {"Friday 20:00 none", "Monday 06:00 none", may(5, 23), true},
      {"Friday 20:00 none", "Monday 06:00 none", may(7, 12), false},
      {"20:00 Friday", "06:00 Monday", may(10, 19, 59), false},
      {"00:00 5-20-2024", "00:00 5-27-2024", may(26, 23, 59, 59), true},
      {"00:00 5-20-2024", "00:00 5-27-2024", may(27, 0), false},
      {"00:00 5-20", "00:00 5-27", may(20, 0), true},
      {"00:00 5-20-2023", "00:00 5-27-2023", may(21, 0), false},
      {"none", "00:00 5-27-2023", may(21, 0), true},
      {"*:* *-*", "Monday 06:00 none", may(21, 0), true},
  };
  // A weekday window includes its last moment: Wednesday 18:00:00 is inside and 18:00:30 isn't. A
  // window between dates leaves its end out, so 5-27 00:00 is outside. Where the start is "none"
  // or stars, the moment counts as inside even though the end lies in 2023.
  for (const auto& c : cases)
    EXPECT_EQ(HomebrewCronExpression::IsInRange(c.now, HomebrewCronExpression(c.start), HomebrewCronExpression(c.end)),
              c.inside)
        << c.start << " to " << c.end << ", " << c.now.unixSeconds;
  for (const char* text : {"Monday 10 none", "10:00 someday"})
    EXPECT_THROW(HomebrewCronExpression{text}, std::exception) << text;
}

TEST(HomebrewCronExpression, AModeIsOpenOnItsDaysAndHours) {
  ContentsOpenTimeConfigItem time{.start_time_str = "10:00", .end_time_str = "22:00"};
  DateTime day = DateTime::Of(2024, 5, 6);
  EXPECT_TRUE(time.IsOpening(day.AddSeconds(10 * 3600)));
  EXPECT_FALSE(time.IsOpening(day.AddSeconds(22 * 3600)));
  // At midnight the mode is closed, yet its event is on: the hours don't matter here.
  EXPECT_TRUE(time.IsEventHappening(day));
  constexpr int hour = 3600;
  // Counts to the next change: at 9:00 one hour to the opening, at 21:30 half an hour to the
  // closing, at 23:00 eleven hours to 10:00 tomorrow.
  for (auto [now, left] : {std::pair(9 * hour, hour), {21 * hour + hour / 2, hour / 2}, {23 * hour, 11 * hour}})
    EXPECT_EQ(time.TimeRemaining(day.AddSeconds(now)), left) << now;
}

TEST(HomebrewCronExpression, SaysWhenAModeOpensOrCloses) {
  constexpr int hour = 3600, day = 24 * hour;
  const DateTime monday = DateTime::Of(2024, 5, 6);
  const ContentsOpenTimeConfigItem weekend{
      .start_day_str = "Friday", .end_day_str = "24:00 Monday", .end_time_str = "24:00"};
  const ContentsOpenTimeConfigItem evenings{
      .start_day_str = "Friday", .end_day_str = "Sunday", .start_time_str = "18:00", .end_time_str = "22:00"};
  const ContentsOpenTimeConfigItem holidays{
      .start_day_str = "00:00 12-24-2024", .end_day_str = "00:00 12-27-2024", .end_time_str = "24:00"};
  struct {
    const ContentsOpenTimeConfigItem& time;
    int now;  // seconds since Monday's midnight
    std::optional<int64_t> left;
  } cases[] = {{weekend, day - 1, 1},
               {weekend, day, 3 * day},
               {weekend, 4 * day + hour, 4 * day - hour},
               {evenings, 6 * day + 23 * hour, 4 * day + 19 * hour},
               {holidays, 0, 232 * day},
               {holidays, 240 * day, std::nullopt}};
  // Sunday 23:00 is past the last evening, so the wait runs to Friday 18:00, which is 4 days and
  // 19 hours. The holidays name their year and don't come back, so nothing is left after them.
  for (const auto& c : cases) EXPECT_EQ(c.time.TimeRemaining(monday.AddSeconds(c.now)), c.left) << c.now;
}
