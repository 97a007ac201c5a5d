#pragma once
#include <optional>
#include <utility>

#include "game/app/Refusal.h"

/// Puts units into the slots of the player's decks. A unit is in a deck once at most. Decks and slots count from 0; an
/// empty slot holds 0.
namespace DeckController {

bool IsContain(int deck, int indexNum);
bool IsDeckContainSingleUnit(int deck);
bool IsEmpty(int deck, int slot);
/// The first slot that holds a unit: it stands for the deck.
std::optional<int> TryGetSlotRepresentativeUnit(int deck);
std::optional<int> TryGetSlotByIndexUnit(int deck, int index_num);
/// Nothing when the deck has no such slot.
std::optional<int> TryGetIndexUnitBySlot(int deck, int slot);

/// The unit leaves the slot that it had; the one that was in the new slot leaves the deck.
void EquipDeck(int unitIndex, int slot, int deckIndex, bool isSave);
/// Saves.
void UnequipDeck(int unitIndex, int deckIndex);
void UnEquipAllDeck(int deckIndex, bool isSave);

/// One more deck, with the units that every deck begins with. Costs nothing: see BuyDeck.
void UnlockDeck();
/// An item and how many.
std::pair<std::string, int64_t> GetDeckPrice(int deck);
/// Only the first one that is locked is for sale.
Refusal WhyNotBuyDeck(int deck);
bool BuyDeck(int deck);

}  // namespace DeckController
