#include "game/services/IAPController.h"

COMPONENT(IAPController);
