/*
 * Builds the deck editor: the slots, the decks to choose from, the stats and the list of owned
 * units. The widgets do not call each other but meet in DeckMenuController, which holds what is
 * picked, and in MenuController, which holds the filters. The list follows the filters from OnShow
 * until OnHide clears shown_, while the subscriptions made in OnStart stay.
 */
#include "game/ui/deck/ContentDeck.h"

#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/meta/BuffController.h"
#include "game/meta/DeckMenuController.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/deck/CurrentItemDeck.h"
#include "game/ui/deck/OwnedItemDeck.h"
#include "game/ui/deck/SlotItemDeck.h"
#include "game/ui/deck/StatInfoDeckCharacterPresenter.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/ContentUpgrade.h"

COMPONENT(ContentDeck);

void ContentDeck::OnShow() {
  // Read before the subscription below, because UpdateAdapterUnit hands this value to the cells.
  foodBuff_ = UnitController::GetFoodTowerBuff();
  DeckMenuController::instance->sLastUnitPickedRx.Notify();  // boosters may have changed his stats
  auto& menu = *MenuController::instance;
  Combine(menu.dUnitFilterTypeRx, menu.dUnitRankTypeRx, menu.dFilterElementalRx.Items(),
          GetPlayerModel<UnitModel>().notifyNewUnitRx)
      .Subscribe(shown_, [this] { UpdateAdapterUnit(); });
}

void ContentDeck::OnStart() {
  const auto& settings = GetConfig<GeneralConfig>();
  txtAdvantage->SetParameters({settings.elemental_advantage_damage_multiply()});
  txtDisadvantage->SetParameters({settings.elemental_disadvantage_damage_multiply()});

  auto& menu = *MenuController::instance;
  dropFilter->Setup(menu.dUnitFilterTypeRx, {FilterType::all_unit, FilterType::unit_melee, FilterType::unit_range},
                    LocalizedHelper::GetKeyFilterType);
  dropRank->Setup(menu.dUnitRankTypeRx,
                  {RankType::all, RankType::common, RankType::rare, RankType::legend, RankType::superlegend},
                  LocalizedHelper::GetKeyRank);
  elementFilter->Setup(menu.dFilterElementalRx);

  // The number is given after the widget is made, and must be there before its OnStart runs, which
  // uses it to find the unit of the slot.
  for (int slot = 0; slot < settings.default_deck_slot_count(); ++slot)
    Instantiate<CurrentItemDeck>(templateCurrentItemDeck, *currentDeckParent).slot_count = slot;
  for (int deck = 0; deck < settings.deck_page_max_count(); ++deck)
    Instantiate<SlotItemDeck>(templateSlotItemDeck, *slotItemDeckParent).deck_slot = deck;
  for (GroupStatType stat : {GroupStatType::attack_power, GroupStatType::hp_max, GroupStatType::defence,
                             GroupStatType::atk_spd, GroupStatType::move_spd})
    Instantiate<StatInfoDeckCharacterPresenter>(templateStat, *parentStat).Setup(stat);
  DeckMenuController::instance->UnitShownRx().Subscribe(
      subs, [this](int unit) { txtPicked->SetKey(GetRow<ItemConfig>(unit).name_text); });
  // The unit stays the same when a booster starts or ends, so it is announced again to have its
  // stats worked out anew.
  BuffController::OnRunningChange(subs, [] { DeckMenuController::instance->sLastUnitPickedRx.Notify(); });
  DeckMenuController::instance->selectedDeckIndexRx().Subscribe(
      subs, [] { DeckMenuController::instance->UpdateDeckUsing(); });
}

void ContentDeck::UpdateAdapterUnit() {
  // What was picked may no longer be on the list.
  auto& action = DeckMenuController::instance->deckActionTypeRx;
  // A pick from the current deck is kept, since the filters do not touch the slots.
  if (action.Get() == SelectDeckActionType::pick_owned_deck) action = SelectDeckActionType::undefined;

  auto& menu = *MenuController::instance;
  units_ = ContentUpgrade::GetUnitCfgs(menu.dUnitRankTypeRx.Get(), menu.dUnitFilterTypeRx.Get(), true,
                                       menu.dFilterElementalRx.Get());
  // -1 means that no unit is chosen yet; the first on the list then becomes the choice. An empty
  // list leaves it at -1, and the check for that comes first because front() needs an element.
  if (!units_.empty() && menu.selectedUpgradeIndexNumRx.Get() == -1)
    menu.selectedUpgradeIndexNumRx = units_.front()->index_num;
  txtNobody->SetActive(units_.empty());
  // The callback looks into units_ by index, so the list is replaced first and its count given
  // afterwards.
  adapterUpgrade->SetCount(static_cast<int>(units_.size()), [this](Object& cell, int index) {
    cell.Get<OwnedItemDeck>()->SetData(*units_[static_cast<size_t>(index)], foodBuff_);
  });
}
