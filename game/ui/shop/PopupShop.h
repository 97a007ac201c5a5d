#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "game/app/BasePopup.h"

/// Chooses what the shop will show when it is opened next. Nobody leaves the battle for it.
class PopupShop : public BasePopup {
  FIELDS(BasePopup, btnGotoGem, btnGotoGold, objChosen)
  void OnStart() override;
  static void Open();

  Ref<Button> btnGotoGem, btnGotoGold;
  std::vector<Ref<Object>> objChosen;  // a mark on each of them
};
