#pragma once
#include "game/base/SceneSingleton.h"

/// Adverts. A desktop shows none.
class AdController : public SceneSingleton<AdController> {
 public:
  void Initialize() {}
};
