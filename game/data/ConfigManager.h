#pragma once
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/data/ConfigReadWriteManager.h"

/// Owns the tables while the game lives: `GetConfig<ItemConfig>()` reaches them from everywhere.
class ConfigManager : public SceneSingleton<ConfigManager> {
 public:
  void OnCreate() override;
  void OnDestroy() override;

  /// Fails when the bundle is missing or damaged; the log names the table.
  Task<> LoadAllConfigs();

 private:
  ConfigReadWriteManager configReadWriteManager_;
};
