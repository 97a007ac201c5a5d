#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"

/// Players in Korea agree to the terms before they play, once on each computer.
class TermAndConditionManager : public SceneSingleton<TermAndConditionManager> {
  FIELDS(SceneSingleton, alwaysShowTerm)
  /// Ends when nothing is left to ask.
  Task<> OpenTerm();
  /// He isn't asked any more.
  static void Settle();

  bool alwaysShowTerm = false;  // at every start and in every language, to look at it
};
