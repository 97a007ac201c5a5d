#pragma once
#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

/// Confirms what the player chose about notices.
class PopupPushNotification : public BasePopup {
  FIELDS(BasePopup, txtMessage)
  /// With the day on which he chose it, and who may send them.
  static void ShowNoticePUSH(std::string msgKey);
  /// Ends when it is open.
  static Task<> ShowOk(std::string msgKey, TextParameters parameters);

  Ref<LocalizedText> txtMessage;
};
