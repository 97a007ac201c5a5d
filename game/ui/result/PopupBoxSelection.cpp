/*
 * Registers the popup, whose box is filled by Setup in the header.
 */
#include "game/ui/result/PopupBoxSelection.h"

COMPONENT(PopupBoxSelection);
