#include "game/battle/view/UIMainGameplay.h"

COMPONENT(UIMainGameplay);
