#pragma once
#include <string>

#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/ui/rewards/MyNewItemDisplay.h"
#include "game/ui/rewards/PopupReceiveReward.h"
#include "game/ui/summon/MyBoxDisplay.h"
#include "game/ui/summon/SummonWidgets.h"

/// What a summon gave: its box, then each new unit, then all of it as cards. From here the player summons again, or it
/// goes on by itself; the same popup shows that too.
class PopupReceiveRewardSummon : public PopupBaseReceiveReward {
  FIELDS(PopupBaseReceiveReward, newItemDisplay, myBoxDisplay, parentRewards, parentSummonButton,
         itemSummonButtonPresenter, toggles, purse)
  /// In the popup that is open, else in a new one. Values: it waits for the popup.
  static Task<> Show(SummonOrder order, Keep<SummonSettings> settings, SummonController::SummonResult result);

  void Setup(SummonOrder order, Keep<SummonSettings> settings, SummonController::SummonResult result);
  void OnClosePopup(bool isRunAnim) override;
  void OnQuit() override;

  Ref<MyNewItemDisplay> newItemDisplay;
  Ref<MyBoxDisplay> myBoxDisplay;
  Ref<Object> parentRewards;
  Ref<Object> parentSummonButton;
  Template itemSummonButtonPresenter;
  Ref<SummonToggles> toggles;
  Ref<SummonPurse> purse;

 private:
  void ShowOffer();
  void ShowNewUnits();
  void DealCards();
  void WaitForNext();
  void Repeat();

  SummonOrder order_;
  Keep<SummonSettings> settings_;
  SummonController::SummonResult result_;
  Subscriptions disposable_;  // of the result that is shown
};
