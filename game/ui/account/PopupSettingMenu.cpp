/*
 * Holds the settings that can be opened anywhere, and what the menu adds to them. The setting
 * model is the one source: labels and toggles follow it, and a toggle writes back to it, saves and
 * confirms with a popup. Name and language are changed in popups of their own, and the labels here
 * follow through the model. Setup() takes the opener's callbacks, and may be called again for
 * another opener.
 */
#include "game/ui/account/PopupSettingMenu.h"

#include "game/app/LocalizationConfig.h"
#include "game/app/PopupManager.h"
#include "game/services/ServerAPIConfig.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/PopupChangeNickName.h"
#include "game/ui/account/PopupLanguage.h"
#include "game/ui/account/PopupPushNotification.h"
#include "game/ui/adverts/AdController.h"

COMPONENT(PopupSettingMenu);

void PopupSettingMenu::OnStart() {
  PopupSetting::OnStart();
  objTabs->SetActive(ServerAPIConfig::instance().IsSet());
  // Exactly one of the two shows, so the tabs must be set first.
  objTitle->SetActive(!objTabs->IsActive());
  btnGDPR->object().SetActive(AdController::instance->IsEu());
  btnGDPR->onClick.Subscribe(subs, [] { AdController::instance->ShowConsentPopup_setting(); });
}

void PopupSetting::Setup(Action<PopupSetting&> whenHome, Action<PopupSetting&> whenClosed) {
  // Drops the handler of an earlier Setup(); otherwise one press would run the old and the new
  // one.
  disposableSetup_.Clear();
  OnEventClosePopup = std::move(whenClosed);
  // The button is optional. The callback for closing is set above, so it works without one.
  if (!btnHome) return;
  // With nothing to call, the button is hidden, so the handler below isn't pressed with an empty
  // action.
  btnHome->object().SetActive(static_cast<bool>(whenHome));
  btnHome->onClick.Subscribe(disposableSetup_, [this, whenHome] { whenHome(*this); });
}

void PopupSetting::OnClosePopup(bool isRunAnim) {
  BasePopup::OnClosePopup(isRunAnim);
  OnEventClosePopup(*this);
}

void PopupSetting::OnStart() {
  BasePopup::OnStart();
  auto& settings = GetPlayerModel<SettingModel>();
  ServerAPIController::instance->LoggedInRx().Subscribe(
      subs, [this](bool isSignedIn) { objNickName->SetActive(isSignedIn); });
  settings.nickName.Subscribe(subs, [this](const std::string& name) { txtNickName->SetText(name); });
  settings.language.Subscribe(subs, [this](Language now) { txtLanguage->SetText(LocalizationConfig::Get(now).name); });
  btnChangeNickName->onClick.Subscribe(subs, [] { PopupManager::instance->OpenPopup<PopupChangeNickName>().Detach(); });
  btnLanguage->onClick.Subscribe(subs, PopupLanguage::Open);
  auto leadTo = [this](Label& word, Button& button) {  // he may also press the words beside it
    // The handler outlives leadTo, so it refers to the button itself and not to a local of this
    // method.
    PointerOf(*word.object().Parent()).onClick.Subscribe(subs, [&button] { button.Click(); });
  };
  leadTo(*txtNickName, *btnChangeNickName);
  leadTo(*txtLanguage, *btnLanguage);
  auto bind = [&](Toggle& toggle, Rx<bool>& notice, const char* agree, const char* disagree) {
    // Set silently, or a change from the model would come back through onChange, save again and
    // open the confirming popup.
    notice.Subscribe(subs, [&toggle](bool isOn) { toggle.SetSilently(isOn); });
    toggle.onChange.Subscribe(subs, [&notice, agree, disagree](bool isOn) {
      notice = isOn;
      GetPlayerModel<SettingModel>().Save();
      PopupPushNotification::ShowNoticePUSH(isOn ? agree : disagree);
    });
  };
  bind(*tgNotice, settings.notice, "msg_notice_agree", "msg_notice_disagree");
  bind(*tgNoticeNight, settings.noticeNight, "msg_night_notice_agree", "msg_night_notice_disagree");
  // Who wants none wants none at night either.
  settings.notice.Subscribe(subs, [this, &settings](bool isOn) {
    tgNoticeNight->interactable = isOn;
    // When the night notices are already off, there is nothing to change or save.
    if (isOn || !settings.noticeNight.Get()) return;
    // The night toggle follows through its own subscription, silently, so the player gets one
    // popup for his one click and not two.
    settings.noticeNight = false;
    settings.Save();
  });
}
