#pragma once
#include "game/base/SceneSingleton.h"

/// Notices outside the game. There are none yet.
class SystemNotificationController : public SceneSingleton<SystemNotificationController> {
 public:
  void Init() {}
};
