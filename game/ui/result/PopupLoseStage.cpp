#include "game/ui/result/PopupLoseStage.h"

COMPONENT(PopupLoseStage);
