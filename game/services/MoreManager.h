#pragma once
#include <string>

#include "engine/core/Action.h"
#include "game/base/SceneSingleton.h"

/// A page with other games of the house. There is none.
class MoreManager : public SceneSingleton<MoreManager> {
 public:
  void Init(const std::string& /*packageName*/) {}
  bool CheckMoreGame() const { return false; }
  /// False when the page isn't ready; then `onClose` is never called.
  bool LoadMoreGameScene(Action<> /*onClose*/) { return false; }
};
