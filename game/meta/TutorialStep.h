#pragma once
#include <vector>

#include "engine/core/Counted.h"
#include "game/data/Enums.h"
#include "game/data/GuideEnums.h"

namespace TutorialController {

/// One thing that a tutorial waits for.
struct StepItem {
  void SetProgressValue(int now) {
    value = now;
    actionOnce = true;
  }
  void UpdateProgressValue(int more) { SetProgressValue(value + more); }

  int step = 0;  // its number in the tables
  int value = 0;
  int completeValue = 1;
  bool actionOnce = false;  // a target of 0 waits for a report too
};

template <class Type>
struct StepItemOf : StepItem {
  bool IsComplete() const { return type == Type::none || (actionOnce && value >= completeValue); }

  Type type = Type::none;
};
/// Something happens in the game.
using StepAction = StepItemOf<TutorialScriptOpenType>;
/// The player answers a line.
using StepScript = StepItemOf<ScriptActionType>;

/// First its event, then its lines, one after another.
struct Step : Counted {
  /// Null when everything is done.
  StepItem* TryGetStepInProgress();
  bool IsCompleted() { return !TryGetStepInProgress(); }
  /// It has come to its lines.
  bool IsCurrentStepAreScript() { return main.IsComplete() && !IsCompleted(); }
  // What is in progress if it waits for just this; null otherwise.
  StepItem* Awaits(TutorialScriptOpenType type);
  StepItem* Awaits(ScriptActionType type);

  StepAction main;
  std::vector<StepScript> scripts;

 private:
  StepScript* Line();
};

}  // namespace TutorialController
