#include "game/battle/view/BackgroundController.h"

COMPONENT(BackgroundController);
