/*
 * Declares a popup that OnStart fills with rows made from a template under parentBuff, beside a
 * countdown and a button for renewing them.
 */
#pragma once
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

/// The boosters on offer today.
class PopupBuffBooster : public BasePopup {
  FIELDS(BasePopup, parentBuff, itemBuy_buff_adshop, btnRefresh, txtRefreshTime, localizedDailyLimit)
  void OnStart() override;
  static void Open();

  Ref<Object> parentBuff;
  Template itemBuy_buff_adshop;
  Ref<Button> btnRefresh;
  Ref<LocalizedText> txtRefreshTime, localizedDailyLimit;
};
