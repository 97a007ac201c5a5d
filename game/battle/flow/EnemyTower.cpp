/*
 * Lets the enemy's castle use its skills by itself. SetupAbility builds the list of abilities,
 * which the icons, the update and the setters all share, so it has to run first. On each update
 * every ability that has cooled down, has uses left and finds its condition met is paid for and
 * passed to AbilityController. The castle's fall wins the stage.
 */
#include "game/battle/flow/EnemyTower.h"

#include "game/app/AudioController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/TargetQueries.h"
#include "game/battle/view/AbilitySkillTowerBase.h"
#include "game/battle/view/CameraController.h"
#include "game/data/AudioEnums.h"
#include "game/data/CastleSkillEnums.h"
#include "game/meta/MissionController.h"
#include "game/meta/SkillController.h"

COMPONENT(EnemyTower);

void EnemyTower::SetupAbility(const std::string& item_ref) {
  abilities.clear();
  for (const auto* row : SkillController::SkillsOf(item_ref)) {
    abilities.emplace_back(new AbilityController::AbilityData(*row, row->use_battle_limit));
    abilities.back()->Begin(stat);
  }
  // Cooldowns follow the game's speed, so a faster battle also brings the skills sooner.
  GameController::instance->gameSpeedRx.Subscribe(showing, [this] {
    for (auto& ability : abilities) ability->SetSpeed(GameController::instance->SpeedFactor());
  });
}

void EnemyTower::SetupTowerVisualSkill() {
  constexpr float posEachTower = 1.2f;
  const Vec2 place = towerBattleSkillTransform->WorldPosition();
  float below = 0;
  for (auto& ability : abilities) {
    TowerController::instance->SpawnAbilitySkill(CameraController::instance->GetCanvasWorld())
        ->Setup(ability, place, below);
    // Puts the icons in a column: offsets 0, 1.2, 2.4 and so on.
    below += posEachTower;
  }
}

void EnemyTower::OnUpdate() {
  TowerBase::OnUpdate();
  if (!isAlive() || isStop) return;
  // Several abilities may go off in the same update. Each one's use and cooldown are settled
  // before its power is released.
  for (auto& ability : abilities) {
    if (!WantsToUse(*ability)) continue;
    ability->useCountRx -= 1;
    ability->cooldown.Restart();
    AbilityController::instance->UsePower(TeamType::enemy, ability->cfg->index_name);
  }
}

/// Skills that strike wait for somebody to strike. The uses of one without a limit count down from -1.
bool EnemyTower::WantsToUse(AbilityController::AbilityData& ability) {
  const auto& row = *ability.cfg;
  const int uses = ability.useCountRx.Get();
  // A limit of 2 runs 2, 1, 0 and then refuses. Without a limit the count goes -1, -2, -3 and
  // passes, because the row still says -1. Zero refuses in either case.
  if (ability.cooldown.IsCooling() || uses == 0 || (uses < 0 && row.use_battle_limit != -1)) return false;
  bool strikes = row.skill_type == SkillType::basic_range_attack || row.skill_type == SkillType::super_range_attack;
  return !strikes || !TargetQueries::EnemyInRange(row, GetFootPosition().x).empty();
}

// An index outside the list is ignored. A skill without a limit that is given 2 stops after two
// uses, when its count reaches 0.
void EnemyTower::SetSkillUseCount(int index, int count) {
  if (index >= 0 && index < std::ssize(abilities)) abilities[static_cast<size_t>(index)]->useCountRx = count;
}
// Zero also stops skills without a limit, as WantsToUse tests for it first.
void EnemyTower::SetSkillUsedAll() {
  for (auto& ability : abilities) ability->useCountRx = 0;
}
void EnemyTower::SetSkillCoolDown(float skillTimes) {
  for (auto& ability : abilities) ability->cooldown.Restart(skillTimes);
}

void EnemyTower::OnTowerDestroyed() {
  AudioController::instance->PlaySound(AudioKey::castle_explosion);
  GameController::instance->WinStage();
  MissionController::UpdateProgress(MissionType::kill_tower, 1, true);
}
