#pragma once
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/ui/widgets/MyButtonCost.h"

/// Sells the player one more deck.
class PopupUnlockDeck : public BasePopup {
  FIELDS(BasePopup, localizedCost, buttonCost)
  /// `slot`: the first deck that is locked, from 0.
  void Setup(int slot);

  Ref<LocalizedText> localizedCost;
  Ref<MyButtonCost> buttonCost;
};
