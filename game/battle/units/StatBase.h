#pragma once
#include <algorithm>
#include <array>

#include "engine/base/OrderedMap.h"
#include "engine/core/Event.h"
#include "game/data/StatEnums.h"
#include "game/meta/StatParam.h"

/// What absorbs damage before the health does: one pool for each source.
class StatConsumeDetail {
 public:
  StatConsumeDetail();

  const Observable<double>& GetShieldRx(StatSourceType type) const { return Pool(type); }
  double GetShield(StatSourceType type) const { return Pool(type).Get(); }
  /// All pools together.
  const Observable<double>& shieldRx() const { return sum_; }
  double shield() const;

  void Add(StatSourceType type, double value) { Pool(type) += value; }
  /// Not below 0.
  void Subtract(StatSourceType type, double value);
  /// What the pools leave of it, in their order.
  double TakeDamage(double damage);
  double TakeDamage(StatSourceType type, double damage);
  void ResetValue();

 private:
  static constexpr int pools = 3;
  Rx<double>& Pool(StatSourceType type) { return pools_[static_cast<size_t>(type)]; }
  const Rx<double>& Pool(StatSourceType type) const { return pools_[static_cast<size_t>(type)]; }
  std::array<Rx<double>, pools> pools_;
  Observable<double> sum_;
};

/// The stats, the health and the shields of whatever stands on the field, and what targeting wants to know of it.
class StatBase {
 public:
  using Stats = OrderedMap<StatType, double>;

  StatBase() = default;
  StatBase(const StatBase&) = delete;
  virtual ~StatBase() = default;

  virtual void TakeDamage(double damage) = 0;
  virtual double GetKnockbackResistValue() const { return 0; }
  virtual double GetFreezeResistValue() const { return 0; }
  /// Null for a group that it doesn't have.
  StatParam* GetStatParam(GroupStatType group_type);
  StatParam* GetStatParam(StatType stat_type);
  double GetFinal(GroupStatType group_type);

  /// One source, at once. Groups that it doesn't have are passed over.
  virtual void UpdateStat(StatType stat_type, double val);
  /// Many sources; each group is worked out once.
  void AddStat(const Stats& stats);
  double GetStatMultiplier(StatType stat_type);
  void UpdateStatMultiplier(StatType stat_type, double multiplier, double limitMultiplier = -1);

  double hp() const { return hpRx.Get(); }
  /// Held between 0 and the most it can have.
  void SetHP(double value);
  void AddHP(double value) { SetHP(hp() + value); }

  Rx<double> hpRx;
  StatConsumeDetail shieldDetail;
  Event<double> cmdTakeDamage;  // with the health that the hit would leave, below 0 too
  BulletType rangeType = {};
  TeamType teamType = {};
  CharacterType charType = {};
  ElementalType elementalType = {};

 protected:
  /// One of its stats, which can also be found by its group.
  struct Param : StatParam {
    Param(StatBase& set, GroupStatType group) : StatParam(group) { set.params_.at(static_cast<size_t>(group)) = this; }
  };
  virtual StatParam& MaxHP() = 0;
  void ResetParams();
  void Lose(double damage);

 private:
  std::array<StatParam*, 32> params_{};  // by group, null where it has none
};

/// Of a unit. Its defence is a shield that is filled once.
class UnitStatBase : public StatBase {
 public:
  static constexpr float RECOVER_PER_DURATION = 0.5f;

  /// For a new life: nothing of the one before stays.
  void InitStat(BulletType range, TeamType team, CharacterType type, ElementalType element, const Stats& stats);
  /// To another level, in full health. What it was given in this life stays.
  void Rise(const Stats& stats);
  /// What changes nothing in a battle, such as the price of the unit, is passed over.
  void UpdateStat(StatType stat_type, double val) override;
  void TakeDamage(double damage) override;
  double GetKnockbackResistValue() const override { return knock_back_resist.GetFinalValue(); }
  double GetFreezeResistValue() const override { return freeze_resist.GetFinalValue(); }
  /// Every frame, with battle time. The dead don't recover.
  void RecoverHP(float seconds);

  double hpMax() const { return max_hp.GetFinalValue(); }
  /// Seconds of battle time.
  float timePerHit() const;
  /// 0 for one who is slowed to a halt, or by more.
  float walkSpeed() const { return static_cast<float>(std::max(0.0, mov_spd.GetFinalValue())); }

