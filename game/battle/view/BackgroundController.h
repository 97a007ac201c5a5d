#pragma once
#include "engine/core/Task.h"
#include "game/app/SceneSingleton.h"

/// The country behind the field.
class BackgroundController : public SceneSingleton<BackgroundController> {
 public:
  /// That of the stage which begins.
  Task<> LoadBackground() { co_return; }
};
