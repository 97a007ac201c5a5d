#pragma once

/// Puts units into the slots of the player's decks. A unit is in a deck once at most.
namespace DeckController {

bool IsContain(int deck, int indexNum);
/// The unit leaves the slot that it had; the one that was in the new slot leaves the deck.
void EquipDeck(int unitIndex, int slot, int deckIndex, bool isSave);
void UnEquipAllDeck(int deckIndex, bool isSave);

}  // namespace DeckController
