#pragma once
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"

/// Sells buffs for the battle, which waits meanwhile.
class PopupBuffCombat : public BasePopup {
  FIELDS(BasePopup, tfParent, itemBuffShop)
  void OnCreate() override;
  void OnStart() override;
  void OnClosePopup(bool isRunAnim) override;
  static void Open();

  Ref<Object> tfParent;
  Template itemBuffShop;

 private:
  Subscriptions pause_;
};
