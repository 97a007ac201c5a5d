/*
 * Answers questions about tutorials: which step comes first, which one has a given number, what
 * value completes a step, and which tutorials belong to a flag. A search by step or by index gives
 * the first match or null, so callers must check the pointer.
 */
#include "game/data/TutorialConfig.h"

#include "game/base/StaticUtilsConvert.h"
#include "game/data/GuideEnums.h"
#include "game/data/Match.h"

int32_t TutorialConfigItem::Attribute::script_open_value_integer() const {
  return StaticUtils::StringToInt(script_open_value);
}

int32_t TutorialConfigItem::Attribute::CompleteValue() const {
  // The same text is read in two ways: as a stage point for these two types, as a plain integer
  // for the others.
  const bool isStage =
      IsOneOf(script_open_type, {TutorialScriptOpenType::clear_stage, TutorialScriptOpenType::enter_stage});
  return isStage ? script_open_value_location().Location() : script_open_value_integer();
}

int32_t TutorialConfigItem::FirstStep() const {
  return RangeOf(attributes, index, std::mem_fn(&Attribute::step)).first;
}
const TutorialConfigItem::Attribute* TutorialConfigItem::GetAttributeByStep(int32_t step) const {
  return FirstWhere(attributes, [&](const Attribute& attribute) { return attribute.step == step; });
}

namespace {

bool HasFlag(const TutorialConfigItem& item, OutputDataType type) {
  // This holds for a tutorial without steps too, as all_of is true on an empty list. A tutorial
  // with mixed steps fits no flag.
  return std::all_of(item.attributes.begin(), item.attributes.end(),
                     [&](auto& step) { return step.output_type == type; });
}

}  // namespace

const TutorialConfigItem* TutorialConfig::GetConfig(const std::string& index, Flag type) const {
  return FirstWhere(*this, [&](const Item& item) { return item.index == index && HasFlag(item, type); });
}
std::vector<const TutorialConfigItem*> TutorialConfig::GetConfigs(Flag type) const {
  return Where([&](const Item& item) { return HasFlag(item, type); });
}
