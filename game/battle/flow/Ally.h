#pragma once
#include "game/battle/units/UnitBase.h"

/// Only the basic skill comes by itself; the active one is cast on the player's word.
class AllySkill : public UnitSkillBase {
 public:
  UnitSkillBaseData* PickSkill() override;
};

/// One of the player's units.
class Ally : public UnitBase {
 public:
  void InitSkill(int level, const UnitSkillBase::Rows& skills) override;
  Task<> DestroyCharacter(int milliseconds) override;

  bool isGateKeeper = false;  // also when it casts its skill

 private:
  AllySkill skill_;
};
