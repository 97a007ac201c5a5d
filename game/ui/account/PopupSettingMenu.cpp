#include "game/ui/account/PopupSettingMenu.h"

#include "game/app/PopupManager.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/ui/account/PopupChangeNickName.h"

COMPONENT(PopupSettingMenu);

void PopupSettingMenu::OnStart() {
  BasePopup::OnStart();
  auto& settings = GetPlayerModel<SettingModel>();
  settings.nickName.Subscribe(subs, [this](const std::string& name) { txtNickName->SetText(name); });
  btnChangeNickName->onClick.Subscribe(subs, [] { PopupManager::instance->OpenPopup<PopupChangeNickName>().Detach(); });
  auto bind = [&](Toggle& toggle, Rx<bool>& notice) {
    notice.Subscribe(subs, [&toggle](bool isOn) { toggle.SetSilently(isOn); });
    toggle.onChange.Subscribe(subs, [&notice](bool isOn) {
      notice = isOn;
      GetPlayerModel<SettingModel>().Save();
    });
  };
  bind(*tgNotice, settings.notice);
  bind(*tgNoticeNight, settings.noticeNight);
  // Who wants none wants none at night either.
  settings.notice.Subscribe(subs, [this, &settings](bool isOn) {
    tgNoticeNight->interactable = isOn;
    if (isOn || !settings.noticeNight.Get()) return;
    settings.noticeNight = false;
    settings.Save();
  });
}
