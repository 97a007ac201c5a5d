#pragma once
#include "game/ui/result/BattleEndPopup.h"

class PopupCompleteEndlessMode : public BattleEndPopup {};
