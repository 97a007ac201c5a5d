/*
 * Lays one attribute of a status effect on its targets and later takes it back. Set records the
 * wearers, Apply changes them according to the kind, ShowVFX hangs the auras, and
 * OnExecuteDurationEnd arranges the end. What has to be reversed is pushed onto `undo_` as it is
 * applied. Effects may overlap, so each undo for a shield, a control or a stat asks the running
 * ones what they still give before it removes something.
 */
#include "game/battle/units/UnitSkillBuff.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/DamageLineController.h"
#include "game/battle/view/Ranks.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/Formula.h"
#include "game/data/GeneralConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"

namespace {

/// Several effects may lie on one unit: none ends, or weakens, what another one still gives.
const auto& Running() { return CombatBuffController::instance->GetUnitBuffs(); }

}  // namespace

// An effect counts as lying on a target only while it has something to undo. That is how it drops
// out of the sums of others, and of its own undos, once TakeBack has emptied the list.
const UnitSkillBuff::Wearer* UnitSkillBuff::On(const IObjectBase& target) const {
  auto found = std::find_if(wearers_.begin(), wearers_.end(), [&](auto& one) { return one.target.Get() == &target; });
  return undo_.empty() || found == wearers_.end() ? nullptr : &*found;
}

// The strongest row of that type, or 0 when there is none or the effect isn't on the target.
double UnitSkillBuff::StatOn(const IObjectBase& target, StatType type) const {
  double most = 0;
  for (const auto& row : att_->stats)
    if (row.stat_type == type && On(target)) most = std::max(most, row.GetStatValue(lv));
  return most;
}

// `att` is kept by address and must outlive the effect. A clone changes no stats of the targets,
// and only the first caster makes one. The end is arranged last, because an effect without
// duration ends right there and needs its undos and auras in place to clear them.
void UnitSkillBuff::Set(int level, const Attribute& att, const std::vector<ObjectDistanceData>& units, UnitBase& caster,
                        bool firstCaster) {
  lv = level;
  att_ = &att;
  caster_ = Caster(&caster);
  for (const ObjectDistanceData& unit : units) wearers_.emplace_back(unit.objectBase);
  bool isClone = att.status_effect_type == SkillStatusEffectType::clone;
  if (!isClone) Apply(caster);
  if (isClone && firstCaster) ShadowCloneJutsu(caster);
  ShowVFX(caster.resource_char, caster.stat.teamType);
  OnExecuteDurationEnd();
}

void UnitSkillBuff::Apply(UnitBase& caster) {
  using enum SkillStatusEffectType;
  switch (att_->status_effect_type) {
    case shield:
      return ApplyShield();
    case knockback:
      return ApplyKnockback();
    case stun:
      return ApplyControl([](HitBase& hit) -> CrowdControlBase& { return hit.ccStun; });
    case freezing:
      return ApplyControl([](HitBase& hit) -> CrowdControlBase& { return hit.ccFreeze; });
    // Damage goes first: it strikes out those who resist, so the control below holds only the
    // rest.
    case electric:
      ApplyDamageOverTime(GroupStatType::electric_rate, GroupStatType::electric_resist_rate, 1,
                          DamageLineType::blue_line_electric);
      return ApplyControl([](HitBase& hit) -> CrowdControlBase& { return hit.ccElectric; });
    case burn:
      return ApplyDamageOverTime(GroupStatType::burn_rate, GroupStatType::burn_resist_rate, 0.5f,
                                 DamageLineType::red_line_burn);
    case cooldown:
      // The caster is left out before anything is applied, so he gets neither the stats nor the
      // aura.
      std::erase_if(wearers_, [&](const Wearer& one) { return one.target.Get() == &caster; });
      CasualBuff();
      if (att_->duration_type == DurationType::none) TakeBack();
      return ReduceCooldowns();
    default:
      return CasualBuff();
  }
}

