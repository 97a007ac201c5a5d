/*
 * Holds the fixed traits of the units a player can own, in rows found by index_name.
 */
#pragma once
#include "game/data/BaseConfig.h"

/// The nature of a unit that the player can own.
struct UnitAllyConfigItem {
  std::string index_name;
  CharacterType character_type = {};
  ClassType class_type = {};
  UnitType unit_type = {};
  BulletType attack_type = {};
  PlacementType install_type = {};
  // Both ends start at 0, so a row that sets neither has a range of no width.
  float install_range_X_axis_min = 0, install_range_X_axis_max = 0;
  MoveType move_type = {};
  ElementalType elemental_type = {};
  double production_food_cost = 0, production_time = 0;
  int32_t unit_limit_cost = 1;
  COLUMNS(index_name, character_type, class_type, unit_type, attack_type, install_type, install_range_X_axis_min,
          install_range_X_axis_max, move_type, elemental_type, production_food_cost, production_time, unit_limit_cost)
};

class UnitAllyConfig : public BaseConfig<UnitAllyConfigItem> {
 public:
  const Item* GetConfig(const std::string& index_name) const { return byName_(*this, index_name); }

 private:
  // The member pointer fixes the searched field at compile time, so renaming the field alone stops
  // the build.
  Finder<&Item::index_name> byName_;
};
