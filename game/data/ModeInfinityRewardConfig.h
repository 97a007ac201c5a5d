/*
 * Describes the reward bands of the infinite mode, one row for each type of reward. A caller finds
 * the row by type, then the band by rank, then asks the band for its items and amounts. The
 * templates in RewardBands.h reach the bands by the names of their fields, so renaming one here
 * means renaming it there.
 */
#pragma once
#include "engine/base/OrderedMap.h"
#include "game/data/BaseConfig.h"

/// The rewards of the infinite mode by rank.
struct ModeInfinityRewardConfigItem {
  static constexpr int REWARD_COUNT = 2;

  struct RewardAttribute {
    // Both ends belong to the band.
    int32_t rank_receive_reward_min = 0, rank_receive_reward_max = 0;
    ResetType reset_type = {};
    std::array<std::string, REWARD_COUNT> reward_item_refs = Nones<REWARD_COUNT>();
    // Place k is the amount of item k. GetRewards gives 32-bit amounts and holds larger ones at
    // the maximum.
    std::array<int64_t, REWARD_COUNT> reward_item_values{};
    OutputDataType output_csv_data = OutputDataType::output;
    COLUMNS_ROUTINE(COLUMN(rank_receive_reward_min) COLUMN(rank_receive_reward_max) COLUMN(reset_type)
                        IN_TURN(REWARD_COUNT, reward_item_refs, reward_item_values) COLUMN(output_csv_data))

    OrderedMap<std::string, int32_t> GetRewards() const;
  };

  int32_t index_num = 0;
  ModeInfinityRewardType reward_type = {};
  std::vector<RewardAttribute> attributes;
  COLUMNS(index_num, reward_type, attributes)

  const RewardAttribute* GetAttributeByRank(int32_t rank) const;
};

class ModeInfinityRewardConfig : public BaseConfig<ModeInfinityRewardConfigItem> {
 public:
  const Item* GetConfig(ModeInfinityRewardType type) const { return byType_(*this, type); }

 private:
  Finder<&Item::reward_type> byType_;
};
