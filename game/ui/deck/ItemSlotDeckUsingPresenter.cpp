/*
 * Shows the unit in one slot of whichever deck is in use, through two layers of subscriptions: the
 * outer follows the choice of deck, the inner that deck's slot and the unit stats.
 */
#include "game/ui/deck/ItemSlotDeckUsingPresenter.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/meta/DeckController.h"
#include "game/meta/UnitController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"

COMPONENT(ItemSlotDeckUsingPresenter);

void ItemSlotDeckUsingPresenter::OnStart() {
  auto& decks = GetPlayerModel<DeckModel>();
  decks.deckUseRx.Subscribe(subs, [this](int deck) { FollowDeck(deck); });
  decks.notifyDeckRx.Subscribe(subs, [this, &decks] {
    crown->SetActive(DeckController::TryGetSlotRepresentativeUnit(decks.SelectedDeck()) == slot_count);
  });
}

void ItemSlotDeckUsingPresenter::FollowDeck(int deck) {
  // Without this the slot of the deck before would go on drawing its units here.
  deck_.Clear();
  Combine(GetPlayerModel<DeckModel>().GetDeckItem(deck, slot_count),
          GetPlayerModel<TowerModel>().GetNotifyStatChanged())
      .Subscribe(deck_, [this](int unit, bool) { ShowUnit(unit); });
}

void ItemSlotDeckUsingPresenter::ShowUnit(int unit) {
  // Unit 0 is an empty slot; it shows the plus and is never looked up in the config.
  card->object().SetActive(unit != 0);
  iconPlus->SetActive(unit == 0);
  if (unit != 0) card->Show(GetRow<ItemConfig>(unit), UnitController::GetFoodTowerBuff());
}
