#pragma once
#include <vector>

#include "engine/core/Template.h"
#include "game/ui/menu/MultiTabPresenter.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/widgets/InformationButtonPresenter.h"

/// The tab of heroes and castle, with tabs of its own. Each of their panels is made when it is first chosen.
class ContentUpgradeandDeckPresenter : public Component {
  FIELDS(Component, tabPresenter, unitRedDotPresenter, towerRedDotPresenter, informationButtonPresenter, contentDeck,
         contentUpgrade, contentTower)
  void OnStart() override;

  Ref<MultiTabPresenter> tabPresenter;
  Ref<RedDotPresenter> unitRedDotPresenter, towerRedDotPresenter;
  Ref<InformationButtonPresenter> informationButtonPresenter;
  Template contentDeck, contentUpgrade, contentTower;

 private:
  void Open(int index);
};
