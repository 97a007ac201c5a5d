/*
 * Moves the current tutorial step on, frame by frame: a script step opens the dialogue, another
 * one reports progress once its event has come or its time is up.
 */
#include "game/tutorial/TutorialWatcher.h"

#include "game/meta/TutorialController.h"
#include "game/tutorial/PopupDialogue.h"

/// Time that a step lets pass counts from the last thing that happened.
void TutorialWatcher::OnStart() {
  TutorialController::SubscribeTutorialNotify(subs, [this] { waited_ = 0; });
}

void TutorialWatcher::OnUpdate() {
  const Keep<TutorialController::Step> step = TutorialController::TryGetCurrentStep();
  if (!step || !IsReady()) return;
  if (step->IsCurrentStepAreScript()) return PopupDialogue::Open();
  const StepRow& row = TutorialController::GetCurrentAttributeStep();
  if (!CanCome(row)) return;
  // Frames that returned above don't count. A wait of 2 with frames of 0.5 ends on the fourth.
  waited_ += Delta();
  const bool isWait = row.script_open_type == TutorialScriptOpenType::wait_time;
  if (isWait ? waited_ >= row.CompleteValue() : HasCome(row))
    TutorialController::SetTutorialProgress(row.script_open_type, row.CompleteValue());
}
