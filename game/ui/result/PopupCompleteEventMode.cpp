/*
 * Registers two event popups built on the normal mode's one.
 */
#include "game/ui/result/PopupCompleteEventMode.h"

COMPONENT(PopupCompleteEventNormalMode);
COMPONENT(PopupCompleteEventFrozenMode);
