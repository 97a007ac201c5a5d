/*
 * A button for one deck: it follows the deck in use and the number of unlocked decks, and a tap
 * either switches decks or ends in OnLocked, which subclasses may replace.
 */
#include "game/ui/deck/DeckPresetSelectItemPresenter.h"

#include "game/app/Refusal.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(DeckPresetSelectItemPresenter);

void DeckPresetSelectItemPresenter::OnStart() {
  auto& decks = GetPlayerModel<DeckModel>();
  decks.deckUseRx.Subscribe(subs, [this](int used) { imgDeckSelected->SetActive(used == deck_slot); });
  decks.deckUnlockRx.Subscribe(subs, [this](int open) {
    // Slots count from 0: with two decks open, 0 and 1 are free and 2 is locked. The label counts
    // from 1.
    objLock->SetActive(deck_slot >= open);
    if (deck_slot < open) txtDeck->SetText(fmt::format("{}", deck_slot + 1));
  });
  btnDeck->onClick.Subscribe(subs, [this, &decks] {
    if (deck_slot < decks.TotalDeckUnlocked())
      decks.deckUseRx = deck_slot;
    else
      OnLocked();
  });
}

void DeckPresetSelectItemPresenter::OnLocked() { Refuse("text_deck_is_locked"); }
