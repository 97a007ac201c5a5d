#pragma once
#include "engine/core/Observable.h"
#include "game/base/SceneSingleton.h"

/// Tells when the window has got another size, at most twice a second.
class ResolutionController : public SceneSingleton<ResolutionController> {
 public:
  void OnStart() override;

  Rx<bool> notifyChangedResolutionRx;  // flips with every change
};
