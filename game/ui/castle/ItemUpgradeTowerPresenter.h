#pragma once
#include <string>
#include <vector>

#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/ui/menu/RedDotPresenter.h"

/// A stat of the castle in the grid of the castle's tab. It follows the stat by itself; a tap selects it. The grid uses
/// it again for other stats: the last SetData counts.
class ItemUpgradeTowerPresenter : public Component {
  FIELDS(Component, btnItem, localizedName, localizedLevel, imgIcon, imgBannerLevel, imgCostResource, txtAmount,
         objsCost, objsUpgradeable, objSelected, gsLockObj, lockParent, redDotUpgradePresenter)
  void OnStart() override;
  void SetData(const std::string& index_tower);

  Ref<Button> btnItem;
  Ref<LocalizedText> localizedName, localizedLevel;
  Ref<Image> imgIcon, imgBannerLevel, imgCostResource;
  Ref<Label> txtAmount;
  std::vector<Ref<Object>> objsCost;         // gone at the highest level
  std::vector<Ref<Object>> objsUpgradeable;  // there while the next level can be had
  Ref<Object> objSelected;
  std::vector<Ref<Object>> gsLockObj;  // without colour while it is locked
  Ref<Object> lockParent;
  Ref<RedDotPresenter> redDotUpgradePresenter;

 private:
  void ShowLevel();

  std::string index_tower_;
};
