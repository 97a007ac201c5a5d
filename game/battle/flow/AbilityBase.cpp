/*
 * Runs the life of an ability in battle. Setup stores the row, the time left and the place;
 * OnUpdate then counts down and calls OnUsingAbility until Expire ends the ability. Targets and
 * Castle tell whom it concerns, and both rely on what Setup stored.
 */
#include "game/battle/flow/AbilityBase.h"

#include <limits>

#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveGroupMonster.h"
#include "game/battle/units/BattleField.h"
#include "game/battle/units/UnitBase.h"
#include "game/battle/view/CameraController.h"

namespace {

Vec2 PlaceOf(RangeStandardType type) {
  const auto& towers = *TowerController::instance;
  // Read before the switch, so both towers must exist whatever the type is.
  const Vec2 ally = towers.towerAlly->GetFootPosition(), enemy = towers.towerEnemy->GetFootPosition();
  switch (type) {
    case RangeStandardType::ally_tower:
      return ally;
    case RangeStandardType::enemy_tower:
      return enemy;
    case RangeStandardType::camera:
      return {CameraController::instance->Position().x, ally.y};
    case RangeStandardType::map:
      return enemy - ally;
    default:
      return {};
  }
}

}  // namespace

void AbilityBase::Setup(TeamType team, const BattleSkillLevelConfigItem& row) {
  teamType = team;
  // Only the address is kept, so the row must outlive the ability.
  skillLevelConfigItem = &row;
  duration = static_cast<float>(row.GetDurationTime()) + GetDurationAbilityVisual();
  if (row.duration_type == DurationType::mode_infinity_wave) {
    // Taking a frame's seconds from the largest float leaves it unchanged, so the countdown never
    // gets to 0 and the cleared wave ends the ability.
    duration = std::numeric_limits<float>::max();
    WaveGroupMonster::OnEventWaveClear.Subscribe(showing, [this] { Expire(); });
  }
  object().SetPosition(PlaceOf(row.range_std_type));
  OnSetupAbility();
}

void AbilityBase::OnUpdate() {
  const float seconds = GameController::BattleDelta();
  // While no battle time passes, the ability neither acts nor expires.
  if (seconds == 0) return;
  duration -= seconds;
  if (duration > 0)
    OnUsingAbility(seconds);
  else
    Expire();
}

void AbilityBase::Expire() {
  // The hook runs first, before the controller is told to remove the ability.
  OnAbilityExpired();
  AbilityController::instance->RemoveAbility(*this);
}

std::vector<UnitBase*> AbilityBase::Targets() const {
  const ApplyTargetType target = skillLevelConfigItem->apply_target;
  std::vector<UnitBase*> units;
  // Other target types give an empty list. The sides below are fixed: `all_ally_unit` means
  // TeamType::team, whatever `teamType` is.
  if (target != ApplyTargetType::all_ally_unit && target != ApplyTargetType::all_enemy_unit) return units;
  for (auto& [x, unit] :
       BattleSide::Of(target == ApplyTargetType::all_ally_unit ? TeamType::team : TeamType::enemy).Units())
    if (unit->isAlive()) units.push_back(unit);
  return units;
}

TowerBase& AbilityBase::Castle() const { return *TowerController::instance->TowerOf(teamType); }
