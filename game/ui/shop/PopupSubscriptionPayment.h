#pragma once
#include "engine/core/Action.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/ShopConfig.h"

/// What a subscription brings and on which terms, before the store asks for money.
class PopupSubscriptionPayment : public BasePopup {
  FIELDS(BasePopup, txtTitle, txtDes, txtPrice, localizedTimeSub, txtPolicy, btnBuy, txtBuy)
  /// `whenBought` runs once the store has been asked, before it has answered.
  void SetData(const std::string& productId, Action<> whenBought = {});

  Ref<LocalizedText> txtTitle, txtDes;
  Ref<Label> txtPrice;
  Ref<LocalizedText> localizedTimeSub;  // its period, behind it
  Ref<LocalizedText> txtPolicy;
  Ref<Button> btnBuy;  // cancels one that runs
  Ref<LocalizedText> txtBuy;
  Action<> OnEventBuySuccess;

 private:
  void ShowPrice(const ShopConfigItem& shopCfg);
};
