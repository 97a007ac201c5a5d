/*
 * Reads the unlock values of pass slots and selects passes and slots by flag, requirement or
 * group. A pass is judged by its first slot alone, while slots are filtered by their own flags.
 * The results are mostly pointers into the table's rows, so they hold only as long as those stay
 * in place.
 */
#include "game/data/GrowthPassConfig.h"

#include "game/base/StaticUtilsConvert.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"

using Slot = GrowthPassConfigItem::Attribute;

int32_t Slot::requirement_unlock_value_integer() const { return StaticUtils::StringToInt(requirement_unlock_value); }
std::pair<int32_t, int32_t> Slot::requirement_unlock_value_summon() const {
  auto numbers = ParseInts(requirement_unlock_value, 2);
  return {numbers[0], numbers[1]};
}

// Later slots have no say in the group. A pass without slots throws, as GetFirstAttribute does.
GroupGrowthPassType GrowthPassConfigItem::GroupType() const {
  return GrowthPassRequirementTypeExt::ToGroupGrowthPassType(GetFirstAttribute().requirement_type);
}
std::vector<const Slot*> GrowthPassConfigItem::lAttributesOutput() const {
  std::vector<const Slot*> used;
  for (const Slot& slot : attributes)
    if (slot.output_csv_data == OutputDataType::output) used.push_back(&slot);
  return used;
}
const Slot* GrowthPassConfigItem::GetAttribute(int32_t slot) const {
  return FirstWhere(attributes, [&](const Slot& attribute) {
    // A slot with the right number but another flag is passed over, and the search goes on.
    return attribute.slot == slot && attribute.output_csv_data == OutputDataType::output;
  });
}

std::vector<const GrowthPassConfigItem*> GrowthPassConfig::GetConfigs(Flag dataType) const {
  return Where([&](const Item& item) { return item.Flag() == dataType; });
}
std::vector<const GrowthPassConfigItem*> GrowthPassConfig::GetConfigs(GrowthPassRequirementType type,
                                                                      Flag dataType) const {
  return Where([&](const Item& item) { return item.Requirement() == type && item.Flag() == dataType; });
}
std::vector<std::string> GrowthPassConfig::GetIndexByGroupPass(GroupGrowthPassType groupGrowthPassType,
                                                               Flag outputDataType) const {
  std::vector<std::string> passes;
  // The flag is checked by GetConfigs first, so only the group is left to compare.
  for (const Item* item : GetConfigs(outputDataType))
    if (item->GroupType() == groupGrowthPassType) passes.push_back(item->index_type);
  return passes;
}
