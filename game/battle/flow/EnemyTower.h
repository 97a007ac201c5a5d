#pragma once
#include <vector>

#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/TowerBase.h"

/// The castle to bring down. It uses its battle skills by itself. Its fall wins the battle.
class EnemyTower : public TowerBase {
 public:
  void OnUpdate() override;

  /// The skills of that item.
  void SetupAbility(const std::string& item_ref);
  /// Shows them beside it, one below the other.
  void SetupTowerVisualSkill();

  // Of its skills, by their order; one that it doesn't have changes nothing.
  void SetSkillUseCount(int index, int count);
  void SetSkillUsedAll();
  /// Seconds, from now on and after every use.
  void SetSkillCoolDown(float skillTimes);

  std::vector<Keep<AbilityController::AbilityData>> abilities;

 private:
  void OnTowerDestroyed() override;
  bool WantsToUse(AbilityController::AbilityData& ability);
};
