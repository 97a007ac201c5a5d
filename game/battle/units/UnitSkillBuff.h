#pragma once
#include <set>

#include "game/battle/units/BuffBase.h"
#include "game/battle/units/BulletBase.h"
#include "game/data/UnitSkillStatusEffectConfig.h"

class UnitBase;

/// What a unit's skill leaves on those it reached: one effect with one end.
class UnitSkillBuff : public BuffBase {
 public:
  using Attribute = UnitSkillStatusEffectConfigItem::Attribute;
  using Targets = std::vector<ObjectDistanceData>;

  /// `battle` ends it in any case. `firstCaster` allows a clone.
  void Set(int level, const Attribute& att, const Targets& units, UnitBase& caster, Subscriptions& battle,
           bool firstCaster);
  bool IsOver() const { return over_; }
  void OnBuffExpired() override;

 private:
  struct Taken {
    ObjectRef target;
    double amount = 0;  // what it got
  };
  void Apply(UnitBase& caster);
  void ApplyShield();
  void ApplyKnockback(UnitBase& caster);
  void ApplyControl(CrowdControlBase& (*timer)(HitBase&));
  void ApplyDamageOverTime(GroupStatType rate, GroupStatType resist, float period, DamageLineType line);
  void ApplyStats();
  void ReduceCooldowns();
  void ShadowCloneJutsu(UnitBase& caster);
  void ShowAuras(UnitBase& caster);
  /// The strength of the effect: its stats of that group.
  double Percent(GroupStatType group) const;
  /// When its time is over: `undo`, then the end.
  void EndLater(std::function<void()> undo);
  void End();

  const Attribute* att_ = nullptr;
  Subscriptions* battle_ = nullptr;
  std::vector<ObjectRef> targets_;
  CasterStats caster_;
  std::vector<std::function<void()>> undo_;
  bool over_ = false, endsAtOnce_ = false;
};
