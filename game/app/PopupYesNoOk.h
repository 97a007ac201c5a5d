#pragma once
#include "engine/core/Action.h"
#include "game/app/LocalizedText.h"
#include "game/app/PopupManager.h"

/// What a question says beside its message. Empty keys stand for the usual words.
struct PopupYesNoConfig {
  std::string titleKey;
  TextParameters messageLocalizeParams;
  Action<> noCallback;
  std::string yesKey, noKey;
  bool allowClose = true;   // without an answer
  bool isNoBetter = false;  // then it has the inviting look, and the other answer that of a warning
};

struct PopupOkConfig {
  std::string titleKey;
  TextParameters messageLocalizeParams;
  Action<> okCallback;
  std::string okKey;
};

/// A question with two answers, or a notice with one. Each answer runs its action once and closes the dialog; its close
/// button and the back key only close it.
class PopupYesNoOk : public BasePopup {
  FIELDS(BasePopup, txtTitle, btnClose, txtMessage, btnYes, btnNo, btnOk, txtYes, txtNo, txtOk)
  void OnStart() override;

  static Task<Ref<PopupYesNoOk>> ShowYesNo(std::string msgKey, Action<> yesAction, PopupYesNoConfig config = {},
                                           TextParameters msgPar = {});
  static Task<> ShowOk(std::string msgKey, PopupOkConfig config = {});

  Ref<LocalizedText> txtTitle;
  Ref<Button> btnClose;
  Ref<LocalizedText> txtMessage;
  Ref<Button> btnYes, btnNo, btnOk;
  Ref<LocalizedText> txtYes, txtNo, txtOk;
  Action<> onYes, onNo, onOk;

 private:
  static Task<Ref<PopupYesNoOk>> Open(std::string titleKey, std::string msgKey, TextParameters parameters,
                                      bool isQuestion);
  void Answer(Ref<Button> button, Action<>& action);
};
