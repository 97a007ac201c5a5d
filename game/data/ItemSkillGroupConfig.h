/*
 * Describes groups of skills, each tied to an item by item_ref and holding a list of attributes. A
 * caller finds the group through the item's reference and then asks it for its skills.
 */
#pragma once
#include "game/data/BaseConfig.h"

/// The skills of a unit or castle.
struct ItemSkillGroupConfigItem {
  static constexpr int SKILL_REF_TOTAL = 10;

  struct Attribute {
    SkillGroupType skill_group_type = {};
    std::string unit_basic_skill_ref = NONE_STR, unit_active_skill_ref = NONE_STR;
    std::array<std::string, SKILL_REF_TOTAL> tower_skill_ref = Nones<SKILL_REF_TOTAL>();
    COLUMNS(skill_group_type, unit_basic_skill_ref, unit_active_skill_ref, tower_skill_ref)
  };

  std::string index_name;
  std::string item_ref = NONE_STR;
  std::vector<Attribute> attributes;
  COLUMNS(index_name, item_ref, attributes)

  /// Empty places included.
  std::vector<std::string> GetAllTowerSkill() const;
  // Only the first attribute is read; at() throws std::out_of_range when the group has none.
  const std::string& GetUnitBasicSkill() const { return attributes.at(0).unit_basic_skill_ref; }
  const std::string& GetUnitActiveSkill() const { return attributes.at(0).unit_active_skill_ref; }
};

class ItemSkillGroupConfig : public BaseConfig<ItemSkillGroupConfigItem> {
 public:
  // Takes the reference of the item, not the index_name of the group.
  const Item* GetConfig(const std::string& item_ref) const { return byItem_(*this, item_ref); }

 private:
  Finder<&Item::item_ref> byItem_;
};
