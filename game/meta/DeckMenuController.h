#pragma once
#include <optional>
#include <vector>

#include "engine/core/Observable.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"

/// What the parts of the deck editor share while the menu is open. What it writes into decks stays.
class DeckMenuController : public SceneSingleton<DeckMenuController> {
 public:
  /// The deck in use. Choosing another one is saved by UpdateDeckUsing.
  Rx<int>& selectedDeckIndexRx() const;

  // The player edits the deck in use by taps alone. A slot that he picked stays picked while units of his go into it
  // and the ones after it; any other second tap ends the pick.
  void TapSlot(int slot);
  void TapUnit(int unit);
  void TapUnequip();
  /// Whoever the last button would take out: the slot of what is picked. None for a deck's only unit, which stays.
  std::optional<int> SlotToUnequip() const;
  /// Whom the editor tells about: the unit in the picked slot, the picked unit, else the last one of either.
  Observable<int> UnitShownRx() const;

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
};
