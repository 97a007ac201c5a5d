/*
 * Adds developer tools that switch the advert banner, open the consent popup and show a rewarded
 * advert. AdController::instance is read when a tool runs, not when it is set up.
 */
#include "engine/base/Log.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/ui/adverts/AdController.h"

static const DeveloperTool banner("Advert banner", DeveloperTool::menu, [] {
  AdController& adverts = *AdController::instance;
  // The banner's own state decides, so the tool stays right when the game itself shows or hides
  // it.
  adverts.banner->IsActive() ? adverts.HideBanner() : adverts.ShowBanner();
});
static const DeveloperTool consent("Advert consent", DeveloperTool::menu,
                                   [] { AdController::instance->ShowConsentPopup_setting(); });
static const DeveloperTool advert("Advert", DeveloperTool::menu, [] {
  AdController::instance->ShowRewarded([] { LogInfo("the advert was watched"); }, {});
});
