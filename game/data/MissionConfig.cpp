#include "game/data/MissionConfig.h"

#include "game/data/Match.h"

const MissionConfigItem::Attribute* MissionConfigItem::GetAttribute(int32_t repeatNum) const {
  return FirstWhere(attributes, [&](const Attribute& step) { return step.repeat_num == repeatNum; });
}
int32_t MissionConfigItem::GetNextMissionIndex(int32_t indexNum) const {
  const Attribute* next = FirstWhere(attributes, [&](const Attribute& step) { return step.repeat_num > indexNum; });
  return next ? next->repeat_num : indexNum;
}
int32_t MissionConfigItem::MIN_REPEAT_NUM() const {
  return RangeOf(attributes, index, std::mem_fn(&Attribute::repeat_num)).first;
}
int32_t MissionConfigItem::MAX_REPEAT_NUM() const {
  return RangeOf(attributes, index, std::mem_fn(&Attribute::repeat_num)).second;
}

const MissionConfigItem* MissionConfig::GetConfig(const std::string& index, Flag outputDataType) const {
  return FirstWhere(*this, [&](const Item& item) {
    return item.index == index && item.attributes.at(0).output_csv_data == outputDataType;
  });
}
std::vector<const MissionConfigItem*> MissionConfig::GetConfigs(MissionCategoryType type, Flag outputDataType) const {
  return Where([&](const Item& item) {
    return item.category_type == type && item.attributes.at(0).output_csv_data == outputDataType;
  });
}
