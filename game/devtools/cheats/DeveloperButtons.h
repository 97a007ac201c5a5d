#pragma once
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

class PopupAttendance;
class PopupBattlePass;
class PopupBuffBooster;

/// What a developer gets in a popup of the menu: one step ahead.
class DeveloperButton : public Component {
  FIELDS(Component, btnCheat, txtCheatDescription)
  void UseForCheat(PopupAttendance& popup);
  void UseForCheat(PopupBattlePass& popup);
  void UseForCheat(PopupBuffBooster& popup);

  Ref<Button> btnCheat;
  Ref<Label> txtCheatDescription;
};

/// Puts them into the popups as they open. The cheat popup's setup says which are shown.
class DeveloperButtons : public Component {
  FIELDS(Component, button)
  void OnUpdate() override;
  Template button;

 private:
  template <class T>
  void AddTo();
};