// Uses a StatParam of its own, so the rows are combined as a group of stats without touching any
// unit.
double UnitSkillBuff::Percent(GroupStatType group) const {
  StatParam param(group);
  for (const auto& stat : att_->stats)
    if (stat.stat_type != StatType::none) param.AddOrUpdateStat(stat.stat_type, stat.GetStatValue(lv), false);
  param.UpdateStat();
  return param.GetFinalValue();
}

// ---- Kinds

void UnitSkillBuff::ApplyShield() {
  // The size depends on the target's own health and defence, so one effect can give different
  // shields; each wearer keeps its own amount for the undo.
  auto amount = [percent = Percent(GroupStatType::defence_absolute)](StatBase& of) {
    return Formula::GetFinalShieldAbsolute(of.GetFinal(GroupStatType::hp_max), of.GetFinal(GroupStatType::defence),
                                           percent);
  };
  for (Wearer& wearer : wearers_) {
    StatBase& stat = wearer.target->GetStatBase();
    wearer.shield = amount(stat);
    stat.shieldDetail.Add(StatSourceType::unit_skill, wearer.shield);
    undo_.push_back([target = wearer.target] {
      if (!target) return;
      StatConsumeDetail& shields = target->GetStatBase().shieldDetail;
      double others = 0;
      for (const auto& buff : Running())
        if (const Wearer* wearer = buff->On(*target)) others += wearer->shield;
      // Damage may have eaten part of the shared pool, so only what exceeds the others' shares
      // goes. If two effects gave 50 and 30 and 60 is left, the end of the first takes 30 and
      // leaves 30; if just 20 were left, nothing would be taken.
      double left = shields.GetShield(StatSourceType::unit_skill);
      if (left > others) shields.Subtract(StatSourceType::unit_skill, left - others);
    });
  }
}

// Each wearer is rolled for separately. No undo is pushed, since the timer has a length of its own
// and may outlast the effect.
void UnitSkillBuff::ApplyKnockback() {
  const auto& settings = GetConfig<GeneralConfig>();
  double percent = Percent(GroupStatType::knockback_rate);
  for (const Wearer& wearer : wearers_) {
    double resist = wearer.target->GetStatBase().GetKnockbackResistValue();
    if (!Formula::Happens(Formula::GetFinalKnockbackRate(percent, resist))) continue;
    CCKnockback& timer = wearer.target->GetHitBase().ccKnockback;
    timer.CrowdControl(settings.knockback_duration());
    timer.Setup(caster_.Obj(), settings.knockback_power());
  }
}

// The timer gets no length here, so the undo is what releases the target, and only if no other
// running effect of the same kind holds it. Two stuns of 2 and 5 seconds begun together hold for
// 5.
void UnitSkillBuff::ApplyControl(CrowdControlBase& (*timer)(HitBase&)) {
  for (const Wearer& wearer : wearers_) {
    timer(wearer.target->GetHitBase()).CrowdControl(CrowdControlBase::UNLIMITED);
    undo_.push_back([target = wearer.target, timer, kind = att_->status_effect_type] {
      if (!target) return;
      bool isHeld = std::any_of(Running().begin(), Running().end(), [&](const auto& buff) {
        return buff->att_->status_effect_type == kind && buff->On(*target);
      });
      if (!isHeld) timer(target->GetHitBase()).Remove();
    });
  }
}

/// Leaves those who resist.
void UnitSkillBuff::ApplyDamageOverTime(GroupStatType rate, GroupStatType resist, float period, DamageLineType line) {
  // Rolled once per target for the whole effect, not for each blow: a rate of 70 against a
  // resistance of 20 is tried at 50. Whoever is struck out gets no aura either.
  double percent = Percent(rate);
  std::erase_if(wearers_, [&](const Wearer& one) {
    return !Formula::Happens(percent - one.target->GetStatBase().GetFinal(resist));
  });
  EveryFrame(disposable, [this, period, line, gathered = 0.0f](float) mutable {
    gathered += GameController::BattleDelta();
    if (gathered < period) return;
    // Starts again from 0 and drops the excess: with a period of 0.5 and steps of 0.2, a blow
    // falls at 0.6 and the next at 1.2. One frame brings one blow at most.
    gathered = 0;
    // Wearers can fall or vanish while the effect runs, and stay in the list, so both are checked
    // at each blow.
    for (const Wearer& wearer : wearers_)
      if (wearer.target && wearer.target->GetStatBase().hp() > 0) Hurt(*wearer.target, period, line);
  });
}

