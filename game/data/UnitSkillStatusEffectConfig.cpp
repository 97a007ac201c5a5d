/*
 * Gives a stat's value at a level from its initial and added amounts.
 */
#include "game/data/UnitSkillStatusEffectConfig.h"

#include "game/data/Formula.h"

double UnitSkillStatusEffectConfigItem::StatAttribute::GetStatValue(int32_t level) const {
  return Formula::GetInitAddValue(stat_type_init, stat_type_add, level);
}
