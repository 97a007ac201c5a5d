#pragma once
#include "game/battle/units/UnitBase.h"

/// Uses the last of its other skills that is ready and would do something, else the basic one.
class EnemySkill : public UnitSkillBase {
 public:
  UnitSkillBaseData* PickSkill() override;

 private:
  bool IsReady(const UnitSkillBaseData& skill) const;
};

/// A monster or boss. Above it hang the icons of its active skills; an arrow on the ground shows how far one that is
/// ready will reach.
class Enemy : public UnitBase {
  FIELDS(UnitBase, mainVisualRange, top, middle)
  void InitSkill(int level, const UnitSkillBase::Rows& skills) override;
  void Initialize(bool costLimit) override;
  Task<> DestroyCharacter(int milliseconds) override;

  // Once it stands on the field: the icons, and the arrow.
  void SetupIconSkill();
  void SetupVisualSkill();
  void DisplayVisualRangeArrow(bool status) { mainVisualRange->SetActive(status); }
  void SetVisualRangeArrow(float size, Vec2 position);

  Ref<Object> mainVisualRange;  // the arrow's root
  Ref<Object> top, middle;      // its head and its shaft

 private:
  void ShowIcon(const UnitSkillBaseData& skill);

  EnemySkill skill_;
};
