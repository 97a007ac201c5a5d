#pragma once
#include "engine/ui/Widgets.h"

/// Chooses the deck to use.
class DeckPresetSelectItemPresenter : public Component {
  FIELDS(Component, btnDeck, txtDeck, imgDeckSelected, objLock)
  void OnStart() override;

  int deck_slot = 0;  // which one, from 0

  Ref<Button> btnDeck;
  Ref<Label> txtDeck;
  Ref<Object> imgDeckSelected, objLock;

 protected:
  /// A tap on a locked one.
  virtual void OnLocked();
};
