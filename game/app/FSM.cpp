/*
 * Drives one borrowed state at a time: ChangeState lets the old one exit before the new one
 * begins, and updates reach the current one alone.
 */
#include "game/app/FSM.h"

#include "engine/base/Log.h"
#include "engine/core/Object.h"

void FSM::OnUpdate() {
  if (currentState_) currentState_->OnUpdate();
}

void FSM::OnDestroy() {
  if (currentState_) currentState_->disposables.End();
}

void FSM::ChangeState(FSM_State& newState) {
  newState.fsm = this;
  if (currentState_) currentState_->OnExit();
  // Set before OnBegin, so that Disposables() already gives those of the new state there.
  currentState_ = &newState;
  newState.OnBegin();
}

void FSM::Stop() {
  if (FSM_State* left = std::exchange(currentState_, nullptr)) left->OnExit();
}

Subscriptions& FSM::Disposables() const {
  if (!currentState_) throw Error("{} has no state yet", object().Path());
  return currentState_->disposables;
}
