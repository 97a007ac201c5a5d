#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

/// The player types that he means it. His account goes after a while, what is here at once.
class PopupDeleteAccount : public BasePopup {
  FIELDS(BasePopup, txtDesc, txtPhrase, inputAgree, btnYes)
  static constexpr int deleteAfterDays = 30;
  void OnStart() override;

  Ref<LocalizedText> txtDesc;
  Ref<Label> txtPhrase;  // what he has to type
  Ref<TextInput> inputAgree;
  Ref<Button> btnYes;

 private:
  Task<> Delete();
};
