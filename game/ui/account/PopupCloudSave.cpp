/*
 * Uploads or downloads the save when the player asks for it. Both ways raise the same flag while
 * they run, and it disables both buttons, so the two can't overlap. Saving first lifts a hold on
 * uploads that a sign-in may have set. Loading asks for a yes beforehand, because it replaces what
 * is here.
 */
#include "game/ui/account/PopupCloudSave.h"

#include "engine/base/Raised.h"
#include "game/app/PopupYesNoOk.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/account/AccountFlow.h"

COMPONENT(PopupCloudSave);

void PopupCloudSave::OnStart() {
  BasePopup::OnStart();
  requestingServerRx.Subscribe(subs, [this](bool isBusy) {
    btnLoad->SetInteractable(!isBusy);
    btnSave->SetInteractable(!isBusy);
  });
  btnSave->onClick.Subscribe(subs, [this] { OnSave().Detach(); });
  btnLoad->onClick.Subscribe(subs, [this] {
    PopupYesNoOk::ShowYesNo("uitext_common_want_to_load", {this, [this] { OnLoad().Detach(); }}, {.isNoBetter = true})
        .Detach();
  });
}

Task<> PopupCloudSave::OnSave() {
  auto status = ServerAPIResponseStatus::unknown_error;
  {
    // Ends with this block, so the buttons work again before the player is told how it went.
    const Raised requesting(requestingServerRx);
    PlayerModelManager::instance->AllowUploads();  // this is the player's choice
    status = co_await AccountFlow::Upload();
  }
  if (IsRefusal(status)) co_return AccountFlow::TellOfFailure(status);
  co_await AccountFlow::Tell("uitext_common_save_success");
}

Task<> PopupCloudSave::OnLoad() {
  const Raised requesting(requestingServerRx);
  try {
    const CloudData cloud = co_await AccountFlow::Download();
    // An empty cloud must not replace the save here, and neither must a download that arrives when
    // the player is already closing the popup.
    if (!cloud.dicModel.empty() && !IsClosing()) AccountFlow::TakeOver(cloud);
  } catch (const std::exception& error) {
    AccountFlow::TellOfFailure(error);
  }
}
