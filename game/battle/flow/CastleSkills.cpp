/*
 * Carries out the skills that a castle can use, one class for each, all driven by the row in
 * skillLevelConfigItem. OnSetupAbility prepares or applies the effect, OnUsingAbility moves it on
 * by the seconds passed, and OnAbilityExpired takes back what lasted. The arrows and the sword
 * count down to one strike and then call Expire themselves, and the tornado does so at its goal.
 * Shield and buff act at once and remember whom they reached, so that the end undoes it for the
 * same units. The capacity skill is a single purchase with nothing to undo.
 */
#include <deque>
#include <limits>

#include "game/battle/flow/AbilityBase.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/TargetQueries.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/DamageLineController.h"
#include "game/battle/view/Ranks.h"
#include "game/data/AudioEnums.h"
#include "game/data/CastleSkillKind.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/EffectEnums.h"
#include "game/data/Formula.h"
#include "game/data/StatEnums.h"

namespace {

/// The stat that a skill brings, at its lowest level.
double StatValue(const BattleSkillLevelConfigItem& row) { return row.GetStatValue(row.level_min); }

// The spark and the damage number are given plain positions, so the rank shift is added to them by
// hand; the blood is tied to the target's transform instead. Its flip is the negative of the
// target's, which turns it against the way the target faces.
void ShowHit(IObjectBase& target, VFXType spark, DamageLineType line, double damage) {
  target.Tint();
  const Vec2 shift = RankShift(target);
  CombatVFXController::ShowParticle(
      {.vfxType = spark, .pos = target.GetPositionCharacter(CharacterPartType::body) + shift});
  CombatVFXController::ShowSkeleton({.vfxType = VFXType::vfx_skeleton_blood,
                                     .target = &target.GetTransformCharacter(CharacterPartType::body),
                                     .size = target.GetVfxSize(),
                                     .flipValue = -target.ObjectFlipValue()});
  DamageLineController::Show(target.GetPositionCharacter(CharacterPartType::above_head) + shift, line, damage);
}

}  // namespace

/// Arrows rain on everybody in reach, a while after they were shot.
class AbilityArrow : public AbilityBase {
 protected:
  // Longer than the 2.5 seconds to the impact, where OnUsingAbility calls Expire by itself.
  float GetDurationAbilityVisual() const override { return 10; }

  void OnSetupAbility() override {
    const auto& row = *skillLevelConfigItem;
    const TowerStatBase& castle = Castle().stat;
    untilImpact_ = 2.5f;
    // The stat is a member, so what an earlier setup put in has to go before this one adds its
    // own.
    power_.Reset();
    power_.AddOrUpdateStat(row.stat_type, StatValue(row), false);
    // The castle's attack factors join the skill's own stat here, at the shot, and aren't asked
    // for again at the impact. UpdateStat follows once the last of them is in.
    for (const auto& factor : castle.atk_power.GetFactors()) power_.AddOrUpdateStat(factor.type, factor.value, false);
    power_.UpdateStat();
    // Kept for the impact, so that the strike covers the same reach as the arrows shown now.
    range_ = Castle().ReachOf(row);
    // Both ends start at the castle's own x; GetDistancePos then spreads them by direction and
    // range.
    float from = object().Position().x, to = from;
    TargetQueries::GetDistancePos(row.range_direction_type, from, to, range_);
    CombatVFXController::ShowArrows(teamType, from, to);
  }

  // Targets are looked up at the impact and not at the shot: whoever has left the range by then is
  // spared, and whoever has entered it is hit. All of them take the same damage, with no look at
  // their defence here.
  void OnUsingAbility(float seconds) override {
    untilImpact_ -= seconds;
    if (untilImpact_ > 0) return;
    const double damage = power_.GetFinalValue();
    for (auto& [target, distance] : TargetQueries::EnemyInRange(*skillLevelConfigItem, object().Position().x, range_)) {
      target->GetStatBase().TakeDamage(damage);
      ShowHit(*target, VFXType::hit_impact_advance, DamageLineType::ability_arrow_line, damage);
    }
    CameraController::instance->ShakeCamera();
    // The countdown stays below zero from now on, so without this the next call would strike
    // again.
    Expire();
  }

 private:
  StatParam power_{GroupStatType::attack_power};
  float untilImpact_ = 0, range_ = 0;
};
COMPONENT(AbilityArrow);

/// A sword from the sky takes a share of everybody's health. It waits for a while when nobody is there.
class AbilityHammer : public AbilityBase {
 protected:
  float GetDurationAbilityVisual() const override { return 3; }

  // Shows the sword over the middle of the stretch it covers. With from at 10 and to at 16 it
  // stands at x 13 and is 6 wide.
  void OnSetupAbility() override {
    untilImpact_ = 0.66f;
    const auto& row = *skillLevelConfigItem;
    const Vec2 place = object().Position();
    float from = place.x, to = from;
    TargetQueries::GetDistancePos(row.range_direction_type, from, to, row.range_distance);
    CombatVFXController::ShowSword(teamType, {(from + to) / 2, place.y}, to - from);
  }

