#pragma once
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

/// Which element beats which, and by how much.
class PopupElemental : public BasePopup {
  FIELDS(BasePopup, txtAdvantage, txtDisadvantage)
  void OnStart() override;

  /// For the buttons beside elements.
  static void Open();

  Ref<LocalizedText> txtAdvantage, txtDisadvantage;
};
