#pragma once
#include "engine/core/Component.h"

class FSM;

/// What a machine does for a while. Its owner keeps it and may use it again and again.
class FSM_State {
 public:
  virtual ~FSM_State() = default;
  virtual void OnBegin() {}
  virtual void OnUpdate() {}
  /// Those who override it call the base.
  virtual void OnExit() { disposables.Clear(); }

  Subscriptions disposables;  // end when the state is left
  FSM* fsm = nullptr;
};

/// Runs one state at a time.
class FSM : public Component {
 public:
  void OnUpdate() override;
  void OnDestroy() override;

  /// Also to the state that is current: it exits and begins again.
  void ChangeState(FSM_State& newState);
  /// Leaves the current state and is in none.
  void Stop();
  FSM_State* CurrentState() const { return currentState_; }
  /// Those of the current state; an error before the first one.
  Subscriptions& Disposables() const;

 private:
  FSM_State* currentState_ = nullptr;
};
