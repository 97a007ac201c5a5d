/*
 * Gives the strength of whoever deals a blow, read from his stats at each call while he exists.
 * Now() also stores it in last_, so after he is gone the values of the last call go on counting,
 * not those of his last moment.
 */
#include "game/battle/units/Caster.h"

#include <algorithm>

#include "game/data/ConfigManager.h"
#include "game/data/Formula.h"
#include "game/data/GeneralConfig.h"
#include "game/data/StatEnums.h"

const Caster::Strength& Caster::Now() {
  if (!object_) return last_;
  StatBase& stat = object_->GetStatBase();
  const double power = stat.GetFinal(GroupStatType::attack_power);  // below 0 when he is weakened by more than all
  return last_ = {.attack_power = std::max(0.0, power),
                  .crit_dmg = stat.GetFinal(GroupStatType::crit_dmg),
                  .crit_rate = stat.GetFinal(GroupStatType::crit_rate),
                  .knockback_rate = stat.GetFinal(GroupStatType::knockback_rate),
                  .freeze_rate = stat.GetFinal(GroupStatType::freeze_rate),
                  .elementalType = stat.elementalType,
                  .teamType = stat.teamType,
                  .place = object_->Obj().Position()};
}

double Caster::GetFinalDamage(ElementalType targetType, bool& isCrit) {
  // One reading serves both the crit and the element. Whether it was a crit is handed back through
  // isCrit.
  const Strength& now = Now();
  double damage = Formula::GetDefenderIntakeDamage(now.attack_power, now.crit_dmg, now.crit_rate, isCrit);
  double element = GetConfig<GeneralConfig>().GetElementalMultiply(now.elementalType, targetType);
  return Formula::GetFinalIntakeDamage(damage, element);
}
