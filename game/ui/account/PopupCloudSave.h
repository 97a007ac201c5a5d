#pragma once
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"

/// The player puts his save into the cloud or takes it from there.
class PopupCloudSave : public BasePopup {
  FIELDS(BasePopup, btnLoad, btnSave)
  void OnStart() override;

  Ref<Button> btnLoad, btnSave;

 private:
  Task<> OnSave();
  Task<> OnLoad();
  Rx<bool> requestingServerRx;
};
