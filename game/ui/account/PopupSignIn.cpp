/*
 * Leads the player from a choice to one of two pages: a new code to copy and keep, or a field for
 * a code he has. Both end in Finish(), which gives the code as the answer and closes the popup.
 * Whoever opened it waits for that answer, so a popup that goes away without one still gives an
 * empty string, which counts as cancelled.
 */
#include "game/ui/account/PopupSignIn.h"

#include "game/app/BannerController.h"
#include "game/app/StaticUtilsView.h"
#include "game/app/ToastManager.h"
#include "game/services/PlayerCode.h"

COMPONENT(PopupSignIn);

void PopupSignIn::OnStart() {
  BasePopup::OnStart();
  Show(objChoice);
  btnNew->onClick.Subscribe(subs, [this] {
    txtCode->SetText(PlayerCode::New());
    Show(objNew);
  });
  btnKnown->onClick.Subscribe(subs, [this] {
    Show(objKnown);
    inputCode->BeginWriting();
  });
  btnCopy->onClick.Subscribe(subs, [this] {
    StaticUtils::CopyToClipboard(txtCode->Text());
    ToastManager::instance->DisplayToast("uitext_account_copied");
  });
  btnKept->onClick.Subscribe(subs, [this] { Finish(txtCode->Text()); });
  btnEnter->onClick.Subscribe(subs, [this] { Enter(); });
  inputCode->onEndEdit.Subscribe(subs, [this] {
    // A code that can be read is rewritten in the form Read() returns. Anything else stays as
    // typed, so that he can correct it.
    if (const auto code = PlayerCode::Read(inputCode->Text())) inputCode->SetText(*code);
  });
}

void PopupSignIn::OnDestroy() {
  BasePopup::OnDestroy();
  // Comes after Finish() as well, and so relies on the first answer being the one that holds.
  answer.End("");
}

void PopupSignIn::Show(Ref<Object> page) {
  for (Ref<Object> one : {objChoice, objNew, objKnown}) one->SetActive(one == page);
}

void PopupSignIn::Enter() {
  if (const auto code = PlayerCode::Read(inputCode->Text())) return Finish(*code);
  BannerController::instance->ShowBanner(BannerType::bad, "uitext_account_wrong_code");
}

void PopupSignIn::Finish(const std::string& code) {
  // A second press while the popup closes must not answer again.
  if (IsClosing()) return;
  answer.End(code);
  ClosePopup();
}
