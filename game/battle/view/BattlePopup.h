#pragma once
#include "game/app/BasePopup.h"

/// The battle, if there is one, stands still until this closes.
class BattlePopup : public BasePopup {
 public:
  void OnCreate() override;
  void OnClosePopup(bool isRunAnim) override;

 private:
  Subscriptions pause_;
};