  Param atk_power{*this, GroupStatType::attack_power}, max_hp{*this, GroupStatType::hp_max},
      atk_spd{*this, GroupStatType::atk_spd}, mov_spd{*this, GroupStatType::move_spd},
      defense_shield{*this, GroupStatType::defence}, range_distance{*this, GroupStatType::range_distance},
      skill_cooldown_time{*this, GroupStatType::skill_cooldown_time}, crit_dmg{*this, GroupStatType::crit_dmg},
      crit_rate{*this, GroupStatType::crit_rate}, knock_back_rate{*this, GroupStatType::knockback_rate},
      knock_back_resist{*this, GroupStatType::knockback_resist}, production_cost{*this, GroupStatType::production_cost},
      production_time{*this, GroupStatType::production_time}, freeze_rate{*this, GroupStatType::freeze_rate},
      freeze_resist{*this, GroupStatType::freeze_resist}, slow_rate{*this, GroupStatType::slow_rate},
      slow_resist{*this, GroupStatType::slow_resist_rate}, stun_rate{*this, GroupStatType::stun_rate},
      stun_resist_rate{*this, GroupStatType::stun_resist_rate}, electric_rate{*this, GroupStatType::electric_rate},
      electric_resist_rate{*this, GroupStatType::electric_resist_rate}, burn_rate{*this, GroupStatType::burn_rate},
      burn_resist_rate{*this, GroupStatType::burn_resist_rate}, hp_recovery{*this, GroupStatType::hp_recovery};

 protected:
  StatParam& MaxHP() override { return max_hp; }

 private:
  float timeRecoverHP_ = 0;
};

/// Of a castle, with its food. Its shields are never asked.
class TowerStatBase : public StatBase {
 public:
  void InitStat(TeamType team, CharacterType type, const Stats& stats);
  void TakeDamage(double damage) override { Lose(damage); }
  // Every frame, with battle time: food first.
  void RecoverFoodCapacity(float seconds);
  void RecoverHP(float seconds);

  double food_capacity() const { return foodCapacityRx.Get(); }
  // Whoever spends asks first.
  void SetFood(double val) { foodCapacityRx = val; }
  void AddFood(double val) { foodCapacityRx += val; }
  void SubtractFood(double val) { foodCapacityRx -= val; }
  bool IsCapacityFull() const { return food_capacity() == food_storage.GetFinalValue(); }

  Rx<double> foodCapacityRx;
  Param food_storage{*this, GroupStatType::food_storage}, food_production{*this, GroupStatType::food_production},
      food_unit_looting{*this, GroupStatType::food_unit_looting}, atk_power{*this, GroupStatType::attack_power},
      hp_max{*this, GroupStatType::hp_max}, atk_spd{*this, GroupStatType::atk_spd},
      move_spd{*this, GroupStatType::move_spd}, defence{*this, GroupStatType::defence},
      range_distance{*this, GroupStatType::range_distance},
      skill_cooldown_time{*this, GroupStatType::skill_cooldown_time},
      production_cost{*this, GroupStatType::production_cost}, production_time{*this, GroupStatType::production_time},
      knockback_rate_per{*this, GroupStatType::knockback_rate},
      knockback_rate_resist{*this, GroupStatType::knockback_resist},
      unit_production_limit{*this, GroupStatType::unit_production_limit},
      start_skill_cooldown_time{*this, GroupStatType::skill_start_cooldown_time},
      freeze_rate{*this, GroupStatType::freeze_rate}, freeze_resist{*this, GroupStatType::freeze_resist},
      slow_rate{*this, GroupStatType::slow_rate}, slow_resist{*this, GroupStatType::slow_resist_rate},
      stun_rate{*this, GroupStatType::stun_rate}, stun_resist_rate{*this, GroupStatType::stun_resist_rate},
      electric_rate{*this, GroupStatType::electric_rate},
      electric_resist_rate{*this, GroupStatType::electric_resist_rate}, burn_rate{*this, GroupStatType::burn_rate},
      burn_resist_rate{*this, GroupStatType::burn_resist_rate}, hp_recovery{*this, GroupStatType::hp_recovery};

 protected:
  StatParam& MaxHP() override { return hp_max; }
};
