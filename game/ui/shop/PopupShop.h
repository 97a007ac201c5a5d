#pragma once
#include "engine/core/Task.h"
#include "engine/ui/Widgets.h"
#include "game/app/BasePopup.h"

/// From a battle to the shop: it opens when the battle is over, with what was chosen here.
class PopupShop : public BasePopup {
  FIELDS(BasePopup, btnGotoGem, btnGotoGold)
  void OnStart() override;
  static void Open();

  Ref<Button> btnGotoGem, btnGotoGold;
};
