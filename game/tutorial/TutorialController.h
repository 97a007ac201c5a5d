#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "game/data/Enums.h"

struct TutorialCustomConfigItem;

/// Leads a new player through the game. Nothing is told yet, so no tutorial ever runs.
namespace TutorialController {

/// While its characters speak the back key only goes on with the dialogue.
inline bool enableDialogue = false;

/// The one that runs; empty without any.
inline Rx<std::string> tutorialIndexRx;
bool IsTutorialContainCustomData();
/// The battle that it sets up. Throws when it sets up none.
const TutorialCustomConfigItem& CustomBattle();

inline bool InTutorial() { return false; }
/// All its steps are done.
inline bool IsTutorialComplete() { return false; }
/// The number of the step that runs; the first one is 0.
inline int CurrentStep() { return 0; }
/// It may have gone on.
inline Event<> OnEventTutorialNotify;
inline void ResetTutorial() {}
/// Begins the tutorial of that place in the game when it is due.
inline void TrySetupTutorial(TutorialOpenContentType, int /*location*/) {}
/// Does what the current step does by itself, such as opening the first battle. True when it acted.
inline bool TryAutoUpdateTutorialProgress() { return false; }

/// Whether he has won the first stage of the story.
bool IsPlayerPassFirstStage();
/// Its current step waits for time to pass: the player's taps don't count meanwhile.
inline bool IsHolding() { return false; }
/// Remembers it as done and saves; one that sets up a deck leaves it to the player.
void CompleteTutorial(const std::string& index);

}  // namespace TutorialController
