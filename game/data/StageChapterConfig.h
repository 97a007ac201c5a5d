/*
 * Holds the chapters table: each row is a chapter with a list of stages, and each stage carries
 * its rewards, stars and star bonus. Nested structs have COLUMNS of their own and appear as one
 * name in the struct around them. Chapters are found by name or number through Finders, stages by
 * reference through a map that is built on demand and points into the rows.
 */
#pragma once
#include <unordered_map>
#include <utility>

#include "game/data/BaseConfig.h"

/// A chapter with its stages.
struct StageChapterConfigItem {
  // These fix the array sizes below, and the second also feeds TotalStar.
  static constexpr int REWARD_TOTAL = 8, STAGE_ACHIEVEMENT_TOTAL = 3;

  struct RewardAttribute {
    RewardConditionType reward_condition_type = {};
    int32_t reward_condition_value = 0;
    // NONE_STR marks an unused slot, which GetValidRewards skips.
    std::string reward_item_ref = NONE_STR;
    int32_t reward_item_value = 0;
    int32_t reward_rate = 0;
    RewardSweepType reward_sweep_type = {};
    int32_t reward_sweep_value = 0;
    COLUMNS(reward_condition_type, reward_condition_value, reward_item_ref, reward_item_value, reward_rate,
            reward_sweep_type, reward_sweep_value)
  };
  /// A star.
  struct StageAchieveAttribute {
    StageAchieveConditionType stage_achieve_condition = {};
    int32_t stage_achieve_condition_value = 0;
    std::string stage_achieve_reward_item_ref = NONE_STR;
    int32_t stage_achieve_reward_count = 0;
    COLUMNS(stage_achieve_condition, stage_achieve_condition_value, stage_achieve_reward_item_ref,
            stage_achieve_reward_count)
  };
  struct StageAchieveBonusAttribute {
    int32_t achieve_additional_reward_star_count = 0;
    AchieveAdditionalRewardPaymentType achieve_additional_reward_payment_type = {};
    std::string achieve_additional_reward_item_ref = NONE_STR;
    int32_t achieve_additional_reward_item_count = 0;
    // Only YES_STR shows the icon; any other text counts as no.
    std::string achieve_additional_reward_item_icon = "N";
    COLUMNS(achieve_additional_reward_star_count, achieve_additional_reward_payment_type,
            achieve_additional_reward_item_ref, achieve_additional_reward_item_count,
            achieve_additional_reward_item_icon)

    bool CanShowIcon() const { return achieve_additional_reward_item_icon == YES_STR; }
  };
  /// A stage.
  struct Attribute {
    // Points into the stage's own rewards, so it holds only as long as the stage does. The index
    // is the slot from 0 to 7, not the place in the filtered list.
    struct RewardValid {
      const RewardAttribute* rewardAtt;
      int32_t index;
    };

    std::string stage_ref = NONE_STR;
    // Always eight slots, however few are used; the unused ones keep NONE_STR.
    std::array<RewardAttribute, REWARD_TOTAL> rewards;
    std::array<StageAchieveAttribute, STAGE_ACHIEVEMENT_TOTAL> stageAchieves;
    StageAchieveBonusAttribute stageAchievesBonus;
    // CanSweep reads this text alone and takes no account of sweep_star_count.
    std::string sweep_button = "N";
    int32_t sweep_star_count = 0;
    COLUMNS(stage_ref, rewards, stageAchieves, stageAchievesBonus, sweep_button, sweep_star_count)

    bool CanSweep() const { return sweep_button == YES_STR; }
    std::vector<RewardValid> GetValidRewards() const;
    /// Stars count from 0 here.
    const StageAchieveAttribute& GetStageAchieveByStar(int32_t star_numb) const;
    std::vector<const StageAchieveAttribute*> GetStageAchieve(StageAchieveConditionType type) const;
  };

  // The last two digits are the chapter: 203 gives 3 from Chapter(). The digits before them tell
  // apart rows that share a chapter number, so compare index_num to identify a row.
  int32_t index_num = 0;
  std::string index_name;
  std::vector<Attribute> attributes;
  std::string name_text = NONE_STR, tooltip_text = NONE_STR;
  COLUMNS(index_num, index_name, attributes, name_text, tooltip_text)

  int32_t Chapter() const { return index_num % 100; }
  // Counts three for each listed stage, so five stages make 15 and a chapter without stages 0.
  int32_t TotalStar() const { return STAGE_ACHIEVEMENT_TOTAL * static_cast<int32_t>(attributes.size()); }
};

class StageChapterConfig : public BaseConfig<StageChapterConfigItem> {
 public:
  using Entry = std::pair<const Item*, const Item::Attribute*>;

  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }
  const Item* GetConfig(int32_t index_num) const { return byNumber_(*this, index_num); }
  /// The chapter of the stage and the stage's entry there; two nulls when no chapter lists it.
  Entry GetConfigByStageRef(const std::string& stage_ref) const;

 private:
  // Drops the map because its keys and pointers lead into the old rows; the next
  // GetConfigByStageRef builds it from the new ones.
  void OnFilling() override { entryOfStage_.clear(); }

  Finder<&Item::index_name> byName_;
  Finder<&Item::index_num> byNumber_;
  // Mutable because the const look-up fills it. The keys are views of the stage_ref texts in the
  // rows, so those texts and the attributes vectors must stay unchanged while the map is filled.
  mutable std::unordered_map<std::string_view, Entry> entryOfStage_;
};
