#include "game/services/CloudServicesController.h"

#include "game/services/Platform.h"

COMPONENT(CloudServicesController);

Task<std::string> CloudServicesController::GetRemoteConfig(std::string key) {
  co_return key == "game_version" ? Platform::version : "";
}
