/*
 * Shows a tool's text as a good or a bad banner through BannerController.
 */
#include "game/devtools/Tell.h"

#include "game/app/BannerController.h"

void TellDone(const std::string& text) { BannerController::instance->ShowBanner(BannerType::good, text, {}, false); }

void TellRefused(const std::string& text) {
  BannerController::instance->ShowBanner(BannerType::bad, text, {}, false, false);
}
