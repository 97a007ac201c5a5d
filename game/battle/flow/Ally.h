#pragma once
#include "game/battle/units/UnitBase.h"
#include "game/battle/units/UnitSkillBase.h"

/// Only the basic skill comes by itself; the active one is cast on the player's word.
class AllySkill : public UnitSkillBase {
 public:
  UnitSkillBaseData* PickSkill() override;
};

/// One of the player's units.
class Ally : public UnitBase {
 public:
  void InitSkill(int level, const std::vector<const UnitSkillConfigItem*>& skills) override;
  Task<> DestroyCharacter(int milliseconds) override;

 private:
  AllySkill skill_;
};
