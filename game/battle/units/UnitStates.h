#pragma once
#include <optional>
#include <vector>

#include "engine/base/Geometry.h"
#include "game/app/FSM.h"
#include "game/data/UnitSkillConfig.h"

class UnitBase;

/// What a unit does from frame to frame. Each unit keeps one of every kind.
class UnitState : public FSM_State {
 public:
  explicit UnitState(UnitBase& unit) : unit(unit) {}

 protected:
  /// The movement keeps the battle's time: fast when it is fast, still while it is paused.
  void KeepBattleTime();
  /// Then whoever fights does nothing, so that it goes on as if there had been no pause.
  static bool IsHeld();
  /// Dead or held by crowd control: goes there and answers true.
  bool IsInterrupted();
  /// Monsters use a skill for the sake of what it leaves, whether or not they can hit somebody.
  bool CastsOnFriends();
  UnitBase& unit;
};

/// Waits for somebody to walk to.
class IdleState : public UnitState {
 public:
  using UnitState::UnitState;
  void OnBegin() override;
  void OnUpdate() override;
};

/// Walks to the nearest target until it can be hit.
class MoveState : public UnitState {
 public:
  using UnitState::UnitState;
  void OnBegin() override;
  void OnUpdate() override;

 private:
  static constexpr float OVERLAP_IN_TIMES = 5;  // seconds in which new ones spread out
  void Move();
  void Walk(Vec2 target);
  void NonOverlap();
  const UnitBase* WalkerAround(Vec2 place) const;
};

/// Held or pushed by crowd control.
class HitState : public UnitState {
 public:
  using UnitState::UnitState;
  void OnBegin() override;
  void OnUpdate() override;

 private:
  void UpdateKnockbackPos(Vec2 from, float speed);
};

class DieState : public UnitState {
 public:
  using UnitState::UnitState;
  void OnBegin() override;
};

/// Walks off to its own side, also while the battle is paused.
class RetreatState : public UnitState {
 public:
  using UnitState::UnitState;
  void OnBegin() override;
  void OnUpdate() override;
};

/// Walks back to its own castle.
class ReturnHomeState : public UnitState {
 public:
  using UnitState::UnitState;
  void OnBegin() override;
  void OnUpdate() override;
};

/// The battle is over.
class StandByState : public UnitState {
 public:
  using UnitState::UnitState;
  void OnBegin() override;
  void OnUpdate() override;
};

/// Doesn't leave its place, whatever happens to it; attacks what comes near.
class GateKeeperState : public UnitState {
 public:
  using UnitState::UnitState;
  void OnBegin() override;
  void OnUpdate() override;
};

/// One attack or active skill: its blows land at the moments that its movement marks, one a frame at most.
class AttackState : public UnitState {
 public:
  struct Plan {
    const UnitSkillConfigItem* skill = nullptr;  // null: the unit's current skill
    float timeScaleAnimation = 0;                // 0: as long as one attack takes
    AnimationType attackType = AnimationType::attack;
    bool firstCaster = true;
    bool keepsGate = false;
  };

  using UnitState::UnitState;
  void OnBegin() override;
  void OnUpdate() override;

  std::optional<Plan> next;  // what the coming OnBegin takes

 private:
  void SetHitTimes();
  void ShowEffects();
  /// Those whom a blow would reach now; it goes to the first one.
  std::vector<struct ObjectAttackData> TakeAim() const;
  void Attack();
  void AttackEnemy();
  void Buff();
  void FinishAttackState();
  /// Goes on attacking without a step in between, in the endless mode.
  bool AttacksAgain();

  Plan plan_;
  const UnitSkillConfigItem* currentSk_ = nullptr;
  std::vector<float> durationHits_;
  size_t currentHitIndex_ = 0;
  float currTime_ = 0, length_ = 0, delayStartActiveSkill_ = 0;
};

struct UnitStates {
  explicit UnitStates(UnitBase& unit)
      : idle(unit),
        move(unit),
        hit(unit),
        die(unit),
        retreat(unit),
        returnHome(unit),
        standBy(unit),
        gateKeeper(unit),
        attack(unit) {}
  IdleState idle;
  MoveState move;
  HitState hit;
  DieState die;
  RetreatState retreat;
  ReturnHomeState returnHome;
  StandByState standBy;
  GateKeeperState gateKeeper;
  AttackState attack;
};
