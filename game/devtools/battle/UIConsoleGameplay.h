#pragma once
#include "engine/ui/Widgets.h"
#include "game/app/BasePopup.h"
#include "game/base/SceneSingleton.h"

/// Over a running battle, for developers: its speed, its units and its castles, to be looked at and to be changed. The
/// battle doesn't wait for it, and nothing of it is saved.
class UIConsoleGameplay : public SceneSingleton<UIConsoleGameplay> {
  FIELDS(SceneSingleton, panel, btnOpen, btnClose)
  void OnStart() override;
  /// Made in the battle's display at its first opening.
  static void Open();

  Ref<Object> panel;
  Ref<Button> btnOpen, btnClose;
};

/// Its first page alone, in the middle of the screen.
class PopupConsoleGameplay : public BasePopup {};
