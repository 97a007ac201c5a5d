#pragma once
#include <optional>

#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"

/// What the player chose there about notices; nothing when he wasn't asked.
struct TermAndConditionView {
  static inline std::optional<bool> enableNotice, enableNightNotice;
};

/// The terms that a player agrees to. There are none to show yet.
class TermAndConditionManager : public SceneSingleton<TermAndConditionManager> {
 public:
  Task<> OpenTerm() { co_return; }
};
