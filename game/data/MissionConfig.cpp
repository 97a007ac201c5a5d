/*
 * Finds the steps of a mission by their repeat_num, and missions by category and flag.
 */
#include "game/data/MissionConfig.h"

#include "game/data/Match.h"

const MissionConfigItem::Attribute* MissionConfigItem::GetAttribute(int32_t repeatNum) const {
  return FirstWhere(attributes, [&](const Attribute& step) { return step.repeat_num == repeatNum; });
}
int32_t MissionConfigItem::GetNextMissionIndex(int32_t indexNum) const {
  // Takes the first higher number in stored order, so the steps must stand in ascending order:
  // with 1, 3, 5, asking for 1 gives 3 and asking for 5 gives 5.
  const Attribute* next = FirstWhere(attributes, [&](const Attribute& step) { return step.repeat_num > indexNum; });
  return next ? next->repeat_num : indexNum;
}
int32_t MissionConfigItem::MIN_REPEAT_NUM() const {
  // RangeOf throws for a mission without steps and names it by its index.
  return RangeOf(attributes, index, std::mem_fn(&Attribute::repeat_num)).first;
}
int32_t MissionConfigItem::MAX_REPEAT_NUM() const {
  return RangeOf(attributes, index, std::mem_fn(&Attribute::repeat_num)).second;
}

std::vector<const MissionConfigItem*> MissionConfig::GetConfigs(MissionCategoryType type, Flag outputDataType) const {
  return Where([&](const Item& item) { return item.category_type == type && item.Flag() == outputDataType; });
}
