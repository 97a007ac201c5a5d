#include "game/battle/units/UnitSkillBuff.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/units/Formula.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/DamageLineController.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/StatTypeExtensions.h"

void UnitSkillBuff::Set(int level, const Attribute& att, const Targets& units, UnitBase& caster, Subscriptions& battle,
                        bool firstCaster) {
  lv = level;
  att_ = &att;
  battle_ = &battle;
  caster_ = CasterStats::Of(caster.stat);
  for (const ObjectDistanceData& unit : units) targets_.emplace_back(unit.objectBase);
  endsAtOnce_ = att.duration_type == DurationType::none;
  if (att.status_effect_type != SkillStatusEffectType::clone) {
    Apply(caster);
  } else if (firstCaster) {
    ShadowCloneJutsu(caster);
  }
  ShowAuras(caster);
  if (endsAtOnce_) End();
}

void UnitSkillBuff::Apply(UnitBase& caster) {
  using enum SkillStatusEffectType;
  switch (att_->status_effect_type) {
    case shield:
      ApplyShield();
      break;
    case knockback:
      ApplyKnockback(caster);
      break;
    case stun:
      ApplyControl([](HitBase& hit) -> CrowdControlBase& { return hit.ccStun; });
      break;
    case freezing:
      ApplyControl([](HitBase& hit) -> CrowdControlBase& { return hit.ccFreeze; });
      break;
    case electric:
      ApplyDamageOverTime(GroupStatType::electric_rate, GroupStatType::electric_resist_rate, 1,
                          DamageLineType::blue_line_electric);
      break;
    case burn:
      ApplyDamageOverTime(GroupStatType::burn_rate, GroupStatType::burn_resist_rate, 0.5f,
                          DamageLineType::red_line_burn);
      break;
    case cooldown:
      std::erase_if(targets_, [&](const ObjectRef& one) { return !one || one.Get() == &caster; });
      ApplyStats();
      ReduceCooldowns();
      break;
    default:
      ApplyStats();
  }
  if (!endsAtOnce_) EndLater({});
}

double UnitSkillBuff::Percent(GroupStatType group) const {
  StatParam param(group);
  for (const auto& stat : att_->stats)
    if (stat.stat_type != StatType::none) param.AddOrUpdateStat(stat.stat_type, stat.GetStatValue(lv), false);
  param.UpdateStat();
  return param.GetFinalValue();
}

// ---- Kinds

void UnitSkillBuff::ApplyShield() {
  double percent = Percent(GroupStatType::defence_absolute);
  for (const ObjectRef& target : targets_) {
    StatBase& stat = target->GetStatBase();
    auto amount = [percent](StatBase& of) {
      return Formula::GetFinalShieldAbsolute(of.GetFinal(GroupStatType::hp_max), of.GetFinal(GroupStatType::defence),
                                             percent);
    };
    stat.shieldDetail.Add(StatSourceType::unit_skill, amount(stat));
    undo_.push_back([target, amount] {
      if (target && target->GetStatBase().hp() > 0)
        target->GetStatBase().shieldDetail.Subtract(StatSourceType::unit_skill, amount(target->GetStatBase()));
    });
  }
}

void UnitSkillBuff::ApplyKnockback(UnitBase& caster) {
  const auto& settings = GetConfig<GeneralConfig>();
  double percent = Percent(GroupStatType::knockback_rate);
  for (const ObjectRef& target : targets_) {
    if (!Formula::Happens(Formula::GetFinalKnockbackRate(percent, target->GetStatBase().GetKnockbackResistValue())))
      continue;
    CCKnockback& timer = target->GetHitBase().ccKnockback;
    timer.CrowdControl(settings.knockback_duration());
    timer.Setup(&caster.Obj(), settings.knockback_power());
  }
}

void UnitSkillBuff::ApplyControl(CrowdControlBase& (*timer)(HitBase&)) {
  for (const ObjectRef& target : targets_) {
    timer(target->GetHitBase()).CrowdControl(CrowdControlBase::UNLIMITED);
    undo_.push_back([target, timer] {
      if (target) timer(target->GetHitBase()).Remove();
    });
  }
}

