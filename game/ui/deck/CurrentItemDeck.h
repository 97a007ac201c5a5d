#pragma once
#include <vector>

#include "game/ui/deck/ItemSlotDeckUsingPresenter.h"

/// A place in the deck that is being edited, and the button that empties it.
class CurrentItemDeck : public ItemSlotDeckUsingPresenter {
  FIELDS(ItemSlotDeckUsingPresenter, btnSelect, objSelected, objPicked, layoutSelectUnequip, layoutSelectUnequipBottom,
         btnUnequips)
  void OnStart() override;

  std::vector<Ref<Button>> btnSelect;
  Ref<Object> objSelected;  // a tap puts something here
  Ref<Object> objPicked;
  Ref<Object> layoutSelectUnequip, layoutSelectUnequipBottom;  // in the upper and the lower half of the deck
  std::vector<Ref<Button>> btnUnequips;

 private:
  void ShowMarks();
};
