/*
 * Describes which monsters come in which waves. A row holds a list of details, each for a span of
 * waves with its own elements, reward and up to twenty monsters. Callers find the row by name, ask
 * it for the detail of a wave and then ask that detail for its monsters. Both steps give pointers
 * into the row, so these last no longer than the row and its groupDetails stay unchanged.
 */
#pragma once
#include "game/data/BaseConfig.h"

/// The monsters of a stage, wave by wave.
struct StageMonGroupConfigItem {
  static constexpr int MON_TOTAL = 20, REWARD_COUNT = 1;

  struct GroupMonster {
    // A slot left at NONE_STR is unused, and GetGroupMonsters skips it.
    std::string mon_item_ref = NONE_STR;
    int32_t mon_occur_value = 0;  // each time
    int32_t mon_max_limit = 0;    // in the wave
    MonsterConditionType mon_condition_type = MonsterConditionType::none;
    float mon_condition_value = 0;  // battle seconds, or percent of the enemy castle's health
    COLUMNS(mon_item_ref, mon_occur_value, mon_max_limit, mon_condition_type, mon_condition_value)
  };
  struct ListReward {
    std::array<RewardConditionType, REWARD_COUNT> reward_condition_types{};
    std::array<int32_t, REWARD_COUNT> reward_condition_values{};
    // Nones fills the array with NONE_STR; without it the elements would start as empty strings.
    std::array<std::string, REWARD_COUNT> reward_item_refs = Nones<REWARD_COUNT>();
    std::array<double, REWARD_COUNT> reward_item_values{};
    std::array<float, REWARD_COUNT> reward_rates{};
    COLUMNS(reward_condition_types, reward_condition_values, reward_item_refs, reward_item_values, reward_rates)
  };
  struct GroupDetail {
    // Both ends belong to the span: 1 and 10 cover waves 1 to 10. The defaults cover wave 1 alone.
    int32_t unit_group_min = 1, unit_group_max = 1;  // waves; a maximum of -1 is no end
    ElementalType enemy_monster_elemental = {}, enemy_boss_elemental = {};
    std::string enemy_boss_active_skill = NONE_STR;
    ListReward rewards;
    std::array<GroupMonster, MON_TOTAL> groups;
    COLUMNS(unit_group_min, unit_group_max, enemy_monster_elemental, enemy_boss_elemental, enemy_boss_active_skill,
            rewards, groups)

    bool isBossUseSkill() const { return enemy_boss_active_skill == "use"; }
    std::vector<const GroupMonster*> GetGroupMonsters() const;
    int32_t TotalMonsterMaxLimit() const;
  };

  std::string index_name;
  GroupType group_type = {};
  std::vector<GroupDetail> groupDetails;
  COLUMNS(index_name, group_type, groupDetails)

  /// Of several details for the wave the last one counts.
  const GroupDetail* GetDetail(int32_t wave) const;
  int32_t MIN_GROUP() const;
  int32_t MAX_GROUP() const;
};

class StageMonGroupConfig : public BaseConfig<StageMonGroupConfigItem> {
 public:
  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }

 private:
  Finder<&Item::index_name> byName_;
};
