#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

/// A new player gets his code here, one who has a code types it in.
class PopupSignIn : public BasePopup {
  FIELDS(BasePopup, objChoice, objNew, objKnown, btnNew, btnKnown, txtCode, btnCopy, btnKept, inputCode, btnEnter)
  void OnStart() override;
  void OnDestroy() override;

  Completion<std::string> answer;  // the code; empty when he went back

  Ref<Object> objChoice, objNew, objKnown;  // one of them is shown
  Ref<Button> btnNew, btnKnown;
  Ref<Label> txtCode;
  Ref<Button> btnCopy, btnKept;
  Ref<TextInput> inputCode;
  Ref<Button> btnEnter;

 private:
  void Show(Ref<Object> page);
  void Enter();
  void Finish(const std::string& code);
};
