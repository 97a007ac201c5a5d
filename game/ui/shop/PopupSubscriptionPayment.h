#pragma once
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/ShopConfig.h"

/// What a subscription brings and on which terms, before the store asks for money.
class PopupSubscriptionPayment : public BasePopup {
  FIELDS(BasePopup, txtTitle, txtDes, txtPrice, localizedTimeSub, txtPolicy, btnBuy)
  void SetData(const ShopConfigItem& shopCfg);

  Ref<LocalizedText> txtTitle, txtDes;
  Ref<Label> txtPrice;  // gone while the store names none
  Ref<LocalizedText> localizedTimeSub, txtPolicy;
  Ref<Button> btnBuy;
};
