#include "game/battle/view/CombatVFXController.h"

COMPONENT(CombatVFXController);
