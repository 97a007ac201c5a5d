#pragma once
#include <vector>

#include "engine/core/Component.h"
#include "game/data/BattleSkillLevelConfig.h"

class TowerBase;
class UnitBase;

/// One use of a castle's battle skill, on the field until it has done its work. The object is used again for the next
/// one of its kind.
class AbilityBase : public Component {
 public:
  void OnUpdate() override;
  void Setup(TeamType team, const BattleSkillLevelConfigItem& row);

  TeamType teamType = TeamType::undefined;  // who fired it
  const BattleSkillLevelConfigItem* skillLevelConfigItem = nullptr;
  float duration = 0;  // battle time left

 protected:
  /// Seconds on top of the row's own.
  virtual float GetDurationAbilityVisual() const { return 0; }
  virtual void OnSetupAbility() = 0;
  /// Every frame, with battle time.
  virtual void OnUsingAbility(float /*seconds*/) {}
  /// Takes back what it did. Doesn't run when the stage ends before it.
  virtual void OnAbilityExpired() {}
  void Expire();

  /// The living units that it is meant for; never castles.
  std::vector<UnitBase*> Targets() const;
  TowerBase& Castle() const;
};
