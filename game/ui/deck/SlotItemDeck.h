#pragma once
#include "engine/core/Task.h"
#include "engine/ui/Widgets.h"

/// Chooses one of the decks. The first locked one is for sale.
class SlotItemDeck : public Component {
  FIELDS(Component, btnDeck, txtDeck, imgDeckSelected, objLock)
  void OnStart() override;

  int deck_slot = 0;  // which one, from 0

  Ref<Button> btnDeck;
  Ref<Label> txtDeck;
  Ref<Object> imgDeckSelected, objLock;

 private:
  void OnTap();
  Task<> Offer();
};
