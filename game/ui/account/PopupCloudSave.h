#pragma once
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"

/// The player puts his save into the cloud or takes it from there.
class PopupCloudSave : public BasePopup {
  FIELDS(BasePopup, btnLoad, btnSave, btnLeft)
  void OnStart() override;

  Ref<Button> btnLoad, btnSave;
  Ref<Button> btnLeft;  // only when there is another save to go back to

 private:
  Task<> OnSave();
  Task<> OnLoad();
  Rx<bool> requestingServerRx;
};
