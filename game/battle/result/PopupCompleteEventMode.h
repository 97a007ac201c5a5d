#pragma once
#include "game/battle/result/PopupCompleteNormalMode.h"

/// Events only lead on to stages that still have stars to win.
class PopupCompleteEventMode : public PopupCompleteNormalMode {
 protected:
  LocalizedParameter StageName() const override;
  bool CanGoOn(int location, int next) const override;
};

class PopupCompleteEventNormalMode : public PopupCompleteEventMode {};
class PopupCompleteEventFrozenMode : public PopupCompleteEventMode {};
