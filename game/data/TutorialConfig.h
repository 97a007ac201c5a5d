#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/GuideEnums.h"
#include "game/data/StagePoint.h"

/// A tutorial: steps that wait for their moment and show a script.
struct TutorialConfigItem {
  struct Attribute {
    int32_t step = 0;
    TutorialOpenContentType open_content_type = {};
    TutorialScriptOpenType script_open_type = {};
    std::string script_open_value = "0";
    std::string script_ref = NONE_STR;
    OutputDataType output_type = OutputDataType::output;
    COLUMNS(step, open_content_type, script_open_type, script_open_value, script_ref, output_type)

    bool ContainScript() const { return script_ref != NONE_STR; }
    int32_t script_open_value_integer() const;
    StagePoint script_open_value_location() const { return StagePoint::Parse(script_open_value); }
    /// What the reports of its event must reach: a stage's location, or a number. Throws when it is something else.
    int32_t CompleteValue() const;
  };

  std::string index;
  TutorialType tutorial_type = {};
  std::string custom_ref = NONE_STR;
  std::vector<Attribute> attributes;
  COLUMNS(index, tutorial_type, custom_ref, attributes)

  const Attribute* GetInitStep() const { return GetAttributeByStep(0); }
  int32_t FirstStep() const;
  bool ContainCustomData() const { return custom_ref != NONE_STR; }
  const Attribute& GetAttribute(int32_t at) const { return attributes.at(static_cast<size_t>(at)); }
  const Attribute* GetAttributeByStep(int32_t step) const;
};

/// A tutorial has a flag when all its steps have it.
class TutorialConfig : public BaseConfig<TutorialConfigItem> {
 public:
  using Flag = OutputDataType;

  const Item* GetConfig(const std::string& index, Flag type = Flag::output) const;
  std::vector<const Item*> GetConfigs(Flag type = Flag::output) const;
};