void UnitSkillBuff::Hurt(IObjectBase& target, float period, DamageLineType line) {
  bool isCrit = false;
  // Asked anew for each blow, so critical hits vary from one to the next.
  double blow = caster_.GetFinalDamage(target.GetStatBase().elementalType, isCrit);
  // The period turns a rate per second into a blow: 40 becomes 20 with a period of 0.5, twice a
  // second.
  double damage = Formula::GetFinalStatWithMultiply(att_->dot_damage_skill, blow) * period;
  Vec2 head = target.GetPositionCharacter(CharacterPartType::head) + RankShift(target);
  DamageLineController::Show(head, line, damage);
  if (isCrit) DamageLineController::Show(head, DamageLineType::crit_line, damage);
  target.Tint();
  target.beingDamaged = true;
  // Comes last, because a fatal blow sets off what hangs on the target's health.
  target.GetStatBase().TakeDamage(damage);
}

/// Several of a kind count up to the effect's limit, with the value of the strongest that runs.
void UnitSkillBuff::CasualBuff() {
  for (const auto& row : att_->stats) {
    if (row.stat_type == StatType::none) continue;
    for (const Wearer& wearer : wearers_) {
      StatBase& stat = wearer.target->GetStatBase();
      if (!stat.GetStatParam(row.stat_type)) continue;  // a castle lacks some
      stat.UpdateStatMultiplier(row.stat_type, stat.GetStatMultiplier(row.stat_type) + 1, att_->apply_stack_max_count);
      auto strongest = [target = wearer.target, type = row.stat_type] {
        double most = 0;
        for (const auto& buff : Running()) most = std::max(most, buff->StatOn(*target, type));
        return most;
      };
      // The row's own value is compared as well, because this effect doesn't count among the
      // running ones until its first undo is pushed.
      stat.UpdateStat(row.stat_type, std::max(row.GetStatValue(lv), strongest()));
      // With 10 and 25 running and a limit of at least 2, the value is 25 and the count 2. When
      // the 25 ends, 10 and 1 remain; after the last one the value is 0.
      undo_.push_back([target = wearer.target, type = row.stat_type, strongest] {
        if (!target) return;
        StatBase& of = target->GetStatBase();
        of.UpdateStatMultiplier(type, of.GetStatMultiplier(type) - 1);
        of.UpdateStat(type, strongest());
      });
    }
  }
}

void UnitSkillBuff::ReduceCooldowns() {
  for (const Wearer& wearer : wearers_) {
    UnitSkillBase* skills = wearer.target->unitSk();
    // Targets without skills, for which this is null, are passed over.
    if (!skills) continue;
    // A stat of 80 gives a share of 0.2, which takes 2 seconds off a cooldown of 10; a stat of 100
    // takes nothing. The share applies to the full length, not to what is left.
    double share = (100 - wearer.target->GetStatBase().GetFinal(GroupStatType::skill_cooldown_time)) / 100;
    for (UnitSkillBaseData& skill : skills->skills)
      if (skill.cfg->skill_category_type == UnitSkillCategoryType::active)
        skill.cooldown->ReduceCooldown(static_cast<float>(share) * skill.cooldown->GetDuration());
  }
}

