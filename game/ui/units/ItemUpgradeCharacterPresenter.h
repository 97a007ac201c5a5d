#pragma once
#include <vector>

#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/ui/menu/RedDotPresenter.h"

struct ItemConfigItem;

/// A unit's card in the grid of the upgrade tab. It follows the unit by itself; a tap selects it. The grid uses it
/// again for other units: the last SetData counts.
class ItemUpgradeCharacterPresenter : public Component {
  FIELDS(Component, btnSelect, imgUnitIcon, imgSelect, imgElement, imgClass, localizedLevel, txtCost, objCost, objLock,
         objUnlockReady, imgLockFilled, txtUnlockProgress, objsUpgradable, stars, redDotUpgradePresenter)
  void OnStart() override;
  /// `foodBuff`: what the castle saves, in per cent.
  void SetData(const ItemConfigItem& unit, double foodBuff);

  Ref<Button> btnSelect;
  Ref<Image> imgUnitIcon, imgElement, imgClass;
  Ref<Object> imgSelect;
  Ref<LocalizedText> localizedLevel;
  Ref<Label> txtCost;
  Ref<Object> objCost;
  Ref<Object> objLock, objUnlockReady;
  Ref<Image> imgLockFilled;
  Ref<Label> txtUnlockProgress;
  std::vector<Ref<Object>> objsUpgradable;
  std::vector<Ref<Image>> stars;
  Ref<RedDotPresenter> redDotUpgradePresenter;

 private:
  void ShowUnit(const ItemConfigItem& unit);
  void ShowLevel(const ItemConfigItem& unit, double foodBuff);
  void ShowHiring(int unit);

  int unit_ = -1;
  Subscriptions shown_;
};
