/*
 * Stores the decks, fills the first ones for a new player and reports changes through one flag.
 * Decks and slots are made on demand by GetDeck and GetDeckItem. OnModelLoaded cleans the slots
 * and subscribes to them, after which a change to a watched slot or to the selected deck flips
 * notifyDeckRx.
 */
#include "game/state/DeckModel.h"

#include <algorithm>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"

void DeckModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model DeckModel has invalid version={0}");
  stream.ReadOrWriteRxInt(deckUnlockRx, "deckUnlockRx");
  stream.ReadOrWriteListObj(decks, "decks");
  if (version >= 2) stream.ReadOrWriteRxInt(deckUseRx, "deckUseRx");
}

void DeckModel::DeckModelItem::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model DeckModelItem has invalid version={0}");
  stream.ReadOrWriteListRxInt(deckItems, "deckItems");
}

void DeckModel::OnModelInitializing() {
  const GeneralConfig& settings = GetConfig<GeneralConfig>();
  const ItemConfig& items = GetConfig<ItemConfig>();
  deckUnlockRx = settings.deck_page_start_open_count();
  int slot = 0;
  for (const std::string& index_name : settings.GetDefaultDeckItems()) {
    const ItemConfigItem* unit = items.GetConfig(index_name);
    // Each unlocked deck gets the same units, so deckUnlockRx must be set before this loop. An
    // unknown name leaves a 0 in its slot and the next name still goes one slot further.
    for (int deck = 0; deck < TotalDeckUnlocked(); ++deck) GetDeckItem(deck, slot) = unit ? unit->index_num : 0;
    ++slot;
  }
}

void DeckModel::OnModelLoaded() {
  const ItemConfig& items = GetConfig<ItemConfig>();
  for (DeckModelItem& deck : decks)
    for (Rx<int>& slot : deck.deckItems) {
      // Cleared before it is watched, so this repair does not flip notifyDeckRx.
      if (!items.GetConfig(slot.Get())) slot = 0;  // a unit that has left the tables
      Watch(slot);
    }
  deckUseRx = 0;
  Watch(deckUseRx);
}

void DeckModel::Watch(const Rx<int>& slot) {
  // The callback holds this, so the model must stay at its address while watched_ keeps the
  // subscription.
  slot.Subscribe(watched_, [this] { notifyDeckRx = !notifyDeckRx.Get(); });
}

void DeckModel::UnlockDeck() {
  deckUnlockRx += 1;
  // deckUnlockRx is not watched, so the flag is flipped by hand.
  notifyDeckRx = !notifyDeckRx.Get();
}

// Asking for deck 2 of an empty model makes decks 0, 1 and 2. The number must not be negative, as
// it is cast to size_t. Growing a deque at its end leaves references to earlier decks valid.
DeckModel::DeckModelItem& DeckModel::GetDeck(int deck) {
  while (decks.size() <= static_cast<size_t>(deck)) decks.emplace_back();
  return decks[static_cast<size_t>(deck)];
}

Rx<int>& DeckModel::GetDeckItem(int deck, int slot) {
  DeckModelItem& page = GetDeck(deck);
  while (page.deckItems.size() <= static_cast<size_t>(slot)) page.deckItems.emplace_back();
  return page.GetSlot(slot);
}

int DeckModel::GetTotalUnitUsed(int deck) {
  // Counting also makes the deck if it was missing; it then has no slots and the result is 0.
  const auto& slots = GetDeck(deck).deckItems;
  return static_cast<int>(std::count_if(slots.begin(), slots.end(), [](auto& slot) { return slot.Get() != 0; }));
}

bool DeckModel::DeckModelItem::IsContain(int unit_index) const {
  return std::any_of(deckItems.begin(), deckItems.end(), [&](auto& slot) { return slot.Get() == unit_index; });
}

int DeckModel::DeckModelItem::GetIndexSlot(int indexNum) const {
  for (size_t slot = 0; slot < deckItems.size(); ++slot)
    if (deckItems[slot].Get() == indexNum) return static_cast<int>(slot);
  throw Error("Invalid number not found in deck -- {0}", indexNum);
}

std::vector<int> DeckModel::DeckModelItem::GetDecksValue() const {
  std::vector<int> values;
  for (const Rx<int>& slot : deckItems) values.push_back(slot.Get());
  return values;
}
