#pragma once
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"

/// The languages of the game, each by its own name.
class PopupLanguage : public BasePopup {
  FIELDS(BasePopup, parent, itemButtonLanguage)
  void OnStart() override;
  static void Open();

  Ref<Object> parent;
  Template itemButtonLanguage;
};
