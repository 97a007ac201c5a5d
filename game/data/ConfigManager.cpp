/*
 * Publishes its tables as the current ones on creation and withdraws them on destruction if it is
 * still the instance; loading fills those same tables in place.
 */
#include "game/data/ConfigManager.h"

#include "engine/base/Files.h"

COMPONENT(ConfigManager);

void ConfigManager::OnCreate() {
  SceneSingleton::OnCreate();
  SetCurrentConfigs(&configReadWriteManager_);
}
void ConfigManager::OnDestroy() {
  if (instance == this) SetCurrentConfigs(nullptr);
  SceneSingleton::OnDestroy();
}

Task<> ConfigManager::LoadAllConfigs() {
  configReadWriteManager_.ReadConfig_bundle(Files::ReadContent("GameConfig/all_config.bin"));
  co_return;
}
