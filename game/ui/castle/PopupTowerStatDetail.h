#pragma once
#include "engine/core/Template.h"
#include "engine/skeleton/SkeletonView.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"
#include "game/data/StatEnums.h"

/// Where the castle's stats come from: the castle itself, its improvements, treasures and boosters.
class PopupTowerStatDetail : public BasePopup {
  FIELDS(BasePopup, txtTowerName, localizedStatName, localizedLevel, skeletonGraphic, imgTowerType, imgBannerLevel,
         parentStat, statItem)
  /// With the level of this stat.
  void Setup(const std::string& tower_index);

  Ref<LocalizedText> txtTowerName, localizedStatName, localizedLevel;
  Ref<SkeletonView> skeletonGraphic;
  Ref<Image> imgTowerType, imgBannerLevel;
  Asset<ScriptableAssetTexture> assetTextureTowerType{"tower-types"};  // by the kind of the stat
  Ref<Object> parentStat;
  Template statItem;

 private:
  void InitStatInformation();
  void AddLine(GroupStatType stat, const std::string& value, const std::vector<std::string>& sources);
};
