#include "game/tutorial/TutorialWatcher.h"

#include "game/meta/TutorialController.h"
#include "game/tutorial/PopupDialogue.h"

void TutorialWatcher::OnUpdate() {
  const Keep<TutorialController::Step> step = TutorialController::TryGetCurrentStep();
  if (!step || !IsReady()) return;
  if (step->IsCurrentStepAreScript()) return PopupDialogue::Open();
  const StepRow& row = TutorialController::GetCurrentAttributeStep();
  if (!CanCome(row)) return;
  if (std::exchange(step_, step) != step) waited_ = 0;
  waited_ += Delta();
  const bool isWait = row.script_open_type == TutorialScriptOpenType::wait_time;
  if (isWait ? waited_ >= row.CompleteValue() : HasCome(row))
    TutorialController::SetTutorialProgress(row.script_open_type, row.CompleteValue());
}
