#pragma once
#include "game/base/SceneSingleton.h"

/// Tells where players come from. Nobody listens yet.
class AttributionController : public SceneSingleton<AttributionController> {
 public:
  /// Names the player in what is told from now on, or no longer.
  void AddUID() {}
  void RemoveUID() {}
};
