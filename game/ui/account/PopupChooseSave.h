#pragma once
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/ui/account/AccountFlow.h"

/// Two saves of the player, side by side: he sees which is which, and goes on with one of them.
class PopupChooseSave : public BasePopup {
  FIELDS(BasePopup, txtHere, txtOther, btnHere, btnOther, txtNameOfOther)
  void OnStart() override;

  /// In the menu. Whether he wants the other one; there is no other way out.
  static Task<bool> IsOtherWanted(CloudData other, std::string nameOfOther);

  Ref<LocalizedText> txtHere, txtOther;  // how far he is in it, what he has, when he played
  Ref<Button> btnHere, btnOther;
  Ref<LocalizedText> txtNameOfOther;

  CloudData other;
  Completion<bool> answer;
};
