#pragma once
#include <string>
#include <vector>

#include "engine/core/RxList.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/DesignerAsset.h"
#include "game/data/ScriptableAssets.h"

struct ItemConfigItem;

/// Presents new units and treasures over the whole screen, one after the other; a treasure that completes its set is
/// followed by the set. The screen below goes on when `newItems` is empty.
class MyNewItemDisplay : public Component {
  FIELDS(Component, parentMain, skeletonGraphic, scriptableSizeUnitCharacter, objFxRank, imgNew, objFirework,
         localizedTitle, localizedNewUnitWave, objRarity, localizedRarity, objInfoTreasure, txtRankTreasure,
         txtNameTreasure, objUnitIcon, imgIconClass, imgIconElement, localizedUnitDesc, btnOpenUnitUnlocked, btnSkipAll)
  enum class NotifyType { normal_item, treasure_buff };
  struct ItemData {
    int index = 0;  // the item's number; of a completed set the number of its tier
    NotifyType type = NotifyType::normal_item;
    friend bool operator==(const ItemData&, const ItemData&) = default;
  };

  void OnStart() override;
  /// By the numbers of the items.
  void Setup(const std::vector<int>& items);
  void NextItem();
  bool StillContainNewItem() const { return !newItems.empty(); }

  RxList<ItemData> newItems;  // the last one is shown

  Ref<Object> parentMain;
  Ref<SkeletonView> skeletonGraphic;
  Asset<ScriptableSizeUnitCharacter> scriptableSizeUnitCharacter;
  std::vector<Ref<Object>> objFxRank;  // from common to superlegend
  Ref<Image> imgNew;
  Ref<Object> objFirework;
  Ref<LocalizedText> localizedTitle, localizedNewUnitWave;
  Ref<Object> objRarity;
  Ref<LocalizedText> localizedRarity;
  Ref<Object> objInfoTreasure;
  Ref<LocalizedText> txtRankTreasure, txtNameTreasure;
  Ref<Object> objUnitIcon;
  Ref<Image> imgIconClass, imgIconElement;
  Ref<LocalizedText> localizedUnitDesc;
  Ref<Button> btnOpenUnitUnlocked, btnSkipAll;

 private:
  void ShowLast();
  void ShowUnit(const ItemConfigItem& unit);
  void ShowTreasure(const ItemConfigItem& item);
  void ShowSet(int tier);
  void Wave(const std::string& key);

  Subscriptions queue_, page_;
};
