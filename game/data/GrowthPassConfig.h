/*
 * Describes the passes and their reward slots, and finds a pass by name or by requirement. A row
 * keeps its slots in a list, and the first slot speaks for the whole pass: its flag and
 * requirement serve as keys for the look-ups and as filters for GetConfigs. The look-ups ask for
 * the output flag unless the caller names another.
 */
#pragma once
#include <utility>

#include "game/data/BaseConfig.h"
#include "game/data/StagePoint.h"

/// The second one needs the pass, or an advert where its slot allows one.
enum class PassReward { free, paid };
// Lets a loop go through both rewards, the free one first.
inline constexpr PassReward PASS_REWARDS[] = {PassReward::free, PassReward::paid};

/// A pass: a row of slots with two rewards each.
struct GrowthPassConfigItem {
  struct Attribute {
    int32_t slot = 0;
    GrowthPassRequirementType requirement_type = {};
    // Kept as text because its form depends on the requirement: one number, two numbers or a
    // stage. The caller has to pick the reader that suits requirement_type.
    std::string requirement_unlock_value = "0";
    std::string free_reward_item = NONE_STR;
    int32_t free_reward_count = 0;
    std::string ad_watch_type = "N";
    std::string paid_reward_item = NONE_STR;
    int32_t paid_reward_count = 0;
    OutputDataType output_csv_data = OutputDataType::output;
    COLUMNS(slot, requirement_type, requirement_unlock_value, free_reward_item, free_reward_count, ad_watch_type,
            paid_reward_item, paid_reward_count, output_csv_data)

    int32_t requirement_unlock_value_integer() const;
    /// The number of the summon's level table, and the level.
    std::pair<int32_t, int32_t> requirement_unlock_value_summon() const;
    StagePoint GetFormatStage() const { return StagePoint::Parse(requirement_unlock_value); }
    /// An item and how many.
    std::pair<std::string, int64_t> Reward(PassReward which) const {
      if (which == PassReward::free) return {free_reward_item, free_reward_count};
      return {paid_reward_item, paid_reward_count};
    }
    // Any text other than YES_STR counts as no, also the default "N".
    bool IsWatchAd() const { return ad_watch_type == YES_STR; }
  };

  std::string index_type;
  std::string pass_open = NONE_STR;
  std::string free_icon_resource = NONE_STR, pass_icon_resource = NONE_STR;
  std::vector<Attribute> attributes;
  COLUMNS(index_type, pass_open, free_icon_resource, pass_icon_resource, attributes)

  GroupGrowthPassType GroupType() const;
  // Throws std::out_of_range when the pass has no slots, and so do Flag, Requirement and
  // GroupType, which rely on it.
  const Attribute& GetFirstAttribute() const { return attributes.at(0); }
  OutputDataType Flag() const { return GetFirstAttribute().output_csv_data; }
  GrowthPassRequirementType Requirement() const { return GetFirstAttribute().requirement_type; }
  std::vector<const Attribute*> lAttributesOutput() const;
  /// Among the slots that the game uses.
  const Attribute* GetAttribute(int32_t slot) const;
};

/// The flag of a pass is that of its first slot.
class GrowthPassConfig : public BaseConfig<GrowthPassConfigItem> {
 public:
  using Flag = OutputDataType;

  // Name and flag must both match, so a pass whose first slot isn't flagged for output is missed
  // unless its flag is given.
  const Item* GetConfig(const std::string& indexPass, Flag dataType = Flag::output) const {
    return byName_(*this, indexPass, dataType);
  }
  // Gives a single pass; where several share a requirement, GetConfigs with the same arguments
  // gives them all.
  const Item* GetConfig(GrowthPassRequirementType type, Flag dataType = Flag::output) const {
    return byRequirement_(*this, type, dataType);
  }
  std::vector<const Item*> GetConfigs(Flag dataType = Flag::output) const;
  std::vector<const Item*> GetConfigs(GrowthPassRequirementType type, Flag dataType = Flag::output) const;
  std::vector<const Item*> GetAllConfig(Flag dataType = Flag::output) const { return GetConfigs(dataType); }
  std::vector<std::string> GetIndexByGroupPass(GroupGrowthPassType groupGrowthPassType,
                                               Flag outputDataType = Flag::output) const;

 private:
  Finder<&Item::index_type, &Item::Flag> byName_;
  // Both parts of this key come from the first slot, so a requirement that only later slots have
  // isn't found.
  Finder<&Item::Requirement, &Item::Flag> byRequirement_;
};
