#pragma once
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

/// On a mode's button: how often it can still be entered today and, on days when it has hours, how long it stays open
/// or closed. While it is closed a cover keeps the player out.
class ItemModeOpenPresenter : public Component {
  FIELDS(Component, partType, btnCover, objGroupTime, objEntry, txtEntryDescription, txtTimeRemaining)
  void OnStart() override;

  PartType partType = PartType::undefined;
  Ref<Button> btnCover;
  Ref<Object> objGroupTime;
  Ref<Label> txtTimeRemaining;
  Ref<Object> objEntry;  // only where entries have a limit
  Ref<Label> txtEntryDescription;

 private:
  void Refresh();
};
