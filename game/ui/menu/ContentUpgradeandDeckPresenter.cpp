/*
 * Keeps the inner tab presenter and the sub-tab index that MenuController remembers equal in both
 * directions. A change of the remembered index moves the presenter, and a change of the presenter
 * goes through Open, which fills the panel, switches the help topic and writes the index back.
 */
#include "game/ui/menu/ContentUpgradeandDeckPresenter.h"

#include "game/data/GuideEnums.h"
#include "game/meta/TutorialController.h"
#include "game/ui/menu/RedDotController.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(ContentUpgradeandDeckPresenter);

namespace {

constexpr int units = static_cast<int>(SubTabUpgradeAndDeck::upgrade);
// In the order of the panels in Open and of objPanels, since one index picks from all three.
constexpr InformationIndexType help[] = {InformationIndexType::contents_deck_help_0,
                                         InformationIndexType::contents_unit_upgrade_help_0,
                                         InformationIndexType::contents_tower_upgrade_help_0};

Rx<int>& ChosenTab() { return MenuController::instance->selectedSubTabIndexRx[MenuContentType::upgrade_and_deck]; }

}  // namespace

void ContentUpgradeandDeckPresenter::OnStart() {
  unitRedDotPresenter->Set({RedDotController::instance->unitUpgradeState, RedDotController::instance->promoState});
  towerRedDotPresenter->Set(RedDotController::instance->towerUpgradeState);
  // Comes first, so that the remembered tab reaches the presenter before Open writes the
  // presenter's own index over it.
  ChosenTab().Subscribe(subs, [this](int index) { tabPresenter->indexRx = index; });
  tabPresenter->indexRx.Subscribe(subs, [this](int index) { Open(index); });
}

void ContentUpgradeandDeckPresenter::Open(int index) {
  const Template panels[] = {contentDeck, contentUpgrade, contentTower};
  Object& place = *tabPresenter->objPanels[static_cast<size_t>(index)];
  if (place.Children().empty()) Instantiate(panels[index], place);
  informationButtonPresenter->SetNewIndex(help[index]);
  if (index == units) TutorialController::TrySetupTutorial(TutorialOpenContentType::content_upgrade);
  ChosenTab() = index;
}
