#pragma once
#include <functional>
#include <string>

#include "engine/core/Observable.h"
#include "game/data/GuideEnums.h"
#include "game/data/TutorialConfig.h"
#include "game/data/TutorialScriptConfig.h"
#include "game/meta/TutorialStep.h"

struct TutorialCustomConfigItem;

/// Leads the player through what is new to him. One tutorial runs at most: a row of the table, whose steps wait for
/// something to happen and then say their lines. Screens and battles begin it where it belongs, report what happens,
/// and follow how it goes on. It counts as seen from its beginning: one that the end of the program cuts off doesn't
/// come again.
namespace TutorialController {

/// The unit on the upgrade screen; -1: none.
inline int shownUnit = -1;

/// The one that runs, or that ran last; empty without any.
inline Rx<std::string> tutorialIndexRx;
/// Empty again once it is complete.
inline std::vector<Keep<Step>> stepCollection;

// Beginning

/// Begins the first tutorial that is due at that place in the game, unless one runs. A `inputLocation` of -1 is where
/// the player stands in the story.
bool TrySetupTutorial(TutorialOpenContentType contentType, int inputLocation = -1,
                      const std::vector<TutorialScriptOpenType>& ignoreTypes = {});
/// Whether the next one of that place would begin now.
bool ContainTutorialHere(TutorialOpenContentType contentType, int inputLocation = -1);

// Reports. Only what the tutorial waits for at this moment counts; anything else is passed over.

void SetTutorialProgress(TutorialScriptOpenType type, int value);
void SetTutorialProgress(ScriptActionType type, int value);
// These add to what was reported before.
void UpdateTutorialProgress(TutorialScriptOpenType type, int value);
void UpdateTutorialProgress(ScriptActionType type, int value);
/// Does what the current step does by itself, such as opening the first battle. True when there is nothing else to
/// open: it acted, or lines are to be said.
bool TryAutoUpdateTutorialProgress();
/// Passes over what is in progress.
void ContinueTutorial();

// Where it stands

/// Null when none runs.
Keep<Step> TryGetCurrentStep();
inline bool InTutorial() { return static_cast<bool>(TryGetCurrentStep()); }
/// All steps of the last one are done.
inline bool IsTutorialComplete() { return !tutorialIndexRx.Get().empty() && !InTutorial(); }
/// Lines are to be said.
bool IsTutorialScript();
/// The line that is to be said now; null without any.
const TutorialScriptConfigItem::Attribute* TryGetCurrentLine();
/// Of the current step, which there must be.
const TutorialConfigItem::Attribute& GetCurrentAttributeStep();
/// The current step still waits for that event.
bool IsTutorialUnfinished(TutorialScriptOpenType type);
/// The player's taps don't count while a step lets time pass.
inline bool IsHolding() { return IsTutorialUnfinished(TutorialScriptOpenType::wait_time); }
/// The last one began at that place.
bool IsTutorialSameLocation(TutorialOpenContentType type);
/// It sets up a battle of its own.
bool IsTutorialContainCustomData();
/// That battle. Throws when there is none.
const TutorialCustomConfigItem& GetCustomTutorialConfig();
/// Whether he has won the first stage of the story.
bool IsPlayerPassFirstStage();

// Following it

/// Calls now, and whenever it may have gone on.
Keep<GroupItem> SubscribeTutorialNotify(Subscriptions& group, std::function<void()> onEventCall);
void NotifyManual();

// Ending

/// Ends the one that runs, or remembers another one as seen. One that sets up a deck leaves it to the player.
void CompleteTutorial(const std::string& index = "");
/// Ends the one that runs, since what it waits for can't come here. If it hasn't said anything yet, it comes again.
void BreakOffTutorial();
/// Drops the steps, unless the row that they are of passes the test.
void ResetTutorial(const std::function<bool(const TutorialConfigItem&)>& onSpecificCondition = {});
/// As if there had been none.
void RemoveTutorial();

}  // namespace TutorialController
