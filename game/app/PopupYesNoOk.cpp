/*
 * Shows a message with either a yes and a no button or a single ok button. ShowYesNo and ShowOk
 * open the popup through Open, then store the actions and the words of the buttons; OnStart
 * connects the buttons. Both tasks end when the popup is filled, not when it is answered.
 */
#include "game/app/PopupYesNoOk.h"

#include <utility>

#include "engine/ui/Image.h"
#include "game/app/LocalizedHelper.h"

COMPONENT(PopupYesNoOk);

namespace {

// May return a reference to a temporary made from a literal, so the result has to be used within
// the same expression.
const std::string& Or(const std::string& key, const std::string& usual) { return key.empty() ? usual : key; }

}  // namespace

Task<Ref<PopupYesNoOk>> PopupYesNoOk::ShowYesNo(std::string msgKey, Action<> yesAction, PopupYesNoConfig config,
                                                TextParameters msgPar) {
  // Parameters in the config take precedence over `msgPar`.
  if (!config.messageLocalizeParams.empty()) msgPar = config.messageLocalizeParams;
  auto popup = co_await Open(config.titleKey, msgKey, msgPar, true);
  popup->onYes = yesAction;
  popup->onNo = config.noCallback;
  // Has to be set before OnStart, which reads it once to hide the close button.
  popup->allowClose = config.allowClose;
  popup->txtYes->SetKey(Or(config.yesKey, LocalizedHelper::Confirm));
  popup->txtNo->SetKey(Or(config.noKey, "name_text_common_cancel"));
  // Only the pictures change places; words and actions stay with their buttons.
  if (config.isNoBetter)
    std::swap(popup->btnYes->object().Get<Image>()->picture, popup->btnNo->object().Get<Image>()->picture);
  co_return popup;
}

Task<> PopupYesNoOk::ShowOk(std::string msgKey, PopupOkConfig config) {
  auto popup = co_await Open(config.titleKey, msgKey, config.messageLocalizeParams, false);
  popup->onOk = config.okCallback;
  popup->txtOk->SetKey(Or(config.okKey, LocalizedHelper::Confirm));
}

Task<Ref<PopupYesNoOk>> PopupYesNoOk::Open(std::string titleKey, std::string msgKey, TextParameters parameters,
                                           bool isQuestion) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupYesNoOk>();
  popup->txtTitle->SetKey(Or(titleKey, "uitext_menu_notice"));
  popup->txtMessage->SetKeyAndParameters(msgKey, parameters);
  popup->btnYes->object().SetActive(isQuestion);
  popup->btnNo->object().SetActive(isQuestion);
  popup->btnOk->object().SetActive(!isQuestion);
  co_return popup;
}

void PopupYesNoOk::OnStart() {
  BasePopup::OnStart();
  if (!allowClose) btnClose->object().SetActive(false);
  Answer(btnYes, onYes);
  Answer(btnNo, onNo);
  Answer(btnOk, onOk);
}

// Holds the action by reference, so one that is stored after the subscription still counts when
// the button is pressed.
void PopupYesNoOk::Answer(Ref<Button> button, Action<>& action) {
  button->onClick.Subscribe(subs, [this, button, &action] {
    if (IsClosing() || !button->interactable) return;
    // Switched off before the action runs, so that a further press cannot start it again.
    button->interactable = false;
    Guarded(this, "an answer", action);  // a dialog whose action fails must not stay open
    ClosePopup();
  });
}
