/*
 * Fills and reads the slots of units that the player can produce in a battle. Each mode has its
 * own LoadDeck: one copies the saved deck, one clears all slots for AddDeck to fill, one takes the
 * tutorial's units. All of them write through GetDeckItem, which creates what is missing, and the
 * readers work on the same decks. LoadDeck has to run first, as the readers know only slots that
 * exist.
 */
#include "game/battle/flow/DeckGameController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/TutorialCustomConfig.h"
#include "game/meta/TutorialController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(SavedDeckController);
COMPONENT(InfiniteModeDeckController);
COMPONENT(TutorialDeckController);

namespace {

int SlotCount() { return static_cast<int>(GetConfig<GeneralConfig>().GetDefaultDeckItems().size()); }

// Grows the list until the place exists: asking an empty one for place 3 makes four elements.
// Growing a deque at its end leaves references to its elements valid, so slots handed out earlier
// can still be used. The place must not be negative.
template <class T>
T& GetOrMake(std::deque<T>& list, int place) {
  while (static_cast<int>(list.size()) <= place) list.emplace_back();
  return list[static_cast<size_t>(place)];
}

}  // namespace

int DeckGameController::DeckInUse() { return GetPlayerModel<DeckModel>().SelectedDeck(); }

DeckGameController::Deck& DeckGameController::GetDeck(int deck) { return GetOrMake(decks, deck); }

Rx<int>& DeckGameController::GetDeckItem(int deck, int slot) { return GetOrMake(GetDeck(deck), slot); }

std::vector<int> DeckGameController::GetDeckValue(int deck) {
  std::vector<int> units;
  for (const auto& slot : GetDeck(deck)) units.push_back(slot.Get());
  return units;
}

std::vector<int> DeckGameController::GetUnitCanSpawn(int deck) {
  std::vector<int> units = GetDeckValue(deck);
  std::erase(units, 0);
  return units;
}

void SavedDeckController::LoadDeck() {
  auto& saved = GetPlayerModel<DeckModel>();
  for (int slot = 0; slot < SlotCount(); ++slot)
    GetDeckItem(DeckInUse(), slot) = saved.GetDeckItemValue(DeckInUse(), slot);
}

// Writing the zeros also creates the slots, without which AddDeck would find none to fill.
void InfiniteModeDeckController::LoadDeck() {
  for (int slot = 0; slot < SlotCount(); ++slot) GetDeckItem(DeckInUse(), slot) = 0;
}

// With no empty slot left the unit is dropped silently; GetTotalSlotEmpty tells beforehand whether
// there is room.
void InfiniteModeDeckController::AddDeck(int index_num) {
  for (auto& slot : GetDeck(DeckInUse()))
    if (slot.Get() == 0) {
      slot = index_num;
      return;
    }
}

int InfiniteModeDeckController::GetTotalSlotEmpty(int deck) {
  return static_cast<int>(GetDeck(deck).size() - GetUnitCanSpawn(deck).size());
}

void TutorialDeckController::LoadDeck() {
  int slot = 0;
  for (const auto& unit : TutorialController::GetCustomTutorialConfig().decks) {
    const auto* item = GetConfig<ItemConfig>().GetConfig(unit.deck_unit_id);
    // A unit without an item row leaves its slot empty but still uses up the place, so those after
    // it keep theirs.
    GetDeckItem(0, slot++) = item ? item->index_num : 0;
  }
}

// Throws for a unit that the tutorial's config doesn't list, rather than making up a level.
int TutorialDeckController::GetLevel(int index_num) {
  const std::string& unit = GetRow<ItemConfig>(index_num).index_name;
  const auto* entry = TutorialController::GetCustomTutorialConfig().GetAttribute(unit);
  if (!entry) throw Error("the tutorial's deck has no {}", unit);
  return entry->deck_unit_lv;
}
