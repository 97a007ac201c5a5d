#pragma once
#include <string>

#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

struct ShopConfigItem;

/// The store's own question before it takes the money.
class PopupPayment : public BasePopup {
  FIELDS(BasePopup, imgIcon, txtName, txtPrice, btnPay, txtPay)
  /// `pay` runs when the player has said yes; the popup stays until it has ended.
  void Setup(const ShopConfigItem& shopCfg, std::function<Task<>()> pay);
  /// Who goes back instead hears that nothing was bought.
  void OnClosePopup(bool isRunAnim) override;

  Ref<Image> imgIcon;
  Ref<LocalizedText> txtName;
  Ref<Label> txtPrice, txtPay;
  Ref<Button> btnPay;

 private:
  Task<> Pay();
  std::string productId_;
  std::function<Task<>()> pay_;
};
