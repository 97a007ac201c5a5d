#pragma once
#include <functional>
#include <list>
#include <vector>

#include "game/battle/units/BuffBase.h"
#include "game/battle/units/Caster.h"
#include "game/data/StatEnums.h"
#include "game/data/UnitSkillStatusEffectConfig.h"

class UnitBase;

/// What a unit's skill leaves on those it reached: one effect with one end.
class UnitSkillBuff : public BuffBase {
 public:
  using Attribute = UnitSkillStatusEffectConfigItem::Attribute;

  /// `firstCaster` allows a clone.
  void Set(int level, const Attribute& att, const std::vector<ObjectDistanceData>& units, UnitBase& caster,
           bool firstCaster);
  bool IsOver() const { return over_; }
  void OnBuffExpired() override;

 private:
  struct Wearer {
    ObjectRef target;
    Subscriptions aura;
    double shield = 0;
  };
  /// Null for who doesn't wear it, and once it was taken back.
  const Wearer* On(const IObjectBase& target) const;
  double StatOn(const IObjectBase& target, StatType type) const;
  void Apply(UnitBase& caster);
  void ApplyShield();
  void ApplyKnockback();
  void ApplyControl(CrowdControlBase& (*timer)(HitBase&));
  void ApplyDamageOverTime(GroupStatType rate, GroupStatType resist, float period, DamageLineType line);
  void Hurt(IObjectBase& target, float period, DamageLineType line);
  void CasualBuff();
  void ReduceCooldowns();
  void ShadowCloneJutsu(UnitBase& caster);
  void ShowVFX(const std::string& resource_char, TeamType team);
  /// The strength of the effect: its stats of that group.
  double Percent(GroupStatType group) const;
  void TakeBack();
  void OnExecuteDurationEnd();

  const Attribute* att_ = nullptr;
  std::list<Wearer> wearers_;
  Caster caster_;
  std::vector<std::function<void()>> undo_;
  bool over_ = false;
};
