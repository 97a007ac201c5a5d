#pragma once
#include "engine/core/Template.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/ui/castle/SelectedTowerPart.h"

/// The upper part of the castle's panel: how the castle looks, what the selected stat gives now and at its next level,
/// and a line for each thing that each of the castle's stats gives.
class TowerDescriptionPresenter : public SelectedTowerPart {
  FIELDS(SelectedTowerPart, localizedTowerName, skeletonGraphic, localizedStatName, localizedLevel, imgIcon,
         imgBannerLevel, txtStatUpgradeVal, objsUpgradeable, parentStat, statItem)
  void OnStart() override;
  /// What the stat adds to the castle: now, how much more after its next level, and then.
  static std::string StatUpgradeText(const std::string& index_tower);

  Ref<LocalizedText> localizedTowerName, localizedStatName, localizedLevel;
  Ref<SkeletonView> skeletonGraphic;
  Ref<Image> imgIcon, imgBannerLevel;
  Ref<Label> txtStatUpgradeVal;
  std::vector<Ref<Object>> objsUpgradeable;  // there while the next level can be had
  Ref<Object> parentStat;
  Template statItem;

 private:
  void InitTowerStat();
  void ShowCastle();
  void Show(const std::string& index_tower) override;
  void ShowLevel(const std::string& index_tower);
};
