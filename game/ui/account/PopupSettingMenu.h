#pragma once
#include "engine/core/Action.h"
#include "game/app/BasePopup.h"

/// What the player may choose wherever he is: his name, volumes, language and notices.
class PopupSetting : public BasePopup {
  FIELDS(BasePopup, btnHome, objNickName, btnChangeNickName, btnLanguage, txtNickName, txtLanguage, tgNotice,
         tgNoticeNight)
  void OnStart() override;
  void OnClosePopup(bool isRunAnim) override;
  /// For whoever opens it: what the home button does, and what happens when it closes.
  void Setup(Action<PopupSetting&> whenHome, Action<PopupSetting&> whenClosed = {});

  Maybe<Button> btnHome;  // hidden until it does something

  Ref<Object> objNickName;  // its line: only the rankings know the name, so it is there while he is signed in
  Ref<Button> btnChangeNickName, btnLanguage;
  Ref<Label> txtNickName, txtLanguage;
  Ref<Toggle> tgNotice, tgNoticeNight;
  Action<PopupSetting&> OnEventClosePopup;

 private:
  Subscriptions disposableSetup_;
};

/// The settings of the menu, and his account.
class PopupSettingMenu : public PopupSetting {
  FIELDS(PopupSetting, btnGDPR, objTitle, objTabs)
  void OnStart() override;

  Ref<Button> btnGDPR;            // what adverts may know of the player
  Ref<Object> objTitle, objTabs;  // tabs when there is a backend, where the player can have an account
};
