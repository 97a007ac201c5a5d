/*
 * A cell in the grid of owned units. SetData gives it a unit, taps go to DeckMenuController, and
 * the marks are worked out again from the editor's state and the deck whenever these change.
 */
#include "game/ui/deck/OwnedItemDeck.h"

#include "game/data/ItemConfig.h"
#include "game/meta/DeckController.h"
#include "game/meta/DeckMenuController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"
#include "game/ui/units/ContentUpgrade.h"
#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(OwnedItemDeck);

void OwnedItemDeck::OnStart() {
  // Reads index_num_ at the moment of the tap, so a reused cell reports the unit that it shows
  // now.
  btnSelect->onClick.Subscribe(subs, [this] { DeckMenuController::instance->TapUnit(index_num_); });
  btnInfo->onClick.Subscribe(subs, [this] { GotoUnit(); });
  ContentController::GetObservableUnlocked(ContentIndex::upgrade_unit_open).Subscribe(subs, [this](bool isOpen) {
    UIGrayscale::Apply(btnInfo->object(), isOpen ? 0.f : 1.f);
  });
}

void OwnedItemDeck::SetData(const ItemConfigItem& unit, double foodBuff) {
  // Set before the subscription, as ShowMarks compares with it.
  index_num_ = unit.index_num;
  card->Show(unit, foodBuff);
  objFXSuperLegend->SetActive(unit.rank == RankType::superlegend);
  const auto& editor = *DeckMenuController::instance;
  Combine(editor.deckActionTypeRx, editor.sCurrentUnitIndexRx, GetPlayerModel<DeckModel>().notifyDeckRx)
      .Subscribe(showing, [this] { ShowMarks(); });
}

void OwnedItemDeck::ShowMarks() {
  const auto& editor = *DeckMenuController::instance;
  const auto action = editor.deckActionTypeRx.Get();
  const bool isInDeck = DeckController::IsContain(editor.selectedDeckIndexRx().Get(), index_num_);
  const bool isPicked =
      action == SelectDeckActionType::pick_owned_deck && editor.sCurrentUnitIndexRx.Get() == index_num_;
  // With a slot picked first, each unit outside the deck is offered and grows to 1.03; those
  // already in it stay at 1.
  const bool canJoin = action == SelectDeckActionType::pick_current_deck && !isInDeck;
  objEquipped->SetActive(isInDeck);
  TutorialItemPresenter::NameIf(object(), !isInDeck, TutorialTargetNameType::button_deck_unit);
  objSelected->SetActive(canJoin || isPicked);
  objPicked->SetActive(isPicked);
  btnInfo->object().SetActive(isPicked);
  object().SetScale(canJoin || isPicked ? 1.03f : 1.f);
}

void OwnedItemDeck::GotoUnit() const {
  // The grey button still takes taps, so the lock is checked here as well.
  if (!ContentController::RequireUnlocked(ContentIndex::upgrade_unit_open)) return;
  auto& menu = *MenuController::instance;
  menu.GotoSubTabOfUpgradeAndDeck(SubTabUpgradeAndDeck::upgrade);
  // Hands over the same rank, type and elements, so that the other panel lists the units by the
  // filters under which this one was found.
  ContentUpgrade::SetFilter(menu.dUnitRankTypeRx.Get(), menu.dUnitFilterTypeRx.Get(), menu.dFilterElementalRx.Get(),
                            index_num_);
}
