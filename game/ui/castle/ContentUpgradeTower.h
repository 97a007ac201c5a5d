#pragma once
#include "engine/ui/ListView.h"
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

/// What can be improved on the castle. One improvement is selected; the panel beside the grid shows it.
class ContentUpgradeTower : public Component {
  FIELDS(Component, adapterUpgradeTower, btnStatDetail, btnStatDetailWithIcon)
  void OnStart() override;

  Ref<ListView> adapterUpgradeTower;
  Ref<Button> btnStatDetail, btnStatDetailWithIcon;  // both open the same popup

 private:
  void UpdateAdapterTower(FilterType type);

  std::vector<std::string> stats_;
};
