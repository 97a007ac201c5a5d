#pragma once
#include "engine/core/Task.h"
#include "engine/ui/Widgets.h"
#include "game/app/BasePopup.h"

/// What the shop will show when it is opened next. The battle goes on.
class PopupShop : public BasePopup {
  FIELDS(BasePopup, btnGotoGem, btnGotoGold)
  void OnStart() override;
  static void Open();

  Ref<Button> btnGotoGem, btnGotoGold;
};
