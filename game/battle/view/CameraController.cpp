#include "game/battle/view/CameraController.h"

COMPONENT(CameraController);