  void OnUsingAbility(float seconds) override {
    untilImpact_ -= seconds;
    if (untilImpact_ > 0) return;
    auto targets = TargetQueries::EnemyInRange(*skillLevelConfigItem, object().Position().x);
    // Leaves without Expire, so the skill stays armed. The countdown is already over, and each
    // further call looks for targets again until somebody is there.
    if (targets.empty()) return;
    for (auto& [target, distance] : targets) {
      StatBase& stat = target->GetStatBase();
      // Worked out for each target from its own maximum health and defence, so a big unit loses
      // more than a small one to the same skill value.
      const double damage = Formula::GetFinalDamageAttackPowerAbsolute(stat.GetFinal(GroupStatType::hp_max),
                                                                       stat.GetFinal(GroupStatType::defence),
                                                                       StatValue(*skillLevelConfigItem));
      stat.TakeDamage(damage);
      // A unit whose skeleton is inactive still takes the damage above; only the effects are left
      // out.
      if (target->isSkeletonActive)
        ShowHit(*target, stat.teamType == TeamType::team ? VFXType::hit_impact_ally : VFXType::hit_impact,
                DamageLineExtension::ToDamageLineType(stat.teamType), damage);
    }
    CameraController::instance->ShakeCamera();
    Expire();
  }

 private:
  float untilImpact_ = 0;
};
COMPONENT(AbilityHammer);

/// Runs to the other castle and takes everybody along whom it meets.
class AbilityTornado : public AbilityBase {
 protected:
  // No span of time is meant to end the run; OnUsingAbility ends it at the goal.
  float GetDurationAbilityVisual() const override { return std::numeric_limits<float>::max(); }
  void OnSetupAbility() override {
    CombatVFXController::ShowSkeleton({.vfxType = KindOf(SkillType::range_knockback).LookOf(teamType),
                                       .target = &object(),
                                       .follows = true,
                                       .disposable = &showing});
  }

  void OnUsingAbility(float seconds) override {
    constexpr float speed = 10, reach = 3, arrival = 1;
    const auto& row = *skillLevelConfigItem;
    // A skill aimed at the player's units runs to the player's castle, on the left. The movement
    // below takes its direction from range_direction_type instead, so the two columns of a row
    // have to agree.
    const bool goesLeft = row.apply_target == ApplyTargetType::all_ally_unit;
    const float goal = Goal(), x = object().Position().x;
    // Nearness alone isn't enough, as a long frame can jump across the goal. From 1.2 before it, a
    // frame of 0.25 seconds moves 2.5 and ends 1.3 behind it, outside the arrival distance of 1;
    // the second test catches that.
    if (std::abs(goal - x) <= arrival || (goesLeft ? x < goal : x > goal)) return Expire();
    object().SetPosition(object().Position() + Way(row.range_direction_type) * speed * seconds);
    const Vec2 place = GameController::instance->LimitPos(object().Position(), true);  // a long frame goes further
    // The reach grows with the game's speed: at a factor of 2 it is 6 instead of 3. A caught unit
    // is set onto the tornado's place, so it is within reach again on the next call and travels
    // along.
    for (UnitBase* unit : Catchable()) {
      if (std::abs(unit->GetCharPosition().x - object().Position().x) >=
          reach * GameController::instance->SpeedFactor())
        continue;
      unit->SetCharPosition(place);
      // Has no end of its own, because nobody knows how long the ride takes. OnAbilityExpired must
      // remove it, or the unit would stay caught.
      unit->hit.ccTornado.CrowdControl(CrowdControlBase::UNLIMITED);
    }
  }

  // No list of caught units is kept, so the control is removed from all that could have been
  // caught, whether they were or not.
  void OnAbilityExpired() override {
    for (UnitBase* unit : Catchable()) unit->hit.ccTornado.Remove();
    CombatVFXController::ShowParticle({.vfxType = VFXType::vfx_skeleton_tornado_end, .pos = object().Position()});
  }

 private:
  // The x to run to: the castle of the side that the skill is aimed at. For any other target it is
  // the tornado's own x, which counts as arrived, so the skill expires on its first call.
  float Goal() const {
    const auto& towers = *TowerController::instance;
    auto place = [](const TowerBase& castle) { return castle.GetPositionCharacter(CharacterPartType::head).x; };
    if (skillLevelConfigItem->apply_target == ApplyTargetType::all_ally_unit) return place(*towers.towerAlly);
    if (skillLevelConfigItem->apply_target == ApplyTargetType::all_enemy_unit) return place(*towers.towerEnemy);
    return object().Position().x;
  }
  static Vec2 Way(RangeDirectionType type) {
    if (type == RangeDirectionType::right) return {1, 0};
    if (type == RangeDirectionType::left) return {-1, 0};
    return type == RangeDirectionType::center ? Vec2{1, 1} : Vec2{};
  }
  // Used for catching and for releasing alike, so the event's frozen boss is touched by neither.
  std::vector<UnitBase*> Catchable() const {
    std::vector<UnitBase*> units = Targets();
    std::erase_if(units, [](UnitBase* unit) { return unit->stat.charType == CharacterType::event_frozen_boss; });
    return units;
  }
};
COMPONENT(AbilityTornado);

