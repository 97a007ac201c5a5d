/*
 * Reads and changes the decks held in DeckModel, where a slot is an observable number and 0 means
 * empty. Equipping and removing write straight into the slots, so whoever observes them sees each
 * step, and saving is a separate last step that some callers may put off. Buying runs through
 * WhyNotBuyDeck, then payment, then UnlockDeck, which also fills the new deck.
 */
#include "game/meta/DeckController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/meta/ItemController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"

namespace {
DeckModel& Decks() { return GetPlayerModel<DeckModel>(); }
}  // namespace

bool DeckController::IsContain(int deck, int indexNum) { return Decks().ContainUnit(deck, indexNum); }
bool DeckController::IsDeckContainSingleUnit(int deck) { return Decks().GetTotalUnitUsed(deck) == 1; }
bool DeckController::IsEmpty(int deck, int slot) { return Decks().GetDeck(deck).IsEmpty(slot); }

std::optional<int> DeckController::TryGetSlotRepresentativeUnit(int deck) {
  const auto& slots = Decks().GetDeck(deck).deckItems;
  auto unit = std::ranges::find_if(slots, [](const Rx<int>& slot) { return slot.Get() != 0; });
  // The distance from the first slot is the slot's number: for 0, 0, 200001 the answer is 2. The
  // unit itself isn't returned.
  return unit == slots.end() ? std::nullopt : std::optional(static_cast<int>(unit - slots.begin()));
}

std::optional<int> DeckController::TryGetSlotByIndexUnit(int deck, int index_num) {
  const auto& page = Decks().GetDeck(deck);
  return page.IsContain(index_num) ? std::optional(page.GetIndexSlot(index_num)) : std::nullopt;
}

// An existing but empty slot gives 0, not nullopt, so callers have to tell the two apart.
std::optional<int> DeckController::TryGetIndexUnitBySlot(int deck, int slot) {
  auto& page = Decks().GetDeck(deck);
  bool exists = slot >= 0 && static_cast<size_t>(slot) < page.deckItems.size();
  return exists ? std::optional(page.GetSlotValue(slot)) : std::nullopt;
}

void DeckController::EquipDeck(int unitIndex, int slot, int deckIndex, bool isSave) {
  auto& deck = Decks().GetDeck(deckIndex);
  // The old slot is cleared before the new one is written. Reversed, equipping a unit into the
  // slot it already has would wipe it. With A, B in slots 0 and 1, equipping A into 1 leaves 0, A.
  if (deck.IsContain(unitIndex)) deck.Set(deck.GetIndexSlot(unitIndex), 0);
  Decks().GetDeckItem(deckIndex, slot) = unitIndex;
  if (isSave) Decks().Save();
}

void DeckController::UnequipDeck(int unitIndex, int deckIndex) {
  // A unit that isn't in the deck changes nothing, though the model is saved all the same.
  if (auto slot = TryGetSlotByIndexUnit(deckIndex, unitIndex)) Decks().GetDeckItem(deckIndex, *slot) = 0;
  Decks().Save();
}

void DeckController::UnEquipAllDeck(int deckIndex, bool isSave) {
  for (Rx<int>& slot : Decks().GetDeck(deckIndex).deckItems) slot = 0;
  if (isSave) Decks().Save();
}

std::pair<std::string, int64_t> DeckController::GetDeckPrice(int deck) {
  // Decks count from 0 here and from 1 in the config, so deck 2 asks for the price of the third.
  const auto [item, price] = GetConfig<GeneralConfig>().GetDeckUnlockItem(deck + 1);
  return {item, static_cast<int64_t>(price)};
}

Refusal DeckController::WhyNotBuyDeck(int deck) {
  // As decks count from 0, the number unlocked is also the index of the first locked one: with 2
  // unlocked, only deck 2 passes. Others are refused without a text.
  if (deck != Decks().TotalDeckUnlocked()) return Refusal::Silent();
  const auto [item, price] = GetDeckPrice(deck);
  return ItemController::WhyNotPay(item, price);
}

bool DeckController::BuyDeck(int deck) {
  if (WhyNotBuyDeck(deck)) return false;
  const auto [item, price] = GetDeckPrice(deck);
  // The price is read before UnlockDeck, and the log names the deck counting from 1.
  ItemController::Cost(item, price, "UnlockDeck", fmt::format("Slot_{}", deck + 1));
  UnlockDeck();
  return true;
}

void DeckController::UnlockDeck() {
  Decks().UnlockDeck();
  // Valid only after the unlock above, which makes the new deck the last one.
  const int deck = Decks().TotalDeckUnlocked() - 1;
  int slot = 0;
  for (const std::string& item : GetConfig<GeneralConfig>().GetDefaultDeckItems()) {
    const auto* unit = GetConfig<ItemConfig>().GetConfig(item);
    Rx<int>& place = Decks().GetDeckItem(deck, slot++);
    // A name without a row leaves its slot empty, and the slot number still moves on, so later
    // units keep their places.
    place = unit ? unit->index_num : 0;
    Decks().Watch(place);
  }
  Decks().Save();
}
