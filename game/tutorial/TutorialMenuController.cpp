#include "game/tutorial/TutorialMenuController.h"

#include "engine/core/Clock.h"
#include "game/app/PopupManager.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/Match.h"
#include "game/meta/TutorialController.h"
#include "game/ui/guide/PopupNotificationContent.h"
#include "game/ui/menu/UIMainGeneral.h"

COMPONENT(TutorialMenuController);

/// What a step still waits for in a battle can't come here: later tutorials must not wait behind it.
void TutorialMenuController::OnStart() {
  TutorialWatcher::OnStart();
  if (TutorialController::InTutorial() &&
      TutorialOpenContentTypeExt::IsInBattle(TutorialController::GetCurrentAttributeStep().open_content_type))
    TutorialController::BreakOffTutorial();
}

/// What the player has opened meanwhile he closes first.
bool TutorialMenuController::IsReady() const {
  return !UIMainGeneral::isCovered && PopupManager::instance->countListPopupOpen() == 0;
}

bool TutorialMenuController::HasCome(const StepRow& step) const {
  using T = TutorialScriptOpenType;
  if (step.script_open_type == T::notification_enable) return !PopupNotificationContent::IsTelling();
  return IsOneOf(step.script_open_type, {T::treasure_buff_unlock, T::star_level_button_enable, T::endless_mode_enable});
}

float TutorialMenuController::Delta() const { return Clock::Delta(); }
