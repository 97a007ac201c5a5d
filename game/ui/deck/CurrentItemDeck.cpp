#include "game/ui/deck/CurrentItemDeck.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/meta/DeckController.h"
#include "game/meta/DeckMenuController.h"
#include "game/meta/UnitController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TowerModel.h"

COMPONENT(CurrentItemDeck);

void CurrentItemDeck::OnStart() {
  auto& editor = *DeckMenuController::instance;
  auto& decks = GetPlayerModel<DeckModel>();
  for (Ref<Button> button : btnSelect)
    button->onClick.Subscribe(subs, [this] { DeckMenuController::instance->TapSlot(slot_count); });
  for (Ref<Button> button : btnUnequips)
    button->onClick.Subscribe(subs, [] { DeckMenuController::instance->TapUnequip(); });
  decks.deckUseRx.Subscribe(subs, [this](int deck) { FollowDeck(deck); });
  Combine(editor.deckActionTypeRx, editor.sCurrentDeckSlotRx, editor.sCurrentUnitIndexRx, decks.notifyDeckRx)
      .Subscribe(subs, [this] { ShowMarks(); });
}

void CurrentItemDeck::FollowDeck(int deck) {
  deck_.Clear();
  Combine(GetPlayerModel<DeckModel>().GetDeckItem(deck, slot_count),
          GetPlayerModel<TowerModel>().GetNotifyStatChanged())
      .Subscribe(deck_, [this](int unit, bool) { ShowUnit(unit); });
}

void CurrentItemDeck::ShowUnit(int unit) {
  card->object().SetActive(unit != 0);
  iconPlus->SetActive(unit == 0);
  if (unit != 0) card->Show(GetRow<ItemConfig>(unit), UnitController::GetFoodTowerBuff());
}

void CurrentItemDeck::ShowMarks() {
  const auto& editor = *DeckMenuController::instance;
  const auto action = editor.deckActionTypeRx.Get();
  const bool isPicked =
      action == SelectDeckActionType::pick_current_deck && editor.sCurrentDeckSlotRx.Get() == slot_count;
  objPicked->SetActive(isPicked);
  objSelected->SetActive(action != SelectDeckActionType::undefined && !isPicked);
  crown->SetActive(DeckController::TryGetSlotRepresentativeUnit(editor.selectedDeckIndexRx().Get()) == slot_count);

  const bool canLeave = editor.SlotToUnequip() == slot_count;
  const bool isAbove = slot_count < GetConfig<GeneralConfig>().default_deck_slot_count() / 2;
  layoutSelectUnequip->SetActive(canLeave && isAbove);
  layoutSelectUnequipBottom->SetActive(canLeave && !isAbove);
}
