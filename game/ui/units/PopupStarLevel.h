#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/ui/units/UnitHead.h"

struct UnitPromotionConfigItem;

/// What the promotions of a unit have opened: its stars, each of which strengthens one stat, and what that makes of the
/// unit.
class PopupStarLevel : public BasePopup {
  FIELDS(BasePopup, head, txtFood, btnStatDetail, parentStat, unitStatItemPresenter, parentStar, itemStarStatPresenter,
         parentCurrency, currency)
  void Setup(int index_num);

  Ref<UnitHead> head;
  Ref<Label> txtFood;
  Ref<Button> btnStatDetail;
  Ref<Object> parentStat, parentStar, parentCurrency;
  Template unitStatItemPresenter, itemStarStatPresenter, currency;

 private:
  void InitStatInformation(const ItemConfigItem& unit);
  void InitStars(const ItemConfigItem& unit);
  void InitCurrencies(const UnitPromotionConfigItem& promotions);
};

/// Of the unit that is selected in the menu.
Task<> OpenStarLevel();
