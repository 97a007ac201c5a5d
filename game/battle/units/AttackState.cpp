/*
 * Carries one attack of a unit from its first frame to what follows it. OnBegin takes the plan,
 * settles the skill and works out when the blows fall; OnUpdate moves the clock in battle time and
 * lets each blow go when it is due. The status effect is tied to the count of blows. At the end
 * the unit keeps its gate, moves on or, in the endless mode, may attack again.
 */
#include "game/battle/flow/GameController.h"
#include "game/battle/units/BulletController.h"
#include "game/battle/units/TargetQueries.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/Ranks.h"
#include "game/data/ConfigManager.h"
#include "game/data/EffectEnums.h"

void AttackState::OnBegin() {
  // The plan is used up by this attack; the next one begins with a default plan unless it gets its
  // own.
  plan_ = std::exchange(next, std::nullopt).value_or(Plan{});
  currTime_ = delayStartActiveSkill_ = 0;
  currentHitIndex_ = 0;
  unit.stateType = MachineStateType::attack;
  if (!plan_.skill && !unit.sk->current_skill) unit.sk->PickSkill();
  currentSk_ = plan_.skill ? plan_.skill : unit.sk->current_skill ? unit.sk->current_skill->cfg : nullptr;
  // Without a skill there is nothing to time, and OnUpdate ends the state.
  if (!currentSk_) return;

  SetHitTimes();
  // A 0 means that no speed was asked for. An animation of 1.2 seconds for a hit of 0.8 runs at
  // 1.5; any skill that isn't basic takes its length from the animation and runs at 1.
  if (plan_.timeScaleAnimation == 0) plan_.timeScaleAnimation = unit.GetDuration(plan_.attackType) / length_;
  unit.SetAnimation(plan_.attackType, false, plan_.timeScaleAnimation);
  KeepBattleTime();
  ShowEffects();
}

void AttackState::SetHitTimes() {
  bool basic = UnitSkillTypeExt::IsBasic(currentSk_->skill_type);
  length_ = basic ? unit.stat.timePerHit() : unit.GetDuration(plan_.attackType);
  durationHits_.clear();
  bool active = plan_.attackType == AnimationType::active_skill;
  // The shares are parts of the whole length: 0.25 and 0.6 of 2 seconds fall at 0.5 and 1.2.
  for (float share : unit.impacts->GetValue(unit.resource_char, active)) durationHits_.push_back(share * length_);
  if (currentSk_->skill_category_type == UnitSkillCategoryType::active && !plan_.keepsGate)
    delayStartActiveSkill_ = unit.impacts->GetDelayStartSkill(unit.resource_char);
  // A skill without hit times still strikes once, right at the start.
  if (durationHits_.empty()) durationHits_.push_back(0);
}

void AttackState::ShowEffects() {
  auto show = [&](VFXCategoryType category, CharacterPartType part) {
    CombatVFXController::ShowCustomized(unit.resource_char, category,
                                        {.pos = unit.GetPositionCharacter(part) + RankShift(unit),
                                         .flipValue = unit.ObjectFlipValue(),
                                         .speed = plan_.timeScaleAnimation,
                                         .hurries = true,
                                         .disposable = &disposables});
  };
  // An active skill shows its caster's effect and none of the blow effects below.
  if (plan_.attackType == AnimationType::active_skill)
    return show(VFXCategoryType::skill_caster, CharacterPartType::foot);
  show(VFXCategoryType::slash_hit, CharacterPartType::body);
  show(VFXCategoryType::burst_impact, CharacterPartType::foot);
  if (unit.stat.teamType != TeamType::team && currentSk_->skill_type == UnitSkillType::unit_active_knockback)
    show(VFXCategoryType::skill_unit_enemy_active_knockback, CharacterPartType::foot);
}

