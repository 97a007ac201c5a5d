/*
 * Decides from a row's days and daily hours whether a mode is open and when that next changes. The
 * texts are parsed again on each question, after loading has proved them readable. TimeRemaining
 * builds on IsOpening, which builds on IsEventHappening.
 */
#include "game/data/ContentsOpenTimeConfig.h"

#include <set>

// Parses all four texts and drops the results, so a bad one fails here instead of during play.
void ContentsOpenTimeConfigItem::ReadOrWrite(IFileStream& stream) {
  FOR_EACH(COLUMN, index, stage_part_ref, time_type, start_day_str, end_day_str, start_time_str, end_time_str,
           end_period_hide_type, output_csv_data)
  startDay(), endDay(), startTime(), endTime();
}

bool ContentsOpenTimeConfigItem::IsEventHappening(DateTime now) const {
  return HomebrewCronExpression::IsInRange(now, startDay(), endDay());
}
bool ContentsOpenTimeConfigItem::IsOpening(DateTime now) const {
  // The start time is inside and the end time outside.
  return IsEventHappening(now) && startTime().ToDateTime(now) <= now && now < endTime().ToDateTime(now);
}
std::optional<int64_t> ContentsOpenTimeConfigItem::TimeRemaining(DateTime now) const {
  const bool isOpen = IsOpening(now);
  // Only at these times of a day can that change.
  const HomebrewCronExpression first = startDay(), last = endDay();
  // The set drops equal times and keeps the rest in order, so the first change found is the
  // nearest.
  const std::set<HomebrewCronExpressionTime> times{startTime(),
                                                   endTime(),
                                                   {first.hour.value_or(0), first.minute.value_or(0)},
                                                   {last.hour.value_or(24), last.minute.value_or(0)}};
  // Starts with today, whose past times are skipped by change > now.
  for (int day = 0; day <= 366; ++day)
    for (const HomebrewCronExpressionTime& time : times) {
      const DateTime change = time.ToDateTime(now.AddDays(day));
      // A second later, since the last second of a weekly window is inside.
      if (change > now && IsOpening(change.AddSeconds(1)) != isOpen) return change - now;
    }
  return std::nullopt;
}

std::vector<const ContentsOpenTimeConfigItem*> ContentsOpenTimeConfig::GetConfigs(Flag dataType) const {
  return Where([&](const Item& item) { return item.output_csv_data == dataType; });
}
