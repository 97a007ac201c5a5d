/*
 * Registers the popup that sums up an endless run.
 */
#include "game/ui/result/PopupCompleteEndlessMode.h"

COMPONENT(PopupCompleteEndlessMode);
