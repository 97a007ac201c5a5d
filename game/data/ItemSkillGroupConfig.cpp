/*
 * Joins the tower skills of all attributes into one list, ten places for each attribute in order.
 */
#include "game/data/ItemSkillGroupConfig.h"

std::vector<std::string> ItemSkillGroupConfigItem::GetAllTowerSkill() const {
  std::vector<std::string> all;
  for (const Attribute& attribute : attributes)
    all.insert(all.end(), attribute.tower_skill_ref.begin(), attribute.tower_skill_ref.end());
  return all;
}
