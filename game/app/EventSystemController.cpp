/*
 * Holds just the COMPONENT line of EventSystemController; its one query is answered in the header.
 */
#include "game/app/EventSystemController.h"

COMPONENT(EventSystemController);
