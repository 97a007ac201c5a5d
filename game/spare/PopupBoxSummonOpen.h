#pragma once
#include "game/app/BasePopup.h"
#include "game/ui/summon/MyBoxDisplay.h"

/// The box of a summon alone, which closes as it opens: whoever wants it sets up `myBoxDisplay`. The result of a summon
/// has a box of its own instead.
class PopupBoxSummonOpen : public BasePopup {
  FIELDS(BasePopup, myBoxDisplay)
  void OnCreate() override;

  Ref<MyBoxDisplay> myBoxDisplay;
};
