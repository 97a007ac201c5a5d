#include "engine/base/Log.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/ui/adverts/AdController.h"

static const DeveloperTool advert("Advert", DeveloperTool::menu, [] {
  AdController::instance->ShowRewarded([] { LogInfo("the advert was watched"); }, {});
});
