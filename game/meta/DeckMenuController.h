#pragma once
#include <vector>

#include "engine/core/Observable.h"
#include "engine/core/Ref.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

class CurrentItemDeck;

/// What the parts of the deck editor share while the menu is open. What it writes into decks stays.
class DeckMenuController : public SceneSingleton<DeckMenuController> {
 public:
  /// The deck in use. Choosing another one is saved by UpdateDeckUsing.
  Rx<int>& selectedDeckIndexRx() const;

  /// Exchanges the selected slot with that one, which is selected from then on. Saves.
  void SwapDeck(int slotChange, int deckIndex);
  void CopyDeck();
  /// Doesn't save.
  void PasteDeck();
  void UpdateDeckUsing();

  Rx<int> sCurrentDeckSlotRx;
  Rx<int> sCurrentUnitIndexRx;
  Rx<int> sLastUnitPickedRx{200001};
  Rx<SelectDeckActionType> deckActionTypeRx{SelectDeckActionType::undefined};
  std::vector<int> deckCopy;
  std::vector<Ref<CurrentItemDeck>> currentItemDecks;  // the slots on the screen, which come and go by themselves
};
