/*
 * Links the toggles of the terms to each other and to the start button. The two needed ones decide
 * whether the button can be pressed, and those for notices write the static choices. The button
 * ends closeEvent, which OnClosePopup then looks at.
 */
#include "game/ui/account/TermAndConditionView.h"

#include "engine/app/Program.h"
#include "game/services/Pages.h"
#include "game/ui/account/PopupPushNotification.h"

COMPONENT(TermAndConditionView);

void TermAndConditionView::OnStart() {
  BasePopup::OnStart();
  toggleAgreeAll->onChange.Subscribe(subs, [this](bool isOn) {
    // Notices come before night notices, so the night toggle can already be used when its turn
    // comes.
    for (const Ref<Toggle>& toggle : {toggleTerm, togglePersonalInfo, toggleNotice, toggleNightNotice})
      toggle->Set(isOn);
  });
  FollowNotices();
  for (const Ref<Toggle>& needed : {toggleTerm, togglePersonalInfo})
    needed->onChange.Subscribe(subs,
                               [this] { btnStartGame->interactable = toggleTerm->isOn && togglePersonalInfo->isOn; });
  btnStartGame->interactable = false;
  btnStartGame->onClick.Subscribe(subs, [this] {
    // Has to come before ClosePopup: OnClosePopup quits the program while closeEvent is still
    // open.
    closeEvent.End(true);
    ClosePopup();
  });
  Pages::Bind(btnLearnMoreTerm, Page::terms);
  Pages::Bind(btnLearnMorePersonalInfo, Page::personalData);
}

/// Who wants none wants none at night either.
void TermAndConditionView::FollowNotices() {
  // From here on both choices hold a no instead of nothing, even if he touches no toggle.
  enableNotice = enableNightNotice = toggleNightNotice->interactable = false;
  toggleNotice->onChange.Subscribe(subs, [this](bool isOn) {
    toggleNightNotice->interactable = isOn;
    if (!isOn) toggleNightNotice->Set(false);
    enableNotice = isOn;
    PopupPushNotification::ShowNoticePUSH(isOn ? "msg_notice_agree" : "msg_notice_disagree");
  });
  toggleNightNotice->onChange.Subscribe(subs, [](bool isOn) {
    enableNightNotice = isOn;
    PopupPushNotification::ShowNoticePUSH(isOn ? "msg_night_notice_agree" : "msg_night_notice_disagree");
  });
}

void TermAndConditionView::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  if (!closeEvent.IsDone()) Program::Quit();
}
