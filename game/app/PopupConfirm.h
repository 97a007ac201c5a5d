#pragma once
#include "engine/core/Action.h"
#include "engine/core/Task.h"
#include "game/app/LocalizedText.h"
#include "game/app/PopupManager.h"

/// A title, a text and one button, filled by its opener. The button's action decides whether it closes.
class PopupConfirm : public BasePopup {
  FIELDS(BasePopup, btnConfirm, localizedConfirm, localizedDesc, localizedTitle)
  /// An empty key for the button stands for the usual word.
  void Setup(const std::string& localizeTitleStr, const std::string& localizeDescStr,
             const std::string& localizeConfirmStr, Action<> OnEventConfirm);
  /// Opens a notice with this text. Its button closes it, then does that: once, however often it is pressed.
  static Task<> Ask(std::string localizeDescStr, std::string localizeConfirmStr, Action<> OnEventConfirm);

  Ref<Button> btnConfirm;
  Ref<LocalizedText> localizedConfirm, localizedDesc, localizedTitle;
};
