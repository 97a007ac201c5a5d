/*
 * Only hands the class to COMPONENT; its behaviour is in the header.
 */
#include "game/services/AdController.h"

COMPONENT(AdController);
