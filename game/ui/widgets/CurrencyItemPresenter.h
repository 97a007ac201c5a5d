#pragma once
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"
#include "game/data/ScriptableAssets.h"
#include "game/ui/widgets/TooltipButtonPresenter.h"

/// How much the player has of a currency, with its tooltip and a way to more.
class CurrencyItemPresenter : public Component {
  FIELDS(Component, btnTooltip, btnMoveTo, imgCurrency, txtCurrency, currencyType, contentType)
  void OnStart() override;
  void SetCurrencyType(CurrencyType type);

  Ref<TooltipButtonPresenter> btnTooltip;
  Ref<Button> btnMoveTo;
  Ref<Image> imgCurrency;
  Ref<Label> txtCurrency;
  Asset<ScriptableCurrencyColor> dataColor{"currency-colors"};
  CurrencyType currencyType = CurrencyType::gem;
  MenuContentType contentType = MenuContentType::undefined;  // where btnMoveTo leads; nowhere: it is hidden

 private:
  void Setup();
  void MoveTo() const;
  Subscriptions disposables_;
};
