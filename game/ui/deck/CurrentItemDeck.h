#pragma once
#include <vector>

#include "game/ui/units/UnitCard.h"

/// A place in the deck that is being edited, and the button that empties it.
class CurrentItemDeck : public Component {
  FIELDS(Component, btnSelect, card, iconPlus, crown, objSelected, objPicked, layoutSelectUnequip,
         layoutSelectUnequipBottom, btnUnequips)
  void OnStart() override;

  int slot_count = 0;  // which one, from 0

  std::vector<Ref<Button>> btnSelect;
  Ref<UnitCard> card;
  Ref<Object> iconPlus;     // in place of the card
  Ref<Object> crown;        // its unit stands for the deck
  Ref<Object> objSelected;  // a tap puts something here
  Ref<Object> objPicked;
  Ref<Object> layoutSelectUnequip, layoutSelectUnequipBottom;  // in the upper and the lower half of the deck
  std::vector<Ref<Button>> btnUnequips;

 private:
  void FollowDeck(int deck);
  void ShowUnit(int unit);
  void ShowMarks();
  Subscriptions deck_;
};
