#include "game/services/CloudServicesController.h"

#include "engine/base/Random.h"
#include "game/services/Platform.h"

COMPONENT(CloudServicesController);

Task<std::string> CloudServicesController::GetRemoteConfig(std::string key) {
  co_return key == "game_version" ? Platform::version : "";
}

std::string CloudServicesController::GenerateLogID(int size) {
  constexpr std::string_view alphabet = "0123456789qwertyuiopasdfghjklzxcvbnmQWERTYUIOPASDFGHJKLZXCVBNM";
  std::string id;
  for (int i = 0; i < size; ++i)
    id += alphabet[static_cast<size_t>(ShownChance().Int(0, static_cast<int>(alphabet.size())))];
  return id;
}
