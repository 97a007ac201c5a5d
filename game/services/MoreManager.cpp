#include "game/services/MoreManager.h"

COMPONENT(MoreManager);
