#pragma once
#include "game/app/BasePopup.h"

/// Writes the player's saved state past all rules, a tab for each area of it. Every change is saved at once.
class PopupCheatTool : public BasePopup {
 public:
  void OnStart() override;
};