/// A copy of the caster fights beside him. Both have half of his health.
void UnitSkillBuff::ShadowCloneJutsu(UnitBase& caster) {
  Vec2 place = caster.GetPositionCharacter(CharacterPartType::left_hand);
  Ref<UnitBase> clone;
  if (caster.stat.teamType == TeamType::team)
    clone = &AllyController::instance->SpawnAlly(
        {.item_index = caster.index_item(),
         .pos = place,
         .isCostUnitCapacity = false,
         .applyCooldown = false,
         .customize_spawn_vfx = VFXType::vfx_spawn_hashashin_assassin_01_activeskill_clone});
  else
    clone = &MonsterController::instance->SpawnMonster({.item_index = caster.index_item(),
                                                        .posTower = place,
                                                        .applyVfxSpawn = false,
                                                        .customizeElementalType = caster.stat.elementalType});
  constexpr Color dusk = Color::Hex(0x4a2160);
  // Set after the spawn, since InitVisual puts the colour back to plain. The line below removes it
  // when the clone falls.
  clone->skeleton->color = dusk;
  clone->isAliveRx.OnChange(clone->showing, [clone] { clone->skeleton->color = {}; });
  // Reckoned before the caster pays: from 200, 100 is taken and the clone is set to 100.
  double half = caster.stat.hp() * 0.5;
  caster.stat.TakeDamage(half);
  clone->stat.SetHP(half);
  // The clone goes by way of its health, so it dies like any unit instead of just disappearing. It
  // may already be gone by then.
  undo_.push_back([clone] {
    if (clone) clone->stat.SetHP(0);
  });
}

/// A shield's goes with the shield, the others with their wearer or the effect.
void UnitSkillBuff::ShowVFX(const std::string& resource_char, TeamType team) {
  bool isShield = att_->status_effect_type == SkillStatusEffectType::shield;
  VFXCategoryType category = SkillStatusEffectTypeExt::ToCategoryType(att_->status_effect_type, team);
  CharacterPartType part = SkillStatusEffectTypeExt::ToPartType(att_->status_effect_type);
  for (Wearer& wearer : wearers_) {
    if (!wearer.target) continue;
    // The callbacks below keep this reference into `wearers_`, so the list must not grow or shrink
    // from here on. The removals in Apply are done by now.
    Subscriptions& aura = wearer.aura;
    StatBase& stat = wearer.target->GetStatBase();
    CombatVFXController::ShowAura(resource_char, category, &wearer.target->GetTransformCharacter(part), aura,
                                  wearer.target->GetVfxSize());
    auto endAtNothing = [&aura](double left) {
      if (left <= 0) aura.Clear();
    };
    // Hooked to the aura itself, so clearing the aura also ends the watching.
    stat.hpRx.OnChange(aura, endAtNothing);
    // A used up shield loses its aura while the effect itself may run on.
    if (isShield) stat.shieldDetail.GetShieldRx(StatSourceType::unit_skill).OnChange(aura, endAtNothing);
  }
}

// ---- The end

void UnitSkillBuff::OnExecuteDurationEnd() {
  // The undos run before the effect is marked as over and its subscriptions are dropped.
  auto end = [this] {
    TakeBack();
    OnBuffExpired();
  };
  if (att_->duration_type == DurationType::none) {
    // Applied and taken back within Set. What has its own timer, like a knockback, goes on.
    end();
  } else if (att_->duration_type == DurationType::time) {
    durationRx = att_->duration_time;
    EveryFrame(disposable, [this, end](float) {
      // Counts battle time, as the blows do, so both keep step when the battle's speed changes.
      durationRx -= GameController::BattleDelta();
      if (duration() <= 0) end();
    });
  } else if (att_->duration_type == DurationType::attack_count) {
    // There is no clock here: the effect lasts until the health of one wearer reaches 0, and then
    // ends for all of them.
    for (const Wearer& wearer : wearers_)
      if (wearer.target)
        wearer.target->GetStatBase().hpRx.OnChange(disposable, [end](double hp) {
          if (hp <= 0) end();
        });
  }
}

void UnitSkillBuff::TakeBack() {
  // The list is emptied before the undos run, so On() no longer finds this effect and they see
  // only what others give. A second call finds nothing and does no harm.
  for (auto& undo : std::exchange(undo_, {})) undo();
}

void UnitSkillBuff::OnBuffExpired() {
  over_ = true;
  // Stops the countdown and the blows. The auras have subscriptions of their own for each wearer
  // and are cleared one by one.
  disposable.Clear();
  for (Wearer& wearer : wearers_) wearer.aura.Clear();
  BuffBase::OnBuffExpired();
}
