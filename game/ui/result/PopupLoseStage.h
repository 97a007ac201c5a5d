#pragma once
#include "engine/core/Task.h"
#include "game/app/LocalizedText.h"
#include "game/ui/result/BattleEndPopup.h"

/// The player's castle has fallen: another try, or home, where he can grow stronger. The battle stands still meanwhile.
class PopupLoseStage : public BattleEndPopup {
  FIELDS(BattleEndPopup, localizedStage)
  void OnCreate() override;
  void OnStart() override;
  void OnClosePopup(bool isRunAnim) override;

  /// Leaves for that place in the menu. While something that he bought for this battle still works, he is asked first.
  void BackToHome(ContentIndex content);

  Ref<LocalizedText> localizedStage;

 protected:
  virtual void UpdateLocalizeLocationText();
  void OnClickHome() override { BackToHome(ContentIndex::undefined); }
  void GoHome() override;

 private:
  Task<> AskFirst();
  ContentIndex content_ = ContentIndex::undefined;
  Subscriptions pause_;
};
