#pragma once
#include "game/app/BasePopup.h"

/// What the characters of the tutorial say.
class PopupDialogue : public BasePopup {
 public:
  void ContinueTutorial() {}
};
