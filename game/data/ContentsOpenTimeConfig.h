#pragma once
#include "game/base/HomebrewCronExpression.h"
#include "game/data/BaseConfig.h"

/// When a mode is open.
struct ContentsOpenTimeConfigItem {
  std::string index;
  std::string stage_part_ref = NONE_STR;
  TimeType time_type = {};
  std::string start_day_str = NONE_STR, end_day_str = NONE_STR;
  std::string start_time_str = "0:0", end_time_str = "23:59";  // 24:00 is the end of a day
  HideType end_period_hide_type = HideType::none;
  OutputDataType output_csv_data = OutputDataType::output;

  /// Throws when a text names no day or time.
  void ReadOrWrite(IFileStream& stream);

  HomebrewCronExpression startDay() const { return HomebrewCronExpression(start_day_str); }
  HomebrewCronExpression endDay() const { return HomebrewCronExpression(end_day_str); }
  HomebrewCronExpressionTime startTime() const { return HomebrewCronExpressionTime::Parse(start_time_str); }
  HomebrewCronExpressionTime endTime() const { return HomebrewCronExpressionTime::Parse(end_time_str); }

  /// Whether it is one of its days. `now` is the game clock's.
  bool IsEventHappening(DateTime now) const;
  /// Whether it can be entered.
  bool IsOpening(DateTime now) const;
  /// The seconds until it closes or, while it is closed, until it opens. Nothing if it stays so for a year.
  std::optional<int64_t> TimeRemaining(DateTime now) const;
};

class ContentsOpenTimeConfig : public BaseConfig<ContentsOpenTimeConfigItem> {
 public:
  using Flag = OutputDataType;

  std::vector<const Item*> GetConfigs(Flag dataType = Flag::output) const;
  const Item* GetConfig(const std::string& stage_part_ref, Flag dataType = Flag::output) const {
    return byPart_(*this, stage_part_ref, dataType);
  }
  const Item* GetConfigIgnoreDataType(const std::string& stage_part_ref) const {
    return byPartAlone_(*this, stage_part_ref);
  }

 private:
  Finder<&Item::stage_part_ref, &Item::output_csv_data> byPart_;
  Finder<&Item::stage_part_ref> byPartAlone_;
};
