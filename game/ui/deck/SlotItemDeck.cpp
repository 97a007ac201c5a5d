/*
 * Turns the tap on a locked deck into an offer, but just for the next in line: with two decks
 * open, slot 2 is for sale and slot 3 is refused by the base.
 */
#include "game/ui/deck/SlotItemDeck.h"

#include "game/app/PopupManager.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/deck/PopupUnlockDeck.h"

COMPONENT(SlotItemDeck);

void SlotItemDeck::OnLocked() {
  if (deck_slot == GetPlayerModel<DeckModel>().TotalDeckUnlocked())
    Offer().Detach();
  else
    DeckPresetSelectItemPresenter::OnLocked();
}

Task<> SlotItemDeck::Offer() {
  // Lives until Setup is done, and so spans the wait for the popup.
  BusyGuard busy{btnDeck};
  auto popup = co_await PopupManager::instance->OpenPopup<PopupUnlockDeck>();
  popup->Setup(deck_slot);
}
