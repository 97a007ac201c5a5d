/*
 * Plays a tutorial by tapping at what it lights, and writes down each line that it answers. Follow
 * and FollowTo both run Go, which lets the world run until their condition holds; at each pass it
 * answers the line that is up or else clears away what covers the game. The list heard carries the
 * progress from one call to the next, so FollowTo depends on what is already in it.
 */
#include "tests/game/tutorial/GuidedPlayer.h"

#include "engine/app/Script.h"
#include "engine/core/Loop.h"
#include "engine/ui/Pointer.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/GameController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/TutorialController.h"
#include "game/tutorial/PopupDialogue.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

namespace {

// Seconds from finding a line to answering it, so that its widget has time to come in.
constexpr double untilAllIsThere = 0.8;

}  // namespace

// Steps without a script add nothing. The tables must be loaded.
std::vector<std::string> LinesOf(const std::string& tutorial) {
  std::vector<std::string> lines;
  for (const auto& step : GetRow<TutorialConfig>(tutorial).attributes)
    if (step.ContainScript())
      for (const auto& line : GetRow<TutorialScriptConfig>(step.script_ref).attributes)
        lines.push_back(line.script_script_text);
  return lines;
}

void GuidedPlayer::Tap(Vec2 place) {
  Input::Feed(place, true);
  Input::Feed(place, false);
  // Lets the game take in the press and the release before the caller looks again.
  world_.RunFrames(2);
}

bool GuidedPlayer::Answer() {
  if (!TutorialController::IsTutorialScript() || !PopupManager::instance->GetPopup<PopupDialogue>()) return false;
  world_.RunSeconds(untilAllIsThere);
  // Asked after the wait, since the line may have ended meanwhile.
  const auto* line = TutorialController::TryGetCurrentLine();
  if (!line) return false;
  const auto lit = TutorialItemPresenter::Pointed();
  const bool isWidget = line->target_ui_name_type != TutorialTargetNameType::all_screen;
  heard.push_back((isWidget && !lit ? "!" : "") + line->script_script_text);
  if (onLine) onLine();
  // Asked again, because onLine may have moved the widget. With nothing lit the tap goes to the
  // origin.
  const auto now = TutorialItemPresenter::Pointed();
  Tap(now ? now->Center() : Vec2{});
  return true;
}

/// News, chests and new treasures; in the first battle he sends Garlic out again.
void GuidedPlayer::ClearTheWay() {
  for (const char* button :
       {"PopupNotificationContent/lCloseBtn", "PopupBoxSelection/lCloseBtn", "MyNewItemDisplay/btnOpenUnitUnlocked",
        "PopupReceiveReward/lCloseBtn", "PopupReceiveRewardSummon/lCloseBtn", "ButtonDeckItemTutorial/objHighlight"})
    if (!FindShown(button).empty()) {
      world_.RunSeconds(0.5);  // until it has come, or gone
      if (!FindShown(button).empty() && !TutorialController::IsTutorialScript())
        world_.Play(fmt::format("tap {}", button));
    }
}

// Before the tutorial begins, InTutorial may be false as well, so Follow would be content at once;
// hasBegun prevents that and stays true after the index has moved on. Lines of other tutorials met
// on the way are answered and noted too.
void GuidedPlayer::Go(const std::string& tutorial, double seconds, const std::function<bool()>& isThere) {
  bool hasBegun = false;
  EXPECT_TRUE(world_.RunUntil(
      [&] {
        hasBegun |= TutorialController::tutorialIndexRx.Get() == tutorial;
        if (hasBegun && isThere()) return true;
        if (!Answer()) ClearTheWay();
        return false;
      },
      seconds))
      << tutorial << " stays behind line " << heard.size();
}

void GuidedPlayer::Follow(const std::string& tutorial, double seconds) {
  Go(tutorial, seconds, [] { return !TutorialController::InTutorial(); });
}

void GuidedPlayer::FollowTo(const std::string& tutorial, size_t line) {
  Go(tutorial, 600, [&] { return heard.size() == line && TutorialController::IsTutorialScript(); });
}

bool GuidedPlayer::IsFree() const {
  if (TutorialController::InTutorial() || PopupManager::instance->GetPopup<PopupDialogue>()) return false;
  const auto game = GameController::instance;
  // A paused battle doesn't count against him while a popup is open, since that may be what holds
  // it.
  return !game || !game->isGamePausedRx().Get() || PopupManager::instance->countListPopupOpen() > 0;
}
