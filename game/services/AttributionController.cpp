#include "game/services/AttributionController.h"

COMPONENT(AttributionController);
