#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"

/// Asks whether adverts may be noted, and shows what he has said. It is a no until he says yes; to close it is to
/// answer.
class PopupAdConsent : public BasePopup {
  FIELDS(BasePopup, toggleYes, btnLearnMore)
  void OnStart() override;
  void OnClosePopup(bool isRunAnim) override;

  Completion<bool> closeEvent;

  Ref<Toggle> toggleYes;
  Ref<Button> btnLearnMore;
};
