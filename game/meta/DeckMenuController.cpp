/*
 * Turns taps in the deck editor into changes of the deck in use. deckActionTypeRx holds what was
 * picked: nothing, a slot of the deck, or a unit from the owned ones. The first tap sets it, and
 * the second one swaps, equips or unequips through DeckController or SwapDeck, which save.
 * sLastUnitPickedRx remembers the last unit so that the editor has one to show when nothing is
 * picked or the picked slot is empty.
 */
#include "game/meta/DeckMenuController.h"

#include "game/app/BannerController.h"
#include "game/app/Refusal.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/meta/DeckController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(DeckMenuController);

namespace {
DeckModel& Decks() { return GetPlayerModel<DeckModel>(); }
}  // namespace

Rx<int>& DeckMenuController::selectedDeckIndexRx() const { return Decks().deckUseRx; }

// The first tap picks the slot and returns early. A second tap acts on the earlier pick and falls
// through to the end, which clears it.
void DeckMenuController::TapSlot(int slot) {
  const int deck = selectedDeckIndexRx().Get(), selected = sCurrentDeckSlotRx.Get();
  const int unit = Decks().GetDeckItemValue(deck, slot);
  switch (deckActionTypeRx.Get()) {
    case SelectDeckActionType::undefined:
      sCurrentDeckSlotRx = slot;
      // An empty slot can be picked too, but it leaves the last unit shown as it was.
      if (unit != 0) sLastUnitPickedRx = unit;
      deckActionTypeRx = SelectDeckActionType::pick_current_deck;
      return;
    case SelectDeckActionType::pick_current_deck:
      // Tapping the picked slot again changes nothing and just ends the pick.
      if (slot != selected) {
        // Read before the swap, which moves both values. If the tapped slot holds B, B is
        // remembered; if it is empty, the unit from the selected slot is, as it moves there.
        const int moved = unit != 0 ? unit : Decks().GetDeckItemValue(deck, selected);
        SwapDeck(slot, deck);
        if (moved != 0) sLastUnitPickedRx = moved;
      }
      break;
    case SelectDeckActionType::pick_owned_deck:
      DeckController::EquipDeck(sCurrentUnitIndexRx.Get(), slot, deck, true);
      sLastUnitPickedRx = sCurrentUnitIndexRx.Get();
      break;
  }
  deckActionTypeRx = SelectDeckActionType::undefined;
}

void DeckMenuController::TapUnit(int unit) {
  const int deck = selectedDeckIndexRx().Get(), selected = sCurrentDeckSlotRx.Get();
  switch (deckActionTypeRx.Get()) {
    case SelectDeckActionType::undefined:
      sCurrentUnitIndexRx = unit;
      sLastUnitPickedRx = unit;
      deckActionTypeRx = SelectDeckActionType::pick_owned_deck;
      return;
    // With a slot picked, units can be tapped one after another to fill the deck, so this case
    // returns without ending the pick.
    case SelectDeckActionType::pick_current_deck:
      // A unit already in the deck is ignored, and the slot stays picked.
      if (DeckController::IsContain(deck, unit)) return;
      DeckController::EquipDeck(unit, selected, deck, true);
      // Moves on to the next slot and wraps round: with 5 slots, slot 4 is followed by 0.
      sCurrentDeckSlotRx = (selected + 1) % GetConfig<GeneralConfig>().default_deck_slot_count();
      sLastUnitPickedRx = unit;
      return;
    case SelectDeckActionType::pick_owned_deck:
      deckActionTypeRx = SelectDeckActionType::undefined;
  }
}

std::optional<int> DeckMenuController::SlotToUnequip() const {
  const int deck = selectedDeckIndexRx().Get(), selected = sCurrentDeckSlotRx.Get();
  const auto action = deckActionTypeRx.Get();
  if (action == SelectDeckActionType::undefined || DeckController::IsDeckContainSingleUnit(deck)) return std::nullopt;
  // For a picked unit this is the slot it has in the deck, or none if it isn't in there.
  if (action == SelectDeckActionType::pick_owned_deck)
    return DeckController::TryGetSlotByIndexUnit(deck, sCurrentUnitIndexRx.Get());
  return DeckController::IsEmpty(deck, selected) ? std::nullopt : std::optional(selected);
}

Observable<int> DeckMenuController::UnitShownRx() const {
  // The deck's notification takes part only to work the result out again when the deck changes;
  // its value is ignored.
  return Combine(deckActionTypeRx, sCurrentDeckSlotRx, sCurrentUnitIndexRx, sLastUnitPickedRx, Decks().notifyDeckRx)
      .Map([this](SelectDeckActionType action, int slot, int picked, int last, bool) {
        if (action == SelectDeckActionType::pick_owned_deck) return picked;
        if (action == SelectDeckActionType::undefined) return last;
        // The slot is read from the deck at this moment, so a swap or an equip shows the new unit.
        const int unit = Decks().GetDeckItemValue(selectedDeckIndexRx().Get(), slot);
        return unit != 0 ? unit : last;
      });
}

void DeckMenuController::TapUnequip() {
  const int deck = selectedDeckIndexRx().Get();
  // Refused before anything else, so the pick survives and the deck keeps its only unit.
  if (DeckController::IsDeckContainSingleUnit(deck)) {
    Refuse("name_text_unequip_deck_slot");
    return;
  }
  // UnequipDeck looks for a unit, not a slot, so the slot is turned back into its unit. With
  // nothing to remove, the pick still ends below.
  if (auto slot = SlotToUnequip()) DeckController::UnequipDeck(Decks().GetDeckItemValue(deck, *slot), deck);
  deckActionTypeRx = SelectDeckActionType::undefined;
}

void DeckMenuController::SwapDeck(int slotChange, int deckIndex) {
  auto& deck = Decks().GetDeck(deckIndex);
  const int selected = sCurrentDeckSlotRx.Get();
  // Both values are read before either slot is written, or the second write would copy the first.
  const int unit = deck.GetSlotValue(selected), other = deck.GetSlotValue(slotChange);
  deck.Set(selected, other);
  deck.Set(slotChange, unit);
  // The selection follows the unit that was in the selected slot.
  sCurrentDeckSlotRx = slotChange;
  Decks().Save();
}

// Keeps plain numbers, so later edits of the deck don't change the copy, and it can be pasted into
// another deck.
void DeckMenuController::CopyDeck() { deckCopy = Decks().GetDeck(selectedDeckIndexRx().Get()).GetDecksValue(); }

void DeckMenuController::PasteDeck() {
  if (deckCopy.empty()) {
    BannerController::instance->ShowBanner(BannerType::good, "text_you_need_to_copy_deck");
    return;
  }
  // Overwrites the deck in use slot by slot, with the copied zeros emptying slots. The copy is
  // kept and can be pasted again.
  for (size_t slot = 0; slot < deckCopy.size(); ++slot)
    Decks().GetDeckItem(selectedDeckIndexRx().Get(), static_cast<int>(slot)) = deckCopy[slot];
}

// Saves the whole model, and with it both the chosen deck and anything pasted.
void DeckMenuController::UpdateDeckUsing() { Decks().Save(); }
