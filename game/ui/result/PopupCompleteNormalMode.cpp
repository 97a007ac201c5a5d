/*
 * Registers the popup that the event modes derive from.
 */
#include "game/ui/result/PopupCompleteNormalMode.h"

COMPONENT(PopupCompleteNormalMode);
