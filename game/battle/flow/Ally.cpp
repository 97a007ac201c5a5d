/*
 * Makes a unit fall back on its basic skill when the current one is missing or used up, and takes
 * it off the controller's list once its destruction has run.
 */
#include "game/battle/flow/Ally.h"

#include "game/battle/flow/AllyController.h"

COMPONENT(Ally);

UnitSkillBaseData* AllySkill::PickSkill() {
  if (!current_skill || !current_skill->IsUseCountAvailable()) current_skill = GetBasicSkill();
  return current_skill;
}

void Ally::InitSkill(int level, const UnitSkillBase::Rows& skills) {
  sk = &skill_;
  skill_.InitSkill(level, skills, *this);
}

Task<> Ally::DestroyCharacter(int milliseconds) {
  // Has to finish first, because RemoveAlly hands the object back to the pool.
  co_await UnitBase::DestroyCharacter(milliseconds);
  AllyController::instance->RemoveAlly(*this);
}
