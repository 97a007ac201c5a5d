/*
 * Answers an attempt to buy with a warning in the log and a popup that says it failed; nothing is
 * charged or given.
 */
#include "game/services/IAPController.h"

#include "engine/base/Log.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupYesNoOk.h"

COMPONENT(IAPController);

void IAPController::Purchase(const std::string& productId) {
  LogWarning("the store is closed: \"{}\" can't be bought", productId);
  PopupYesNoOk::ShowOk(LocalizedHelper::TEXT_PURCHASED_FAIL).Detach();
}
