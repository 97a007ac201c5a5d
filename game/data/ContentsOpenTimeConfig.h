#pragma once
#include "game/data/BaseConfig.h"

/// When a mode is open.
struct ContentsOpenTimeConfigItem {
  std::string index;
  std::string stage_part_ref = NONE_STR;
  TimeType time_type = {};
  std::string start_day_str = NONE_STR, end_day_str = NONE_STR;
  std::string start_time_str = "0:0", end_time_str = "23:59";
  HideType end_period_hide_type = HideType::none;
  OutputDataType output_csv_data = OutputDataType::output;
  COLUMNS(index, stage_part_ref, time_type, start_day_str, end_day_str, start_time_str, end_time_str,
          end_period_hide_type, output_csv_data)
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
