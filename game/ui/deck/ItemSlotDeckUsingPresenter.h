#pragma once
#include "game/ui/units/UnitCard.h"

/// A place in the deck in use, with its unit.
class ItemSlotDeckUsingPresenter : public Component {
  FIELDS(Component, card, iconPlus, crown)
  /// Those who override it call the base.
  void OnStart() override;

  int slot_count = 0;  // which one, from 0

  Ref<UnitCard> card;
  Ref<Object> iconPlus;  // in place of the card
  Ref<Object> crown;     // its unit stands for the deck

 private:
  void FollowDeck(int deck);
  void ShowUnit(int unit);
  Subscriptions deck_;
};
