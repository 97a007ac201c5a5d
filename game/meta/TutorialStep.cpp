/*
 * Finds what a step waits for now: its event first, then the first line that isn't complete, and
 * null for a report of any other type.
 */
#include "game/meta/TutorialStep.h"

#include <algorithm>

#include "game/data/GuideEnums.h"

namespace TutorialController {

StepScript* Step::Line() {
  auto line = std::find_if_not(scripts.begin(), scripts.end(), std::mem_fn(&StepScript::IsComplete));
  return line == scripts.end() ? nullptr : &*line;
}

StepItem* Step::TryGetStepInProgress() {
  if (!main.IsComplete()) return &main;
  return Line();
}

StepItem* Step::Awaits(TutorialScriptOpenType type) {
  return !main.IsComplete() && main.type == type ? &main : nullptr;
}

StepItem* Step::Awaits(ScriptActionType type) {
  // Until the event is complete no line is offered, so an answer that comes early is passed over.
  StepScript* line = main.IsComplete() ? Line() : nullptr;
  return line && line->type == type ? line : nullptr;
}

}  // namespace TutorialController
