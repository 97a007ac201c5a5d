#pragma once
#include "game/app/BasePopup.h"

/// Another size for the window, or the full screen.
class PopupResolution : public BasePopup {
  FIELDS(BasePopup, ipfWidth, ipfHeight, toggleFullscreen, btnResolution)
  void OnStart() override;

  Ref<TextInput> ipfWidth, ipfHeight;  // pixels
  Ref<Toggle> toggleFullscreen;
  Ref<Button> btnResolution;
};

/// Opens it.
class ButtonResolution : public Component {
  FIELDS(Component, btn)
  void OnStart() override;
  Ref<Button> btn;
};
