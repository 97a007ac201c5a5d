#include "tests/game/tutorial/GuidedPlayer.h"

#include "engine/app/Script.h"
#include "engine/core/Loop.h"
#include "engine/ui/Pointer.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/TutorialController.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

namespace {

constexpr double untilAllIsThere = 0.8;

}  // namespace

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
  world_.RunFrames(2);
}

bool GuidedPlayer::Answer() {
  if (!TutorialController::IsTutorialScript()) return false;
  world_.RunSeconds(untilAllIsThere);
  const auto* line = TutorialController::TryGetCurrentLine();
  if (!line) return false;
  const auto lit = TutorialItemPresenter::Pointed();
  const bool isWidget = line->target_ui_name_type != TutorialTargetNameType::all_screen;
  heard.push_back((isWidget && !lit ? "!" : "") + line->script_script_text);
  if (onLine) onLine();
  const auto now = TutorialItemPresenter::Pointed();
  Tap(now ? now->Center() : Vec2{});
  return true;
}

/// News, chests and new treasures.
void GuidedPlayer::ClearTheWay() {
  for (const char* button : {"PopupNotificationContent/lCloseBtn", "PopupBoxSelection/lCloseBtn",
                             "MyNewItemDisplay/btnOpenUnitUnlocked", "PopupReceiveReward/lCloseBtn"})
    if (!FindShown(button).empty()) {
      world_.RunSeconds(0.5);  // until it has come, or gone
      if (!FindShown(button).empty()) world_.Play(fmt::format("tap {}", button));
    }
}

void GuidedPlayer::Follow(const std::string& tutorial, double seconds) {
  bool hasBegun = false;
  EXPECT_TRUE(world_.RunUntil(
      [&] {
        hasBegun |= TutorialController::tutorialIndexRx.Get() == tutorial;
        if (hasBegun && !TutorialController::InTutorial()) return true;
        if (!Answer()) ClearTheWay();
        return false;
      },
      seconds))
      << tutorial << " isn't over";
}
