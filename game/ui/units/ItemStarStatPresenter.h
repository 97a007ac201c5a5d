#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/data/ScriptableAssets.h"
#include "game/data/StatEnums.h"
#include "game/ui/menu/RedDotPresenter.h"

/// One stat that a promotion of a unit has opened, and the button that raises it. It follows the stat by itself.
class ItemStarStatPresenter : public Component {
  FIELDS(Component, parentStar, starTemplate, txtNameStat, txtStatDescription, btnLevelUp, objNotMax, imgIconCost,
         txtCostNotMax, txtDescriptionNotMax, txtDescriptionMax, objLocked, redDotStarPresenter)
  void OnStart() override;
  /// `slot` is the promotion, `indexStat` the place among its stats, `statsBreak` what the unit's breaks add to each.
  /// Once.
  void Setup(int index_num, int slot, int indexStat, const OrderedMap<GroupStatType, double>& statsBreak);

  Ref<Object> parentStar;
  Template starTemplate;
  Ref<LocalizedText> txtNameStat;
  Ref<Label> txtStatDescription;
  Ref<Button> btnLevelUp;
  Ref<Object> objNotMax;  // its level and the price of the next one, while there is one to be had
  Ref<Image> imgIconCost;
  Ref<Label> txtCostNotMax;
  Asset<ScriptableCurrencyColor> dataColor{"currency-colors"};  // of that price
  Ref<LocalizedText> txtDescriptionNotMax;
  Ref<LocalizedText> txtDescriptionMax;  // in their place: why there is none
  Ref<Object> objLocked;
  Ref<RedDotPresenter> redDotStarPresenter;

 private:
  void Show();
  std::string GetStatValue(int level, bool getNextStat) const;
  void LevelUp();

  int index_num_ = 0, slot_ = 0, indexStat_ = 0;
  double statBreak_ = 0;
};
