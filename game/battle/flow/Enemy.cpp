/*
 * Gives a monster its choice of skill and the signs that announce it. PickSkill decides what to
 * use, and IsReady filters out skills that would have no effect. The icons and the range arrow are
 * refreshed every frame from the same skills and cooldowns. InitSkill has to come before the two
 * setup methods, which read the skills it fills in.
 */
#include "game/battle/flow/Enemy.h"

#include "engine/core/Clock.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/units/TargetQueries.h"
#include "game/battle/view/Ranks.h"
#include "game/battle/view/UnitSkillIcon.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/EffectEnums.h"

COMPONENT(Enemy);

// Stays with the current skill while it can be used; for the basic one it is enough to have uses
// left. Otherwise it begins with the basic skill and lets each ready one replace it, so of two
// ready skills the later in the list wins. With none ready the basic one is returned.
UnitSkillBaseData* EnemySkill::PickSkill() {
  UnitSkillBaseData* basic = GetBasicSkill();
  if (current_skill && (current_skill == basic ? basic->IsUseCountAvailable() : IsReady(*current_skill)))
    return current_skill;
  current_skill = basic;
  for (UnitSkillBaseData& skill : skills)
    if (skill.cfg->skill_type > UnitSkillType::unit_melee && &skill != basic && IsReady(skill)) current_skill = &skill;
  return current_skill;
}

/// One that reaches nobody isn't: a boss who waited for it would let himself be beaten.
bool EnemySkill::IsReady(const UnitSkillBaseData& skill) const {
  if (!skill.IsUseCountAvailable() || skill.cooldown->IsCooling()) return false;
  if (TargetQueries::CanHitEnemy(*caster, *skill.cfg, true)) return true;
  // A skill that hits nobody may still help its own side, so one with a status effect is ready if
  // that effect finds a target.
  const auto* effect = TargetQueries::GetStatusEffect(*skill.cfg);
  return effect && !TargetQueries::GetTargetsBuff(*effect, *caster).empty();
}

void Enemy::InitSkill(int level, const UnitSkillBase::Rows& skills) {
  sk = &skill_;
  skill_.InitSkill(level, skills, *this);
}

void Enemy::Initialize(bool costLimit) {
  UnitBase::Initialize(costLimit);
  // Hidden until SetupVisualSkill starts to update it.
  DisplayVisualRangeArrow(false);
}

Task<> Enemy::DestroyCharacter(int milliseconds) {
  co_await UnitBase::DestroyCharacter(milliseconds);
  // Comes after the base has finished, so the controller still lists the enemy until then.
  MonsterController::instance->RemoveEnemy(*this);
}

// What shows its skills

void Enemy::SetupIconSkill() {
  for (const UnitSkillBaseData& skill : skill_.skills)
    if (skill.cfg->skill_category_type == UnitSkillCategoryType::active && skill.cfg->resource_icon != NONE_STR)
      ShowIcon(skill);
}

void Enemy::SetupVisualSkill() {
  if (!skill_.GetActiveSkill()) return;
  EveryFrame(showing, [this](float) {
    const UnitSkillBaseData& skill = *skill_.GetActiveSkill();
    const UnitSkillConfigItem& row = *skill.cfg;
    // Shown only for an active skill that has cooled down; the position is worked out only while
    // the arrow is visible.
    DisplayVisualRangeArrow(row.skill_category_type == UnitSkillCategoryType::active && skill.cooldown->IsFinished());
    if (mainVisualRange->IsActive())
      SetVisualRangeArrow(row.range_distance, TargetQueries::GetPositionFromStandardType(row, *this));
  });
}

void Enemy::ShowIcon(const UnitSkillBaseData& skill) {
  Ref<UnitSkillIcon> icon = MonsterController::instance->SpawnUnitSkillIcon();
  icon->Setup(skill.cfg->cooldown_value, *skill.cooldown, skill.cfg->resource_icon);
  EveryFrame(showing, [this, icon](float) {
    if (!icon) return;
    // The icon is a pooled object of its own and doesn't vanish with the enemy, so it is handed
    // back here on death.
    if (!isAlive()) return ObjectPool::Despawn(icon->object());
    // Taken relative to the character, so that only the head's offset is mirrored and not the
    // whole position.
    Vec2 head = GetPositionCharacter(CharacterPartType::head) - GetCharPosition();
    head.x *= ObjectFlipValue();  // on the side to which he looks
    icon->object().SetWorldPosition(GetCharPosition() + head + RankShift(*this) + Vec2{0, 1.5f});
  });
}

// For a size of 4 the shaft is scaled to 1 and the head sits 2.5 to the left of the shaft's
// centre: half the size and another 0.5.
void Enemy::SetVisualRangeArrow(float size, Vec2 position) {
  mainVisualRange->SetWorldPosition(position);
  middle->SetScale({size * 0.25f, middle->Scale().y});
  top->SetPosition(middle->Position() - Vec2{size * 0.5f + 0.5f, 0});
}
