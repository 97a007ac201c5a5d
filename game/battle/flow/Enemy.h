#pragma once
#include "game/battle/units/UnitBase.h"
#include "game/battle/units/UnitSkillBase.h"

/// Uses the last of its active skills that is ready and would do something, else the basic one.
class EnemySkill : public UnitSkillBase {
 public:
  UnitSkillBaseData* PickSkill() override;

 private:
  bool IsReady(ICoolDown& cooldown, const UnitSkillConfigItem& row);
};

/// A monster or boss. Above it hang the icons of its active skills; an arrow on the ground shows how far one will
/// reach.
class Enemy : public UnitBase {
  FIELDS(UnitBase, mainVisualRange, top, middle)
  void InitSkill(int level, const std::vector<const UnitSkillConfigItem*>& skills) override;
  void Initialize(bool costLimit) override;
  Task<> DestroyCharacter(int milliseconds) override;

  void DisplayVisualRangeArrow(bool status) { mainVisualRange->SetActive(status); }
  void SetVisualRangeArrow(float size, TeamType teamType, Vec2 position);

  Ref<Object> mainVisualRange;  // the arrow's root
  Ref<Object> top, middle;      // its head and its shaft

 private:
  Task<> SetupIconSkill();
  void SetupVisualSkill();

  EnemySkill skill_;
};