void UnitSkillBuff::ApplyDamageOverTime(GroupStatType rate, GroupStatType resist, float period, DamageLineType line) {
  double percent = Percent(rate);
  std::erase_if(targets_, [&](const ObjectRef& target) {
    return !Formula::Happens(percent - target->GetStatBase().GetFinal(resist));
  });
  if (att_->status_effect_type == SkillStatusEffectType::electric)
    ApplyControl([](HitBase& hit) -> CrowdControlBase& { return hit.ccElectric; });
  for (const ObjectRef& target : targets_) {
    EveryFrame(disposable, [this, target, period, line, gathered = 0.0f](float) mutable {
      if (!target || target->GetStatBase().hp() <= 0) return;
      gathered += GameController::BattleDelta();
      if (gathered < period) return;
      gathered = 0;
      StatBase& stat = target->GetStatBase();
      bool isCrit = false;
      double damage =
          Formula::GetFinalStatWithMultiply(att_->dot_damage_skill, caster_.Roll(stat.elementalType, isCrit)) * period;
      Vec2 head = target->GetPositionCharacter(CharacterPartType::head);
      target->Tint();
      target->beingDamaged = true;
      DamageLineController::Show(head, line, damage);
      if (isCrit) DamageLineController::Show(head, DamageLineType::crit_line, damage);
      stat.TakeDamage(damage);
    });
  }
}

void UnitSkillBuff::ApplyStats() {
  for (const auto& row : att_->stats) {
    if (row.stat_type == StatType::none || row.stat_type == StatType::undefined) continue;
    for (const ObjectRef& target : targets_) {
      StatBase& stat = target->GetStatBase();
      if (!stat.GetStatParam(row.stat_type)) continue;  // a castle lacks some
      stat.UpdateStatMultiplier(row.stat_type, stat.GetStatMultiplier(row.stat_type) + 1, att_->apply_stack_max_count);
      stat.UpdateStat(row.stat_type, row.GetStatValue(lv));
      undo_.push_back([target, type = row.stat_type] {
        if (!target) return;
        StatBase& of = target->GetStatBase();
        double left = of.GetStatMultiplier(type) - 1;
        of.UpdateStatMultiplier(type, left);
        if (left <= 1) of.UpdateStat(type, 0);  // others of its kind may still last
      });
    }
  }
}

void UnitSkillBuff::ReduceCooldowns() {
  for (const ObjectRef& target : targets_) {
    UnitSkillBase* skills = target->unitSk();
    if (!skills) continue;
    auto share = static_cast<float>((100 - target->GetStatBase().GetFinal(GroupStatType::skill_cooldown_time)) / 100);
    for (UnitSkillBaseData& skill : skills->skills)
      if (skill.cfg->skill_category_type == UnitSkillCategoryType::active)
        skill.cooldown->ReduceCooldown(share * skill.cooldown->GetDuration());
  }
}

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
  clone->skeleton->color = dusk;
  double half = caster.stat.hp() * 0.5;
  caster.stat.TakeDamage(half);
  clone->stat.SetHP(half);
  EndLater([clone] {
    if (clone) clone->stat.SetHP(0);
  });
}

void UnitSkillBuff::ShowAuras(UnitBase& caster) {
  VFXCategoryType category = SkillStatusEffectTypeExt::ToCategoryType(att_->status_effect_type, caster.stat.teamType);
  CharacterPartType part = SkillStatusEffectTypeExt::ToPartType(att_->status_effect_type);
  for (const ObjectRef& target : targets_)
    if (target)
      CombatVFXController::ShowAura(caster.resource_char, category, &target->GetTransformCharacter(part), disposable);
}

// ---- The end

void UnitSkillBuff::EndLater(std::function<void()> undo) {
  if (undo) undo_.push_back(std::move(undo));
  if (att_->duration_type == DurationType::time) {
    durationRx = att_->duration_time;
    EveryFrame(disposable, [this](float) {
      durationRx -= GameController::BattleDelta();
      if (duration() <= 0) End();
    });
  } else if (att_->duration_type == DurationType::attack_count) {
    for (const ObjectRef& target : targets_)
      if (target)
        target->GetStatBase().hpRx.Subscribe(disposable, [this](double hp) {
          if (hp <= 0) End();
        });
  }
}

void UnitSkillBuff::End() {
  if (std::exchange(over_, true)) return;
  Keep<UnitSkillBuff> keep(this);
  for (auto& undo : std::exchange(undo_, {})) undo();
  OnBuffExpired();
}

void UnitSkillBuff::OnBuffExpired() {
  over_ = true;
  disposable.Clear();
  BuffBase::OnBuffExpired();
}
