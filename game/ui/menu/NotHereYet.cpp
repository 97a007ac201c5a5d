/*
 * Puts up a banner of the bad kind with one fixed text.
 */
#include "game/ui/menu/NotHereYet.h"

#include "game/app/BannerController.h"

void NotHereYet() { BannerController::instance->ShowBanner(BannerType::bad, "uitext_menu_not_here_yet"); }
