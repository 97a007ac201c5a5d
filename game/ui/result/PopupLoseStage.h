#pragma once
#include "game/ui/result/BattleEndPopup.h"

class PopupLoseStage : public BattleEndPopup {};
