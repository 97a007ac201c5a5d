#pragma once
#include "engine/particle/Emitter.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/ModeInfinityConfig.h"
#include "game/meta/StatController.h"

/// A card of an infinite run: who would come and how he fights, or what there is to gain.
class ItemCard : public Component {
  FIELDS(Component, btn, imgBGRarity, imgOutlineRarity, imgIcon, imgClass, imgElement, imgFlag, localizedHeader,
         localizedTitle, localizedDescription, txtAcquiredAmount, objCosts, txtFood, txtUnitCost, parentDescription,
         templateStatInfo, fx_select)
  void Setup(const ModeInfinityConfigItem& card);

  Ref<Button> btn;
  Ref<Image> imgBGRarity, imgOutlineRarity, imgIcon, imgClass, imgElement;
  Ref<Image> imgFlag;  // behind the level
  Ref<LocalizedText> localizedHeader, localizedTitle, localizedDescription;
  Ref<LocalizedText> txtAcquiredAmount;  // or the level
  Ref<Object> objCosts;
  Ref<Label> txtFood, txtUnitCost;  // and how many places he takes
  Ref<Object> parentDescription;
  Template templateStatInfo;
  Ref<Emitter> fx_select;

 private:
  void ShowUnit(const ModeInfinityConfigItem& card);
  void ShowPlaced(const ModeInfinityConfigItem& card);
  using Stats = StatController::Stats;
  /// With the values of `next` behind them where they differ.
  void ShowStats(const std::vector<GroupStatType>& groups, const Stats& now, const Stats& next);
};
