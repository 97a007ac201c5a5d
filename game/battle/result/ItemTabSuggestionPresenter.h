#pragma once
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

/// What makes a player stronger who has just lost: shortcuts into the menu, but to the castle and the treasures only as
/// long as something is left there. Lies on the defeat popup, which leads there.
class ItemTabSuggestionPresenter : public Component {
  FIELDS(Component, btnUnitUpgradeGo, btnTowerUpgradeGo, btnTreasureBuffGo, btnBattleSkills, btnElementalGo,
         objSkillsLock)
  void OnStart() override;

  Ref<Button> btnUnitUpgradeGo, btnTowerUpgradeGo, btnTreasureBuffGo, btnBattleSkills, btnElementalGo;
  Ref<Object> objSkillsLock;

 private:
  void Suggest(Button& button, ContentIndex content);
  void ShowSkills();
};
