#pragma once
#include "game/app/BasePopup.h"

/// What the player may choose: volumes, language and notices.
class PopupSettingMenu : public BasePopup {
  FIELDS(BasePopup, tgNotice, tgNoticeNight)
  void OnStart() override;

  Ref<Toggle> tgNotice, tgNoticeNight;
};
