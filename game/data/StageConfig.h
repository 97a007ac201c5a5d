/*
 * Holds one row per battle and finds rows by name or by number. A row keeps its rewards in a fixed
 * array whose unused places stay at NONE_STR, and the reward methods hand out pointers into that
 * array instead of copies. Such pointers must not outlive the row. Optional references elsewhere
 * in the row use the same NONE_STR mark for "nothing here".
 */
#pragma once
#include <span>

#include "game/data/BaseConfig.h"

/// A battle that can be entered.
struct StageConfigItem {
  static constexpr int REWARD_TOTAL = 5;

  struct RewardAttribute {
    RewardConditionType reward_condition_type = {};
    int32_t reward_condition_value = 0;
    // This field decides whether the slot counts: at NONE_STR, GetValidRewards skips it whatever
    // the other fields say.
    std::string reward_item_ref = NONE_STR;
    int32_t reward_item_value = 0;
    int32_t reward_rate = 0;  // percent
    COLUMNS(reward_condition_type, reward_condition_value, reward_item_ref, reward_item_value, reward_rate)
  };

  int32_t index_num = 0;
  std::string index_name;
  StageType stage_type = {};
  std::string summon_mercenary_ref = NONE_STR;
  std::string enemy_tower_item_ref = NONE_STR;
  std::string enemy_tower_attack_avaliability = "N";
  int32_t enemy_ally_tower_distance = 0;
  WaveConditionType wave_condition_type = {};
  int32_t wave_condition_value = 0;
  int32_t wave_repeat = 0;
  // The first of these also tells the element in endless mode, so renaming a group there changes
  // what GetElementByMonGroupInEndlessMode returns.
  std::string wave_infinity_mon_group_ref = NONE_STR, wave_mon_group_ref = NONE_STR;
  std::array<RewardAttribute, REWARD_TOTAL> rewards;
  std::string gallery_reward_item_ref = NONE_STR;
  int64_t gallery_reward_item_value = 0;
  std::string resource_background = NONE_STR;
  std::string name_text = NONE_STR, tooltip_text = NONE_STR;
  COLUMNS(index_num, index_name, stage_type, summon_mercenary_ref, enemy_tower_item_ref,
          enemy_tower_attack_avaliability, enemy_ally_tower_distance, wave_condition_type, wave_condition_value,
          wave_repeat, wave_infinity_mon_group_ref, wave_mon_group_ref, rewards, gallery_reward_item_ref,
          gallery_reward_item_value, resource_background, name_text, tooltip_text)

  bool ContainMecenaryUnit() const { return summon_mercenary_ref != NONE_STR; }
  // Any text but YES_STR counts as no.
  bool CanTowerAttackable() const { return enemy_tower_attack_avaliability == YES_STR; }
  // The last three digits, the same ones that StageUtils uses for the stage: 203015 gives 15, and
  // 1000 gives 0.
  int32_t Stage() const { return index_num % 1000; }
  std::vector<const RewardAttribute*> GetValidRewards() const;
  /// Rolls for every reward that one of the conditions earns.
  std::vector<const RewardAttribute*> GetRewards(std::span<const RewardConditionType> conditions) const;
  ElementalType GetElementByMonGroupInEndlessMode() const;
};

class StageConfig : public BaseConfig<StageConfigItem> {
 public:
  static constexpr int UNLIMIT_SPAWN_INDEX = -1;

  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }
  const Item* GetConfig(int32_t index_num) const { return byNumber_(*this, index_num); }

 private:
  Finder<&Item::index_name> byName_;
  Finder<&Item::index_num> byNumber_;
};
