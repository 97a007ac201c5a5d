#include "game/data/ContentsOpenTimeConfig.h"

void ContentsOpenTimeConfigItem::ReadOrWrite(IFileStream& stream) {
  FOR_EACH(COLUMN, index, stage_part_ref, time_type, start_day_str, end_day_str, start_time_str, end_time_str,
           end_period_hide_type, output_csv_data)
  startDay(), endDay(), startTime(), endTime();
}

bool ContentsOpenTimeConfigItem::IsEventHappening(DateTime now) const {
  return HomebrewCronExpression::IsInRange(now, startDay(), endDay());
}
bool ContentsOpenTimeConfigItem::IsOpening(DateTime now) const {
  return IsEventHappening(now) && startTime().ToDateTime(now) <= now && now < endTime().ToDateTime(now);
}
int64_t ContentsOpenTimeConfigItem::TimeRemaining(DateTime now) const {
  if (IsOpening(now)) return endTime().ToDateTime(now) - now;
  const DateTime start = startTime().ToDateTime(now);
  return (start > now ? start : start.AddDays(1)) - now;
}

std::vector<const ContentsOpenTimeConfigItem*> ContentsOpenTimeConfig::GetConfigs(Flag dataType) const {
  return Where([&](const Item& item) { return item.output_csv_data == dataType; });
}
