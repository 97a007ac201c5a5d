#pragma once
#include <vector>

#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/units/UnitCard.h"

struct ItemConfigItem;

/// A unit's card in the grid of the upgrade tab. It follows the unit by itself; a tap selects it. The grid uses it
/// again for other units: the last SetData counts.
class ItemUpgradeCharacterPresenter : public Component {
  FIELDS(Component, btnSelect, card, imgSelect, objLock, objUnlockReady, imgLockFilled, txtUnlockProgress,
         objsUpgradable, objFXSuperLegend, redDotUpgradePresenter)
  void OnStart() override;
  /// `foodBuff`: what the castle saves, in per cent.
  void SetData(const ItemConfigItem& unit, double foodBuff);

  Ref<Button> btnSelect;
  Ref<UnitCard> card;
  Ref<Object> imgSelect;
  Ref<Object> objLock, objUnlockReady;
  Ref<Image> imgLockFilled;
  Ref<Label> txtUnlockProgress;
  std::vector<Ref<Object>> objsUpgradable;
  Ref<Object> objFXSuperLegend;
  Ref<RedDotPresenter> redDotUpgradePresenter;

 private:
  void ShowWhetherOwned();
  void ShowHiring(int unit);

  int unit_ = -1;
};
