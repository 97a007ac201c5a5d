/*
 * Keeps the yes button off until the typed text equals the phrase exactly, then asks the backend
 * for the deletion. Only after a success is the data here cleared and the program ended.
 */
#include "game/ui/account/PopupDeleteAccount.h"

#include "engine/app/Program.h"
#include "game/services/ServerAPIController.h"
#include "game/ui/account/AccountFlow.h"

COMPONENT(PopupDeleteAccount);

void PopupDeleteAccount::OnStart() {
  BasePopup::OnStart();
  txtDesc->SetParameters({deleteAfterDays});
  btnYes->SetInteractable(false);
  inputAgree->onChange.Subscribe(
      subs, [this](const std::string& typed) { btnYes->SetInteractable(typed == txtPhrase->Text()); });
  btnYes->onClick.Subscribe(subs, [this] { Delete().Detach(); });
}

Task<> PopupDeleteAccount::Delete() {
  const BusyGuard busy(btnYes);
  try {
    const auto status = co_await ServerAPIController::instance->DeleteAccount(deleteAfterDays);
    // Throwing sends a refusal the same way as a failed request: it is told, and the clearing
    // below is skipped.
    if (status != ServerAPIResponseStatus::success) throw ServerRefusal(status);
    AccountFlow::ClearPlayerData();
    Program::Quit();
  } catch (const std::exception& error) {
    AccountFlow::TellOfFailure(error);
  }
}
