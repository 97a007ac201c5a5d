/*
 * Adds editing to a slot of the deck in use: the base class shows the unit, and this one passes
 * taps to DeckMenuController and redraws its marks when the editor's state or the deck changes.
 */
#include "game/ui/deck/CurrentItemDeck.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/meta/DeckMenuController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"

COMPONENT(CurrentItemDeck);

void CurrentItemDeck::OnStart() {
  ItemSlotDeckUsingPresenter::OnStart();
  auto& editor = *DeckMenuController::instance;
  for (Ref<Button> button : btnSelect)
    button->onClick.Subscribe(subs, [this] { DeckMenuController::instance->TapSlot(slot_count); });
  // No slot is passed on: the button shows just in the slot that the editor itself names in
  // SlotToUnequip.
  for (Ref<Button> button : btnUnequips)
    button->onClick.Subscribe(subs, [] { DeckMenuController::instance->TapUnequip(); });
  Combine(editor.deckActionTypeRx, editor.sCurrentDeckSlotRx, editor.sCurrentUnitIndexRx,
          GetPlayerModel<DeckModel>().notifyDeckRx)
      .Subscribe(subs, [this] { ShowMarks(); });
}

void CurrentItemDeck::ShowMarks() {
  const auto& editor = *DeckMenuController::instance;
  const auto action = editor.deckActionTypeRx.Get();
  const bool isPicked =
      action == SelectDeckActionType::pick_current_deck && editor.sCurrentDeckSlotRx.Get() == slot_count;
  objPicked->SetActive(isPicked);
  // Lights up in every slot while any pick is under way, whereas objPicked marks the one slot
  // picked.
  objSelected->SetActive(action != SelectDeckActionType::undefined);
  const bool canLeave = editor.SlotToUnequip() == slot_count;
  // Whole division: of six slots 0 to 2 are above, of five just 0 and 1.
  const bool isAbove = slot_count < GetConfig<GeneralConfig>().default_deck_slot_count() / 2;
  layoutSelectUnequip->SetActive(canLeave && isAbove);
  layoutSelectUnequipBottom->SetActive(canLeave && !isAbove);
}
