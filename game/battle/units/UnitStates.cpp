/*
 * Drives a unit from frame to frame: idling, walking, being held by crowd control, dying, going
 * off, and guarding a gate. A state leaves by calling the unit, which switches to the next one, so
 * an update returns straight after such a call. Fighting states look for death first, then for a
 * pause, and only then pick a skill and a target. Steps taken in the fight use the battle's delta,
 * which is zero in a pause, while spreading out, retreating and returning home use the clock's.
 */
#include "game/battle/units/UnitStates.h"

#include "engine/core/Clock.h"
#include "game/base/StaticUtilsMath.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/BattleField.h"
#include "game/battle/units/TargetQueries.h"
#include "game/battle/units/UnitBase.h"
#include "game/data/ConfigManager.h"
#include "game/data/EffectEnums.h"
#include "game/data/GeneralConfig.h"

void UnitState::KeepBattleTime() { unit.skeleton->timeScale = GameController::instance->SpeedFactor(); }

bool UnitState::IsHeld() { return GameController::BattleDelta() == 0; }

// True means that the state has already been left, so the caller must return at once. Death is
// looked at before crowd control, so a dead unit never goes to the hit state. In a pause crowd
// control answers false, and the change comes with the first frame after it.
bool UnitState::IsInterrupted() {
  if (!unit.isAlive())
    unit.Die();
  else if (unit.hit.isCC() && !IsHeld())  // in a pause he would be a step ahead
    unit.ChangeState(unit.states.hit);
  else
    return false;
  return true;
}

// True means that the attack has begun. Without a skill, an effect or somebody to receive it,
// nothing happens and the caller goes on with its own work.
bool UnitState::CastsOnFriends() {
  if (unit.stat.teamType != TeamType::enemy) return false;
  UnitSkillBaseData* skill = unit.sk->PickSkill();
  const auto* effect = skill ? TargetQueries::GetStatusEffect(*skill->cfg) : nullptr;
  if (!effect || TargetQueries::GetTargetsBuff(*effect, unit).empty()) return false;
  unit.Attack({.skill = skill->cfg, .timeScaleAnimation = 1});
  return true;
}

// ---- Idle

void IdleState::OnBegin() { unit.SetAnimation(AnimationType::idle, true, 1); }

void IdleState::OnUpdate() {
  const auto& game = *GameController::instance;
  if (game.isGamePausedRx().Get() || game.IsOver()) return;
  if (IsInterrupted() || CastsOnFriends()) return;
  UnitSkillBaseData* skill = unit.sk->PickSkill();
  if (!skill) return;
  // Somebody already in reach also leads to walking, as only MoveState measures the distance and
  // starts the attack.
  if (TargetQueries::GetNearestEnemy(unit, *skill->cfg, true).objectBase ||
      TargetQueries::ShouldMoveNearTower(unit, *skill->cfg))
    unit.Move();
}

// ---- Move

void MoveState::OnBegin() {
  // WalkerAround counts only units with this type, so it must be set for others to keep clear of
  // this one.
  unit.stateType = MachineStateType::move;
  unit.SetAnimation(AnimationType::move, true, 1);
}

void MoveState::OnUpdate() {
  if (IsHeld()) unit.skeleton->timeScale = 0;
  if (IsInterrupted()) return;
  // Comes after the interruption, so that the dead still leave in a pause. NonOverlap steps by the
  // clock, so units go on spreading out while the battle stands.
  if (IsHeld()) return NonOverlap();
  if (!CastsOnFriends()) Move();
}

void MoveState::Move() {
  UnitSkillBaseData* skill = unit.sk->PickSkill();
  if (!skill) return unit.Idle();
  const UnitSkillConfigItem& row = *skill->cfg;
  bool nearTower = TargetQueries::ShouldMoveNearTower(unit, row);
  Vec2 target = TargetQueries::GetEnemyNearestPosition(unit, row, !nearTower);
  // Only the way along x counts here, and CanHitEnemy decides the rest. The comparison is strict:
  // with a range of 5, a target exactly 5 away is still walked to.
  bool inReach = row.range_distance > std::abs(target.x - unit.GetCharPosition().x);
  if (inReach && TargetQueries::CanHitEnemy(unit, row, true)) return unit.Attack({});
  // The same two questions as in IdleState. If they differed, a unit could switch between idling
  // and walking without getting anywhere.
  if (nearTower || TargetQueries::GetNearestEnemy(unit, row, true).objectBase)
    Walk(target);
  else
    unit.Idle();
  unit.UpdateLayer();
}

void MoveState::Walk(Vec2 target) {
  Vec2 from = unit.GetCharPosition(), way = target - from;
  float step = GameController::BattleDelta() * unit.stat.walkSpeed();
  // The lower bound prevents a division by zero when the unit stands on its target; the move is
  // then zero.
  Vec2 move = way / std::max(Length(way), 0.0001f) * step;
  // Beyond the recognition range the unit keeps to its line, and the sideways part isn't
  // lengthened to make up for it. With a step of 1 and a target 3 across and 4 up, the move is
  // (0.6, 0.8) inside the range and (0.6, 0) outside.
  if (!StaticUtils::IsPointInsideOval(from, GetConfig<GeneralConfig>().GetRecognitionRange(), target)) move.y = 0;
  unit.SetLook(move);
  unit.SetCharPosition(from + move);
  NonOverlap();
}

