/*
 * Holds tutorial scripts as groups of lines. A group is found by index_group and a line in it by
 * its step. Each line carries a fixed pair of character slots, of which GetCharactersValid gives
 * those in use. NONE_STR marks a text or resource that isn't set.
 */
#pragma once
#include "game/data/BaseConfig.h"
#include "game/data/GuideEnums.h"

/// Lines that are spoken or that point at something.
struct TutorialScriptConfigItem {
  static constexpr int TOTAL_SCRIPT_CHARACTER = 2;

  struct CharacterScript {
    // Either of them makes the slot count as used; with both at NONE_STR, GetCharactersValid
    // leaves it out.
    std::string script_fix_resource = NONE_STR, script_char_resource = NONE_STR;
    TutorialCharacterLocationType script_location_type = {};
    TutorialScriptLightType script_light_type = {};
    std::string script_char_skin_type = NONE_STR;
    AnimationType script_char_action_type = AnimationType::none;
    COLUMNS(script_fix_resource, script_char_resource, script_location_type, script_light_type, script_char_skin_type,
            script_char_action_type)

    bool IsStaticCharacter() const { return script_fix_resource != NONE_STR; }
    bool IsDynamicCharacter() const { return script_char_resource != NONE_STR; }
  };
  struct Attribute {
    // GetAttribute compares with this number, not with the place in the vector, and the first line
    // wins if two share a step.
    int32_t step = 0;
    ScriptType script_type = {};
    TutorialEffectType effect_type = {};
    TutorialTargetNameType target_ui_name_type = {};
    ScriptActionType script_action_type = {};
    TutorialCategoryScriptType category_script_type = {};
    std::string script_name_text = NONE_STR, script_script_text = NONE_STR;
    TutorialScriptTextLocationType script_text_location_type = {};
    // GetCharactersValid hands out pointers into this array, so they hold only while the line
    // itself stays where it is.
    std::array<CharacterScript, TOTAL_SCRIPT_CHARACTER> characterScripts;
    COLUMNS(step, script_type, effect_type, target_ui_name_type, script_action_type, category_script_type,
            script_name_text, script_script_text, script_text_location_type, characterScripts)

    std::vector<const CharacterScript*> GetCharactersValid() const;
  };

  std::string index_group;
  std::vector<Attribute> attributes;
  COLUMNS(index_group, attributes)

  const Attribute* GetAttribute(int32_t step) const;
};

class TutorialScriptConfig : public BaseConfig<TutorialScriptConfigItem> {
 public:
  const Item* GetConfig(const std::string& index) const { return byGroup_(*this, index); }

 private:
  Finder<&Item::index_group> byGroup_;
};
