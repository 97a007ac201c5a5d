#pragma once
#include <string>

#include "engine/core/Task.h"
#include "game/app/SceneSingleton.h"

/// Remote settings and the statistics of how far players come. Without a host every remote setting has its default.
class CloudServicesController : public SceneSingleton<CloudServicesController> {
 public:
  /// Empty when there is no value.
  virtual Task<std::string> GetRemoteConfig(std::string key);
  void LogEventFirstTitle() {}
  virtual Task<> DeleteUser() { co_return; }
};
