#include "game/battle/view/HealthBarController.h"

COMPONENT(HealthBarController);
