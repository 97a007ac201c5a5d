#pragma once
#include <string>

#include "engine/core/Task.h"
#include "game/app/LocalizedText.h"
#include "game/app/SceneSingleton.h"

/// The battle's own interface: buttons, deck, clock and banners.
class UIMainGameplay : public SceneSingleton<UIMainGameplay> {
 public:
  void DisplayUI(bool /*status*/) {}
  /// Until it has gone. With `showStartBanner` the call to battle follows.
  Task<> ShowBanner(std::string /*msgKey*/, TextParameters, bool /*showStartBanner*/) { co_return; }
  /// The call to battle alone.
  Task<> ManualStartBanner() { co_return; }
  /// As if the player had pressed the pause button.
  void OnClickBtnBack() {}
};
