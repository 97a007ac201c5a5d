#pragma once
#include "engine/base/OrderedMap.h"
#include "game/data/BaseConfig.h"

/// The rewards of the endless mode by rank or score.
struct ModeEndlessRewardConfigItem {
  static constexpr int REWARD_COUNT = 2;

  struct RewardAttribute {
    int32_t rank_receive_reward_min = 0, rank_receive_reward_max = 0;
    std::array<std::string, REWARD_COUNT> reward_item_refs = Nones<REWARD_COUNT>();
    std::array<int64_t, REWARD_COUNT> reward_item_values{};
    OutputDataType output_csv_data = OutputDataType::output;
    COLUMNS_ROUTINE(COLUMN(rank_receive_reward_min) COLUMN(rank_receive_reward_max)
                        IN_TURN(REWARD_COUNT, reward_item_refs, reward_item_values) COLUMN(output_csv_data))

    OrderedMap<std::string, int32_t> GetRewards() const;
  };

  int32_t index_num = 0;
  ModeEndlessRewardType reward_type = {};
  ResetType reset_type = {};
  std::vector<RewardAttribute> attributes;
  COLUMNS(index_num, reward_type, reset_type, attributes)

  const RewardAttribute* GetAttributeByRank(int32_t rank) const;
  const RewardAttribute* GetAttribute(int32_t rewardIndex) const;
  /// How many bands lie wholly below.
  int32_t TotalPassCount(int64_t value) const;
  /// Outside of all bands the first one for 0 and the last one for anything else.
  const RewardAttribute& GetAttributeInRange(int64_t value) const;
  /// Where the band before it ends; 0 for the first.
  int32_t GetReceiveRewardMaxPrevious(const RewardAttribute& currentAtt) const;
};

class ModeEndlessRewardConfig : public BaseConfig<ModeEndlessRewardConfigItem> {
 public:
  const Item* GetConfig(ModeEndlessRewardType rewardType, OutputDataType = OutputDataType::output) const {
    return byType_(*this, rewardType);
  }

 private:
  Finder<&Item::reward_type> byType_;
};
