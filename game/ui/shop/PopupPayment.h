#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

class IAPImplementation_server;
struct ShopConfigItem;

/// The store's own question before it takes the money.
class PopupPayment : public BasePopup {
  FIELDS(BasePopup, imgIcon, txtName, txtPrice, btnPay)
  void Setup(const ShopConfigItem& shopCfg, IAPImplementation_server& store);

  Ref<Image> imgIcon;
  Ref<LocalizedText> txtName;
  Ref<Label> txtPrice;
  Ref<Button> btnPay;

 private:
  Task<> Pay(Ref<IAPImplementation_server> store, std::string productId);
};
