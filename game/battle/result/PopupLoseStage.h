#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/LocalizedText.h"
#include "game/battle/result/BattleEndPopup.h"

/// The player's castle has fallen: another try, or home, where he can grow stronger. The battle stands still meanwhile.
class PopupLoseStage : public BattleEndPopup {
  FIELDS(BattleEndPopup, localizedStage, tfParent, itemBuy_buff)
  void OnCreate() override;
  void OnStart() override;
  void OnClosePopup(bool isRunAnim) override;
  bool TakesBack() override;

  /// Leaves for that place in the menu. While something that he bought for this battle still works, he is asked first.
  void BackToHome(ContentIndex content);

  Ref<LocalizedText> localizedStage;
  Ref<Object> tfParent;  // ways to go on in this very battle
  Template itemBuy_buff;

  /// Under which ways to go on are offered after a defeat in this mode.
  static ConditionType Condition();

 protected:
  virtual void UpdateLocalizeLocationText();
  void OnClickHome() override { BackToHome(ContentIndex::undefined); }

 private:
  void OfferToGoOn();
  Task<> AskFirst(ContentIndex content);
  void Leave(ContentIndex content);
  Subscriptions pause_;
};
