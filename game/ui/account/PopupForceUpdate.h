#pragma once
#include "game/app/LocalizedText.h"
#include "game/app/PopupManager.h"

/// This game is too old to go on. The only way leads out.
class PopupForceUpdate : public BasePopup {
  FIELDS(BasePopup, txtDesc, btnConfirm)
  void OnStart() override;
  static constexpr bool staysOverScenes = true;

  std::string newVersion;
  Ref<LocalizedText> txtDesc;
  Ref<Button> btnConfirm;
};
