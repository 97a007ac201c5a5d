#pragma once
#include "game/app/LocalizedText.h"
#include "game/app/PopupManager.h"

/// This game is too old to go on. The only way leads out, to the store where there is one.
class PopupForceUpdate : public BasePopup {
  FIELDS(BasePopup, txtDesc, btnConfirm, txtConfirm)
  void OnStart() override;
  static constexpr bool staysOverScenes = true;

  std::string newVersion;
  Ref<LocalizedText> txtDesc;
  Ref<Button> btnConfirm;
  Ref<LocalizedText> txtConfirm;
};
