#include "game/ui/menu/ContentUpgradeandDeckPresenter.h"

#include "game/data/GuideEnums.h"
#include "game/meta/TutorialController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(ContentUpgradeandDeckPresenter);

namespace {

constexpr int deck = static_cast<int>(SubTabUpgradeAndDeck::deck);
constexpr InformationIndexType help[] = {InformationIndexType::contents_deck_help_0,
                                         InformationIndexType::contents_unit_upgrade_help_0,
                                         InformationIndexType::contents_tower_upgrade_help_0};

Rx<int>& ChosenTab() { return MenuController::instance->selectedSubTabIndexRx[MenuContentType::upgrade_and_deck]; }

/// Until then there is nothing to say about the deck.
bool HasUnitToAdd() {
  auto& decks = GetPlayerModel<DeckModel>();
  return GetPlayerModel<UnitModel>().TotalUnitOwned() > decks.GetTotalUnitUsed(decks.SelectedDeck());
}

}  // namespace

void ContentUpgradeandDeckPresenter::OnStart() {
  unitRedDotPresenter->Set(RedDotController::instance->unitUpgradeState);
  towerRedDotPresenter->Set(RedDotController::instance->towerUpgradeState);
  ChosenTab().Subscribe(subs, [this](int index) { tabPresenter->indexRx = index; });
  tabPresenter->indexRx.Subscribe(subs, [this](int index) { Open(index); });
}

void ContentUpgradeandDeckPresenter::Open(int index) {
  const Template panels[] = {contentDeck, contentUpgrade, contentTower};
  Object& place = *tabPresenter->objPanels[static_cast<size_t>(index)];
  if (place.Children().empty()) Instantiate(panels[index], place);
  informationButtonPresenter->SetNewIndex(help[index]);
  if (index == deck && HasUnitToAdd())  // the star levels are explained where they are
    TutorialController::TrySetupTutorial(TutorialOpenContentType::content_upgrade, -1,
                                         {TutorialScriptOpenType::star_level_button_enable});
  ChosenTab() = index;
}
