/*
 * Gives two event modes their own component types, adding nothing.
 */
#pragma once
#include "game/ui/result/PopupCompleteNormalMode.h"

class PopupCompleteEventNormalMode : public PopupCompleteNormalMode {};
class PopupCompleteEventFrozenMode : public PopupCompleteNormalMode {};
