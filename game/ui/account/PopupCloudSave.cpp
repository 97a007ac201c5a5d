#include "game/ui/account/PopupCloudSave.h"

#include "game/app/PopupYesNoOk.h"
#include "game/state/PlayerModelManager.h"
#include "game/ui/account/AccountFlow.h"

COMPONENT(PopupCloudSave);

namespace {

struct Requesting {
  explicit Requesting(Rx<bool>& rx) : requesting(rx) { requesting = true; }
  ~Requesting() { requesting = false; }
  Rx<bool>& requesting;
};

}  // namespace

void PopupCloudSave::OnStart() {
  BasePopup::OnStart();
  requestingServerRx.Subscribe(subs, [this](bool isBusy) {
    btnLoad->SetInteractable(!isBusy);
    btnSave->SetInteractable(!isBusy);
  });
  btnSave->onClick.Subscribe(subs, [this] { OnSave().Detach(); });
  btnLoad->onClick.Subscribe(subs, [this] {
    PopupYesNoOk::ShowYesNo("uitext_common_want_to_load", {this, [this] { OnLoad().Detach(); }}).Detach();
  });
}

Task<> PopupCloudSave::OnSave() {
  auto status = ServerAPIResponseStatus::unknown_error;
  {
    const Requesting requesting(requestingServerRx);
    PlayerModelManager::instance->AllowUploads();  // this is the player's choice
    status = co_await AccountFlow::Upload();
  }
  if (static_cast<int>(status) < 0) co_return AccountFlow::TellOfFailure(status);
  co_await PopupYesNoOk::ShowOk("uitext_common_save_success");
}

Task<> PopupCloudSave::OnLoad() {
  const Requesting requesting(requestingServerRx);
  try {
    const CloudData cloud = co_await AccountFlow::Download();
    if (cloud.dicModel.empty())
      PopupYesNoOk::ShowOk("uitext_account_cloud_empty").Detach();
    else if (!IsClosing())
      AccountFlow::TakeOver(cloud);
  } catch (const std::exception& error) {
    AccountFlow::TellOfFailure(error);
  }
}