void AttackState::OnUpdate() {
  float step = GameController::BattleDelta();
  // The clock stands still until the delay is used up, which moves all the blows back by it.
  if (delayStartActiveSkill_ > 0)
    delayStartActiveSkill_ -= step;
  else
    currTime_ += step;
  KeepBattleTime();
  // Death comes before everything else. A hold only puts off the blows, since the clock above has
  // already moved on. Crowd control breaks off the attack, except for a gate keeper.
  if (!unit.isAlive()) return unit.Die();
  if (IsHeld()) return;
  if (unit.hit.isCC() && !plan_.keepsGate) return unit.ChangeState(unit.states.hit);
  if (!currentSk_) return FinishAttackState();
  Attack();
}

void AttackState::Attack() {
  bool hitsLeft = currentHitIndex_ < durationHits_.size();
  if (!hitsLeft && currTime_ >= length_) return FinishAttackState();
  // One blow at most in an update: if two are due, the second waits for the next one.
  if (!hitsLeft || currTime_ < durationHits_[currentHitIndex_]) return;
  AttackEnemy();
  // A gate keeper's effect comes before its last blow.
  size_t effectAfter = durationHits_.size() - (plan_.keepsGate ? 1 : 0);
  // With three blows the effect follows the third, and for a gate keeper the second.
  if (currentHitIndex_ == effectAfter) Buff();
}

std::vector<ObjectAttackData> AttackState::TakeAim() const {
  float aim = TargetQueries::GetEnemyNearestPosition(unit, *currentSk_, true).x;
  // Only the horizontal distance counts, and a target exactly at the range is already out of
  // reach.
  if (std::abs(aim - unit.GetCharPosition().x) >= currentSk_->range_distance) return {};
  return TargetQueries::GetEnemiesCanHit(unit.GetCharPosition(), *currentSk_, plan_.keepsGate,
                                         currentSk_->range_distance);
}

void AttackState::AttackEnemy() {
  std::vector<ObjectAttackData> hittable = TakeAim();
  // Counted even when nobody is in reach; otherwise the same blow would come up again in each
  // update and the attack would not end.
  ++currentHitIndex_;
  unit.sk->UseSkill(currentSk_->index_name, plan_.attackType == AnimationType::attack);
  if (hittable.empty()) return;
  IObjectBase& target = *hittable.front().objectBase;
  unit.SetLook(target.Obj().Position() - unit.GetCharPosition());
  Vec2 hand = unit.GetBonePositionWorldSpace(CharacterPartType::right_hand);
  BulletController::instance->SpawnBullet(target, unit, hand, *currentSk_);
}

void AttackState::Buff() {
  // Aims once more, because the effect is told whether anybody can be hit at this moment.
  if (const auto* effect = TargetQueries::GetStatusEffect(*currentSk_))
    TargetQueries::ManualBuff(*effect, unit, !TakeAim().empty(), plan_.firstCaster);
}

void AttackState::FinishAttackState() {
  if (plan_.keepsGate) return unit.KeepGate();
  // The order matters: AttacksAgain needs a skill, and when it returns true it has already begun
  // the next attack, which Move must not replace.
  if (GameController::partType() != PartType::mode_endless || !currentSk_ || !AttacksAgain()) unit.Move();
}

/// While this skill would still reach somebody, with whatever comes next. Not for the sake of what it leaves: there
/// would be no end to it.
bool AttackState::AttacksAgain() {
  const UnitSkillConfigItem& row = *currentSk_;
  bool nearTower = TargetQueries::ShouldMoveNearTower(unit, row);
  float aim = TargetQueries::GetEnemyNearestPosition(unit, row, !nearTower).x;
  bool inReach = row.range_distance > std::abs(aim - unit.GetCharPosition().x);
  // Nothing has been changed up to here, so a refusal leaves the unit free to move.
  if (!inReach || !TargetQueries::CanHitEnemy(unit, row, true)) return false;
  unit.sk->PickSkill();
  unit.Attack({});
  return true;
}
