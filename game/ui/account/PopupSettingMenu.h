#pragma once
#include "game/app/BasePopup.h"

/// What the player may choose: his name, volumes, language and notices.
class PopupSettingMenu : public BasePopup {
  FIELDS(BasePopup, btnChangeNickName, btnLanguage, btnGDPR, txtNickName, txtLanguage, tgNotice, tgNoticeNight,
         objNotices, objTitle, objTabs)
  void OnStart() override;

  Ref<Button> btnChangeNickName, btnLanguage;
  Ref<Button> btnGDPR;  // what adverts may know of the player
  Ref<Label> txtNickName, txtLanguage;
  Ref<Toggle> tgNotice, tgNoticeNight;
  std::vector<Ref<Object>> objNotices;  // their lines, gone where nothing can show a notice
  Ref<Object> objTitle, objTabs;        // tabs when there is a backend, where the player can have an account
};
