/*
 * Holds the fixed traits of monsters and bosses with their texts and resources, in rows found by
 * index_name.
 */
#pragma once
#include "game/data/BaseConfig.h"

/// The nature of a monster or boss.
struct UnitEnemyConfigItem {
  std::string index_name;
  CharacterType character_type = {};
  ClassType class_type = {};
  UnitType unit_type = {};
  BulletType attack_type = {};
  MoveType move_type = {};
  // These stay NONE_STR until a row sets them, so compare with it before using one as a key or a
  // resource.
  std::string name_text = NONE_STR, tooltip_text = NONE_STR, resource_icon = NONE_STR, resource_char = NONE_STR;
  COLUMNS(index_name, character_type, class_type, unit_type, attack_type, move_type, name_text, tooltip_text,
          resource_icon, resource_char)
};

class UnitEnemyConfig : public BaseConfig<UnitEnemyConfigItem> {
 public:
  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }

 private:
  Finder<&Item::index_name> byName_;
};
