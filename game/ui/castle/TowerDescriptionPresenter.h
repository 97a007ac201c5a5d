#pragma once
#include "engine/core/Template.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/ui/castle/SelectedTowerPart.h"

/// The upper part of the castle's panel: how the castle looks, what the selected stat gives now and at its next level,
/// and a line for each thing that each of the castle's stats gives.
class TowerDescriptionPresenter : public SelectedTowerPart {
  FIELDS(SelectedTowerPart, localizedTowerName, skeletonGraphic, localizedStatSelectedName, localizedLevel, imgIcon,
         imgBannerLevel, imgCostResource, txtAmount, objSelectedCost, objsUpgradeable, localizedStatName,
         imgUpgradeIcon, txtStatUpgradeVal, parentStat, statItem)
  void OnStart() override;
  /// What the stat adds to the castle: now, how much more after its next level, and then.
  static std::string StatUpgradeText(const std::string& index_tower);

  Ref<LocalizedText> localizedTowerName;
  Ref<SkeletonView> skeletonGraphic;
  // The stat as its card in the grid shows it
  Ref<LocalizedText> localizedStatSelectedName, localizedLevel;
  Ref<Image> imgIcon, imgBannerLevel, imgCostResource;
  Ref<Label> txtAmount;
  Ref<Object> objSelectedCost;               // gone at the highest level
  std::vector<Ref<Object>> objsUpgradeable;  // there while the next level can be had
  // What it gives
  Ref<LocalizedText> localizedStatName;
  Ref<Image> imgUpgradeIcon;
  Ref<Label> txtStatUpgradeVal;
  Ref<Object> parentStat;
  Template statItem;

 private:
  void InitTowerStat();
  void ShowCastle();
  void Show(const std::string& index_tower) override;
  void ShowLevel(const std::string& index_tower);
};
