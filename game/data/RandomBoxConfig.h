#pragma once
#include <utility>

#include "game/data/BaseConfig.h"

/// A box of rewards.
struct RandomBoxConfigItem {
  static constexpr int TOTAL_BOX_TIME = 2, REWARD_COUNT = 10;

  /// The wait before an opening is free, and what it costs not to wait.
  struct BoxTime {
    int32_t select_box_waiting_time = 0;  // minutes
    std::string select_box_direct_open_item_ref = NONE_STR;
    int32_t select_box_direct_open_item_count = 0;
    COLUMNS(select_box_waiting_time, select_box_direct_open_item_ref, select_box_direct_open_item_count)

    int32_t TotalMinute() const { return select_box_waiting_time; }
  };
  /// Place k of every field belongs to slot k.
  struct RewardItem {
    std::array<std::string, REWARD_COUNT> item_indexs = Nones<REWARD_COUNT>();
    std::array<float, REWARD_COUNT> item_rates{};
    std::array<int64_t, REWARD_COUNT> item_counts{};
    COLUMNS_IN_TURN(REWARD_COUNT, item_indexs, item_rates, item_counts)
  };

  std::string index;
  RandomBoxType box_type = {};
  RandomBoxPaidType paid_type = {};
  RandomBoxConditionType condition_type = {};
  int32_t condition_value = 0;
  std::string open_at_send = "N";
  std::array<BoxTime, TOTAL_BOX_TIME> boxTime;
  RewardItem rewardItem;
  OutputDataType output_csv_data = OutputDataType::output;
  COLUMNS(index, box_type, paid_type, condition_type, condition_value, open_at_send, boxTime, rewardItem,
          output_csv_data)

  const BoxTime& GetBoxTime(int32_t at) const { return boxTime.at(static_cast<size_t>(at)); }
};

class RandomBoxConfig : public BaseConfig<RandomBoxConfigItem> {
 public:
  struct RewardRandomBox {
    std::string item;
    int64_t value;
    float rate;
    int32_t index;
  };

  const Item* GetConfig(const std::string& index) const { return byName_(*this, index); }
  /// Both throw when there is no such box.
  std::vector<std::pair<std::string, int64_t>> GetRewards(const std::string& index) const;
  std::vector<RewardRandomBox> GetRewardsWithIndex(const std::string& index) const;

 private:
  Finder<&Item::index> byName_;
};
