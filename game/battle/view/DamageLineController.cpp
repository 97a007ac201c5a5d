#include "game/battle/view/DamageLineController.h"

COMPONENT(DamageLineController);
