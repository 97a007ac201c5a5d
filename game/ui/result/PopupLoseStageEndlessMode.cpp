#include "game/ui/result/PopupLoseStageEndlessMode.h"

COMPONENT(PopupLoseStageEndlessMode);
