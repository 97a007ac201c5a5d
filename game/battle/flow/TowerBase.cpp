/*
 * Runs a castle: its food and health recover with battle time, hits shake and redden it, and
 * ShowFall plays its end. InitBase ties a chain together: when stat.hpRx reaches 0, isAliveRx
 * turns false, and that calls OnTowerDestroyed, which for the player's castle loses the stage.
 * AllyTower also tells the mercenary missions how much health is left. These subscriptions are
 * held by `showing`.
 */
#include "game/battle/flow/TowerBase.h"

#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "engine/particle/Emitter.h"
#include "game/app/AudioController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/HealthBarController.h"
#include "game/data/AudioEnums.h"
#include "game/data/EffectEnums.h"
#include "game/data/Formula.h"

COMPONENT(AllyTower);

void TowerBase::OnUpdate() {
  const float seconds = GameController::BattleDelta();
  stat.RecoverFoodCapacity(seconds);
  stat.RecoverHP(seconds);
  hit.Step(seconds, Clock::Delta());
  CameraController::Feel(skel->Blow(), GetFootPosition());
}

void TowerBase::InitBase(bool displayHPBar) {
  // Set before the subscriptions below, so they start from a standing castle.
  isAliveRx = true;
  beingDamaged = false;
  stat.hpRx.Subscribe(showing, [this, displayHPBar](double hp) {
    // Comes before the test for the bar, so a castle without one can fall as well.
    if (hp <= 0) isAliveRx = false;  // it never stands up again
    if (!displayHPBar) return;
    HealthBarController::ShowBar({.type = HealthBarType::tower,
                                  .target = hpBarTransform,
                                  .hpRx = stat.hpRx,
                                  .hpMaxRx = stat.hp_max.GetFinalValueRx(),
                                  .duration_display = HealthBarController::ALWAYS,
                                  .elementalType = stat.elementalType,
                                  .teamType = stat.teamType});
  });
  isAliveRx.Subscribe(showing, [this](bool isAlive) {
    if (!isAlive) OnTowerDestroyed();
  });
}

float TowerBase::ReachOf(const BattleSkillLevelConfigItem& skill) const {
  return static_cast<float>(
      Formula::GetFinalStatWithMultiply(stat.range_distance.GetFinalValue(), skill.range_distance));
}

// Looks

void TowerBase::SetupSkeletonAnimation(const std::string& skin) {
  skel->SetSkeleton(skel->skeleton, skin);
  SetAnimation(AnimationType::tower_idle, true, 1);
}

void TowerBase::SetAnimation(AnimationType type, bool loop, float timeScale) {
  // The enum's name is the animation's name, so the skeleton must have animations that are called
  // exactly like the values of AnimationType.
  skel->Play(EnumName(type), loop, timeScale);
}

VFXType TowerBase::GetHitVFXType() const {
  // Takes what follows the last underscore: a skin "castle_03" gives "03" and so
  // vfx_skeleton_hit_tower_03. Without an underscore, npos + 1 wraps to 0 and the whole name is
  // used. A name that no effect has ends at the 01 effect.
  std::string look = skel->skin.substr(skel->skin.rfind('_') + 1);
  return EnumFromName<VFXType>("vfx_skeleton_hit_tower_" + look).value_or(VFXType::vfx_skeleton_hit_tower_01);
}

void TowerBase::SetVisualRangeArrow(float size, Vec2 position) {
  const float way = ObjectFlipValue();
  mainVisualRange->SetWorldPosition(position);
  // For a size of 8 the middle is scaled to 2 and the top sits 4.5 away from it, to the side that
  // the sign of `way` gives.
  middle->SetScale({size * 0.25f, middle->Scale().y});
  top->SetPosition(middle->Position() + Vec2{way * (size * 0.5f + 0.5f), 0});
}

void TowerBase::Tint() {
  ShakePosition(*parentTint, 0.22, {0.1f, 0.04f});
  // Each hit shakes the castle, but one that comes during a flash doesn't start the red again from
  // 0.
  if (!flash_.IsEmpty()) return;  // it goes on
  constexpr float strongest = 100.0f / 255;
  // Red climbs evenly to about 0.39 within 0.2 seconds and then drops to 0 at once.
  Animate(flash_, 0.2, Ease::linear, [this](float t) { skel->added.r = strongest * t; }, [this] { skel->added.r = 0; });
}

void TowerBase::ShowExplosion(bool status) {
  Emitter& blast = *objExplosion->Get<Emitter>();
  status ? blast.Play() : blast.Stop();
}

Task<> TowerBase::ShowFall(double shakeInterval) {
  auto& camera = *CameraController::instance;
  camera.LockCamera();
  camera.SetCameraPosition(GetFootPosition());
  ShowExplosion(true);
  // Three shakes with a wait after each: an interval of 0.5 takes 1.5 seconds until the castle
  // breaks down, one of 1 takes 3.
  for (int i = 0; i < 3; ++i) {
    camera.ShakeCamera();
    co_await Seconds(shakeInterval);
  }
  constexpr float speed = 0.77f;
  SetAnimation(AnimationType::fx_tower_destroyed, false, speed);
  ShowExplosion(false);
  co_await camera.ShowTower(stat.teamType);
  // Just the enemy's castle sends its monsters away. The wait below gives them time to go before
  // the caller shows the result.
  if (stat.teamType == TeamType::enemy) MonsterController::instance->RetreatEnemies();
  constexpr double RETREAT_TIME = 0.75;
  co_await Seconds(RETREAT_TIME);
}

// As a target

Object& TowerBase::GetTransformCharacter(CharacterPartType type) const {
  // Any part that isn't the head gives the foot here, also the body and the skill position.
  // GetPositionCharacter therefore handles those two before it asks this method.
  const bool isHead = type == CharacterPartType::above_head || type == CharacterPartType::head;
  return isHead ? *hpBarTransform : *footTransform;
}

Vec2 TowerBase::GetPositionCharacter(CharacterPartType type) const {
  if (type == CharacterPartType::body) return bodyTransform->WorldPosition();
  if (type == CharacterPartType::tower_battle_skill_position) return towerBattleSkillTransform->WorldPosition();
  return GetTransformCharacter(type).WorldPosition();
}

// The player's

void AllyTower::InitBase(bool displayHPBar) {
  TowerBase::InitBase(displayHPBar);
  // Listens to the maximum as well, because a change of it alters the share of health even when hp
  // stays the same. The cast gives Combine the plain Observable type.
  Combine(static_cast<const Observable<double>&>(stat.hpRx), stat.hp_max.GetFinalValueRx())
      .Subscribe(showing, [](double hp, double most) {
        // Asked for at each change, since the mission may have moved on; it is null when none
        // runs.
        const auto* mission = MercenaryController::instance->TryGetMercenaryAttribute();
        // Compares percent: 300 of 1000 is 30, which meets a condition of 30. The condition's own
        // value is then reported, not the share that was reached.
        if (mission && hp / most * 100 <= mission->condition_value)
          MercenaryController::instance->UpdateProgress(MercenaryConditionType::main_base_hp_remain,
                                                        mission->condition_value);
      });
}

void AllyTower::OnTowerDestroyed() {
  AudioController::instance->PlaySound(AudioKey::castle_explosion);
  GameController::instance->LoseStage();
}
