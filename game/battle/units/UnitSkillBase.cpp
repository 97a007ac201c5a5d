/*
 * Keeps the skills of one life: InitSkill builds the list, the lookups find entries by name or
 * family, and UseSkill books a use. The lookups hand out pointers into `skills`, so none of them
 * may be kept across InitSkill.
 */
#include "game/battle/units/UnitSkillBase.h"

#include <algorithm>

#include "game/battle/flow/GameController.h"
#include "game/meta/SkillController.h"

bool UnitSkillTypeExt::IsBasic(UnitSkillType type) {
  using enum UnitSkillType;
  return type == unit_basic || type == unit_melee || type == unit_range_bullet || type == unit_range_arrow ||
         type == unit_range_cannon || type == unit_range_magic;
}

bool UnitSkillTypeExt::IsActive(UnitSkillType type) {
  using enum UnitSkillType;
  return type == unit_active_melee || type == unit_active_knockback || type == unit_active_shield;
}

// `current_skill` points into the list, so it is dropped before the list is cleared. Rows with a
// cooldown that is neither timed nor `none` are left out too.
void UnitSkillBase::InitSkill(int newLevel, const Rows& rows, UnitBase& owner) {
  caster = &owner;
  current_skill = nullptr;
  level = newLevel;
  skills.clear();
  for (const UnitSkillConfigItem* row : rows) {
    if (!row || !SkillController::IsSkillUnitUnlocked(row->index_name, level)) continue;
    if (row->cooldown_type != CooldownType::none && row->cooldown_type != CooldownType::time) continue;
    UnitSkillBaseData& skill = skills.emplace_back(*row);
    bool waits = row->cooldown_type == CooldownType::time;
    // A skill without a wait still gets a cooldown, of length 0, so UseSkill can restart it
    // without a check.
    skill.cooldown = std::make_unique<CoolDown>(waits ? row->cooldown_value : 0.0f);
    if (!waits) continue;
    // With a value of 10 and a start value of 3, 7 is taken off, which leaves 3 before the first
    // use.
    skill.cooldown->ReduceCooldown(row->cooldown_value - row->cooldown_start_value);
    skill.cooldown->SpeedupCooldown(GameController::instance->SpeedFactor());
  }
}

// The choice is dropped even when the name is unknown. A use is counted with or without a restart,
// so a skill of several hits counts each call.
void UnitSkillBase::UseSkill(const std::string& index_sk, bool restartCooldown) {
  current_skill = nullptr;
  UnitSkillBaseData* skill = GetSkill(index_sk);
  if (!skill) return;
  if (restartCooldown) skill->cooldown->Restart();
  ++skill->useCount;
}

namespace {

template <class F>
UnitSkillBaseData* First(std::vector<UnitSkillBaseData>& skills, F test) {
  auto found = std::find_if(skills.begin(), skills.end(), test);
  return found == skills.end() ? nullptr : &*found;
}

}  // namespace

UnitSkillBaseData* UnitSkillBase::GetSkill(const std::string& index_sk) {
  return First(skills, [&](auto& skill) { return skill.cfg->index_name == index_sk; });
}

ICoolDown* UnitSkillBase::GetCooldown(const std::string& index_sk) {
  UnitSkillBaseData* skill = GetSkill(index_sk);
  return skill ? skill->cooldown.get() : nullptr;
}

UnitSkillBaseData* UnitSkillBase::GetBasicSkill() {
  return First(skills, [](auto& skill) { return UnitSkillTypeExt::IsBasic(skill.cfg->skill_type); });
}

UnitSkillBaseData* UnitSkillBase::GetActiveSkill() {
  return First(skills, [](auto& skill) { return UnitSkillTypeExt::IsActive(skill.cfg->skill_type); });
}
