/*
 * Describes missions as a category with a list of steps, and finds them by index or category. What
 * a step asks for, pays out and resets by stands in the step itself, so the mission's own answers
 * are drawn from its list. Several of them read the first step and therefore need at least one.
 */
#pragma once
#include "game/data/BaseConfig.h"

/// A mission with its steps.
struct MissionConfigItem {
  struct Attribute {
    MissionType mission_type = {};
    // The number that GetAttribute and GetNextMissionIndex search by; it is not the position in
    // the list.
    int32_t repeat_num = 1;
    int32_t repeat_count = 1;  // -1 is without end
    int32_t play_count = 0;
    // Takes the place of play_count as the target when mission_type is stay_connected.
    int32_t play_time = 0;
    std::string support_go_location = "N";
    MissionContentLocationType content_location = {};
    MissionResetCycleType reset_cycle = {};
    std::string reward_item_ref = NONE_STR;
    int32_t reward_item_value = 0;
    OutputDataType output_csv_data = OutputDataType::output;
    COLUMNS(mission_type, repeat_num, repeat_count, play_count, play_time, support_go_location, content_location,
            reset_cycle, reward_item_ref, reward_item_value, output_csv_data)

    bool UNLIMIT() const { return repeat_count == -1; }
    // The column is text, and whatever differs from YES_STR counts as no.
    bool CanMoveLocation() const { return support_go_location == YES_STR; }
    /// The amount that completes the step.
    int32_t require() const { return mission_type == MissionType::stay_connected ? play_time : play_count; }
  };

  std::string index;
  MissionCategoryType category_type = {};
  std::vector<Attribute> attributes;
  COLUMNS(index, category_type, attributes)

  OutputDataType Flag() const { return attributes.at(0).output_csv_data; }
  // Null when no step has that number.
  const Attribute* GetAttribute(int32_t repeatNum) const;
  /// The last step is followed by itself.
  int32_t GetNextMissionIndex(int32_t indexNum) const;
  int32_t MIN_REPEAT_NUM() const;
  int32_t MAX_REPEAT_NUM() const;
  // Gives the count of the first step without comparing it with the others.
  int32_t MIN_REPEAT_COUNT() const { return attributes.at(0).repeat_count; }
};

/// The flag of a mission is that of its first step.
class MissionConfig : public BaseConfig<MissionConfigItem> {
 public:
  using Flag = OutputDataType;

  const Item* GetConfig(const std::string& index, Flag outputDataType = Flag::output) const {
    return byName_(*this, index, outputDataType);
  }
  std::vector<const Item*> GetConfigs(MissionCategoryType type, Flag outputDataType = Flag::output) const;

 private:
  // The second key is the method Flag() and not a column, since the row itself holds no flag.
  Finder<&Item::index, &Item::Flag> byName_;
};
