#pragma once
#include <utility>

#include "engine/core/Action.h"
#include "game/base/SceneSingleton.h"

/// Where a system asks its users whether adverts may follow them through other programs, this one waits for the answer.
/// A desktop asks nobody: whoever requests it goes on at once.
class AppTrackingTransparencyController : public SceneSingleton<AppTrackingTransparencyController> {
 public:
  void RequestPermission(Action<> callback) {
    callback_ = std::move(callback);
    callback_();
  }
  /// The system's answer. Both let him play on.
  void DoneRequestPermission(bool /*result*/) { callback_(); }

 private:
  Action<> callback_;
};
