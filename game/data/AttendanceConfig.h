/*
 * Holds calendars as rows, each with its own list of days, and finds them by index. GetConfig
 * gives a row or null; the row then answers which day passes a test and which is the last.
 */
#pragma once
#include "game/data/BaseConfig.h"

/// A calendar of daily gifts.
struct AttendanceConfigItem {
  struct Attribute {
    int32_t day = 1;
    AttendanceCategoryType category = {};
    AttendanceResetCycleType reset_cycle = {};
    std::string reward_item = NONE_STR;
    int32_t reward_count = 0;
    OutputDataType output_csv_data = OutputDataType::output;
    COLUMNS(day, category, reset_cycle, reward_item, reward_count, output_csv_data)
  };

  int32_t index_num = 0;
  AttendanceIndex index = {};
  std::vector<Attribute> attributes;
  COLUMNS(index_num, index, attributes)

  /// The first day that passes the test, or null.
  template <class F>
  const Attribute* GetAttribute(F resultFunc) const {
    // The pointer reaches into `attributes`, so it holds only as long as that list stays
    // unchanged.
    auto found = std::find_if(attributes.begin(), attributes.end(), resultFunc);
    return found == attributes.end() ? nullptr : &*found;
  }
  int32_t LastDay() const;
  // The last day is worked out again at each call.
  bool IsLastDay(int32_t currentDay) const { return currentDay == LastDay(); }
};

class AttendanceConfig : public BaseConfig<AttendanceConfigItem> {
 public:
  const Item* GetConfig(AttendanceIndex index) const { return byIndex_(*this, index); }

 private:
  Finder<&Item::index> byIndex_;
};
