#pragma once
#include "game/app/BasePopup.h"

/// Whether the player really wants to go. Anything but its button stays.
class PopupQuitGame : public BasePopup {
  FIELDS(BasePopup, btnQuit)
  void OnStart() override;

  Ref<Button> btnQuit;
};