/// Shields everybody by a share of his health, until it is used up or the time is.
class AbilityShield : public AbilityBase {
 protected:
  void OnSetupAbility() override {
    shielded_.clear();
    for (UnitBase* unit : Targets()) Shield(*unit);
  }

  void OnAbilityExpired() override {
    // A unit may be gone before the time is up; its Ref is empty then and there is nothing to take
    // back.
    for (Shielded& one : shielded_)
      if (one.unit) one.unit->stat.shieldDetail.Subtract(StatSourceType::tower_skill, AmountFor(*one.unit));
    shielded_.clear();
  }

 private:
  // A shielded unit with the lifetime of what belongs to it: `look` holds both the visual and the
  // subscription that watches health and shield, so clearing it ends the two together.
  struct Shielded {
    Ref<UnitBase> unit;
    Subscriptions look;
  };

  // Serves both Add and Subtract, since Shielded keeps no amount.
  double AmountFor(const UnitBase& unit) const {
    return Formula::GetFinalShieldAbsolute(unit.stat.hpMax(), unit.stat.defense_shield.GetFinalValue(),
                                           StatValue(*skillLevelConfigItem));
  }

  void Shield(UnitBase& unit) {
    unit.stat.shieldDetail.Add(StatSourceType::tower_skill, AmountFor(unit));
    // The subscription below holds a reference to this element. A deque doesn't move its elements
    // when more are added at the end; a vector would, and the reference would dangle.
    Shielded& one = shielded_.emplace_back(&unit);
    CombatVFXController::ShowSkeleton({.vfxType = LookFor(unit),
                                       .target = &unit.GetTransformCharacter(CharacterPartType::foot),
                                       .follows = true,
                                       .size = unit.GetVfxSize(),
                                       .disposable = &one.look});
    // Takes the visual away as soon as the unit is dead or the shield is used up, ahead of the
    // skill's end. The shield has to be added before this, because an amount of 0 counts as used
    // up.
    Combine(unit.stat.hpRx, unit.stat.shieldDetail.GetShieldRx(StatSourceType::tower_skill))
        .Subscribe(one.look, [&one](double hp, double shield) {
          if (hp == 0 || shield == 0) one.look.Clear();
        });
  }

  // Installed units count as standing on the ground; every other kind of movement gets the look
  // for the air.
  static VFXType LookFor(const UnitBase& unit) {
    const bool onGround = unit.moveType == MoveType::ground || unit.moveType == MoveType::install;
    if (unit.stat.teamType == TeamType::team)
      return onGround ? VFXType::vfx_skeleton_tower_shield_ground : VFXType::vfx_skeleton_tower_shield_air;
    return onGround ? VFXType::vfx_skeleton_tower_shield_ground_enemy : VFXType::vfx_skeleton_tower_shield_air_enemy;
  }

  std::deque<Shielded> shielded_;
};
COMPONENT(AbilityShield);

/// Makes a stat of everybody better, or worse, for its time.
class AbilityBuff : public AbilityBase {
 protected:
  // Only units present now are changed and remembered. Those that arrive later get nothing, and so
  // need nothing taken back.
  void OnSetupAbility() override {
    reached_.clear();
    for (UnitBase* unit : Targets()) {
      unit->stat.UpdateStat(skillLevelConfigItem->stat_type, StatValue(*skillLevelConfigItem));
      reached_.emplace_back(unit);
    }
  }

  // Undoes the buff by updating the same stat to 0 for the remembered units that still exist.
  void OnAbilityExpired() override {
    for (Ref<UnitBase> unit : reached_)
      if (unit) unit->stat.UpdateStat(skillLevelConfigItem->stat_type, 0);
  }

 private:
  std::vector<Ref<UnitBase>> reached_;
};
COMPONENT(AbilityBuff);

/// The player's castle pays, whoever uses it, and holds more food from now on.
class AbilityCapacity : public AbilityBase {
 protected:
  void OnSetupAbility() override {
    auto& level = AbilityController::instance->lvCapacityRx;
    // The price is that of the current level, so it has to be paid before the level goes up; the
    // other way round the next level's price would be charged.
    GameController::instance->GetStatTowerAlly().SubtractFood(skillLevelConfigItem->GetLevelCost(level.Get()));
    level += 1;
  }
};
COMPONENT(AbilityCapacity);
