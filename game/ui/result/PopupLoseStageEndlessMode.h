#pragma once
#include "game/ui/result/BattleEndPopup.h"

class PopupLoseStageEndlessMode : public BattleEndPopup {};
