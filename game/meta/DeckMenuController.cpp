#include "game/meta/DeckMenuController.h"

#include "game/app/BannerController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModelManager.h"

COMPONENT(DeckMenuController);

namespace {
DeckModel& Decks() { return GetPlayerModel<DeckModel>(); }
}  // namespace

Rx<int>& DeckMenuController::selectedDeckIndexRx() const { return Decks().deckUseRx; }

void DeckMenuController::SwapDeck(int slotChange, int deckIndex) {
  auto& deck = Decks().GetDeck(deckIndex);
  const int selected = sCurrentDeckSlotRx.Get();
  const int unit = deck.GetSlotValue(selected), other = deck.GetSlotValue(slotChange);
  deck.Set(selected, other);
  deck.Set(slotChange, unit);
  sCurrentDeckSlotRx = slotChange;
  Decks().Save();
}

void DeckMenuController::CopyDeck() { deckCopy = Decks().GetDeck(selectedDeckIndexRx().Get()).GetDecksValue(); }

void DeckMenuController::PasteDeck() {
  if (deckCopy.empty()) {
    BannerController::instance->ShowBanner(BannerType::good, "text_you_need_to_copy_deck");
    return;
  }
  for (size_t slot = 0; slot < deckCopy.size(); ++slot)
    Decks().GetDeckItem(selectedDeckIndexRx().Get(), static_cast<int>(slot)) = deckCopy[slot];
}

void DeckMenuController::UpdateDeckUsing() { Decks().Save(); }
