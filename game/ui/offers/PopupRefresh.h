#pragma once
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/app/Refusal.h"

/// Begins offers anew for gems, before the day does.
class PopupRefresh : public BasePopup {
  FIELDS(BasePopup, btn, txtCost, localizedDailyLimit)
  static Task<> Open(void (PopupRefresh::*setup)());
  void SetupRefreshBuffBooster();
  void SetupRefreshBattleSkill();

  /// How many times boosters can still be renewed today.
  static void ShowDailyLimit(Subscriptions& group, LocalizedText& text);

  Ref<Button> btn;
  Ref<Label> txtCost;
  Ref<LocalizedText> localizedDailyLimit;

 private:
  void Setup(int gems, const Observable<bool>& can, Refusal (*whyNot)(), bool (*buy)());
};
