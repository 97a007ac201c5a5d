/*
 * Registers the popup shown as an infinite run ends.
 */
#include "game/ui/result/PopupCompleteInfiniteMode.h"

COMPONENT(PopupCompleteInfiniteMode);