/// A new one that walks into another steps back from it, or past it when somebody stands there too.
void MoveState::NonOverlap() {
  if (unit.timeAliveSinceSpawn >= OVERLAP_IN_TIMES) return;
  Vec2 body = unit.GetPositionCharacter(CharacterPartType::body);
  const UnitBase* other = WalkerAround(body);
  if (!other) return;
  // Of length one, so multiplied by the clock's delta it gives a push of about one world unit a
  // second, however near the other is.
  Vec2 way = Normalized(other->GetPositionCharacter(CharacterPartType::body) - body);
  constexpr Vec2 aside{0, 15 * 0.0174533f};
  if (WalkerAround(body + way) && !WalkerAround(body + way + aside)) way += aside;
  unit.SetCharPosition(GameController::instance->LimitPos(unit.GetCharPosition() - way * Clock::Delta(), false));
}

// Finds a living, walking unit of the same side whose body lies in the oval around that place, or
// null. The search along x is wider than the oval, because a body may stand beside its foot;
// without that margin some would be missed.
const UnitBase* MoveState::WalkerAround(Vec2 place) const {
  constexpr float bodyFromFoot = 0.5f;  // sideways, at most
  const UnitBase* found = nullptr;
  BattleSide::Of(unit.stat.teamType).Visit(place.x, unit.collisionSize.x + bodyFromFoot, [&](UnitBase& other, float) {
    bool isIn =
        &other != &unit && other.isAlive() && other.stateType == MachineStateType::move &&
        StaticUtils::IsPointInsideOval(place, unit.collisionSize, other.GetPositionCharacter(CharacterPartType::body));
    if (isIn) found = &other;
    return isIn;
  });
  return found;
}

// ---- Hit

void HitState::OnBegin() {
  unit.stateType = MachineStateType::hit;
  unit.SetHitAnimation();
}

void HitState::OnUpdate() {
  if (!unit.isAlive()) return unit.Die();
  if (IsHeld()) return;
  const auto& settings = GetConfig<GeneralConfig>();
  HitBase& hit = unit.hit;
  // The order is a priority: a push goes on even if the unit is stunned as well, and it walks
  // again only when no effect is left. The speed spreads the whole distance over the configured
  // time, so 2 units in 0.5 seconds make 4 units a second.
  if (hit.ccKnockback.IsRunning())
    UpdateKnockbackPos(hit.ccKnockback.From(), hit.ccKnockback.distance / settings.knockback_duration());
  else if (hit.ccTornado.IsRunning() || hit.ccStun.IsRunning() || hit.ccElectric.IsRunning())
    return;
  else if (hit.ccFreeze.IsRunning() || hit.ccFreeze.time > 0)
    UpdateKnockbackPos(hit.ccFreeze.From(), hit.ccFreeze.distance / settings.freeze_knockback_time());
  else
    unit.Move();
}

void HitState::UpdateKnockbackPos(Vec2 from, float speed) {
  // Taken anew each frame from where the unit is now, so it keeps moving straight away from the
  // source.
  Vec2 way = Normalized(unit.GetCharPosition() - from);
  Vec2 position = unit.GetCharPosition() + way * (speed * GameController::BattleDelta());
  unit.SetCharPosition(GameController::instance->LimitPos(position, true));
}

// ---- Leaving

void DieState::OnBegin() {
  unit.SetAnimation(AnimationType::die, false, 1);
  unit.DoFade();
}

void RetreatState::OnBegin() { unit.SetAnimation(AnimationType::move, true, 2); }

void RetreatState::OnUpdate() {
  float side = unit.stat.teamType == TeamType::team ? -1.0f : 1.0f;
  Vec2 step{side * unit.stat.walkSpeed() * Clock::Delta(), 0};
  unit.SetLook(step);
  unit.SetCharPosition(unit.GetCharPosition() + step);
}

void ReturnHomeState::OnBegin() { unit.SetAnimation(AnimationType::move, true, 2); }

void ReturnHomeState::OnUpdate() {
  if (!unit.isAlive()) return unit.Die();
  constexpr float BASE_SPEED = 2;
  TowerBase* home = TowerController::instance->TowerOf(unit.stat.teamType);
  // Without a castle the unit heads for the origin.
  Vec2 target = home ? home->GetFootPosition() : Vec2{}, from = unit.GetCharPosition();
  if (std::abs(target.x - from.x) < 1) return unit.StandBy();
  float step = unit.stat.walkSpeed() * Clock::Delta() * BASE_SPEED;
  // Only x changes, by its share of the straight way: a castle 3 across and 4 down with a step of
  // 1 gives 0.6. The check above leaves at least 1 along x, so the division is never by zero.
  float way = Distance(from, target), x = way <= step ? target.x : from.x + (target.x - from.x) / way * step;
  unit.SetLook({x - from.x, 0});
  unit.SetCharPosition({x, from.y});
}

void StandByState::OnBegin() { unit.SetAnimation(AnimationType::idle, true, 1); }

/// A shot that was under way may still kill.
void StandByState::OnUpdate() {
  if (!unit.isAlive()) unit.Die();
}

// ---- Gate keeper

void GateKeeperState::OnBegin() { unit.SetAnimation(AnimationType::idle, true, 1); }

// Doesn't ask IsInterrupted, so crowd control can't send the keeper to the hit state. Its reach is
// tested as in MoveState, but when nobody can be hit it simply waits.
void GateKeeperState::OnUpdate() {
  if (!unit.isAlive()) return unit.Die();
  if (IsHeld()) return;
  UnitSkillBaseData* skill = unit.sk->PickSkill();
  if (!skill) return;
  const UnitSkillConfigItem& row = *skill->cfg;
  float aim = TargetQueries::GetEnemyNearestPosition(unit, row, true).x;
  if (row.range_distance > std::abs(aim - unit.GetCharPosition().x) && TargetQueries::CanHitEnemy(unit, row, true))
    unit.Attack({.keepsGate = true});
}
