#pragma once
#include "game/battle/flow/GameController.h"

/// A run of the infinite mode.
class InfiniteModeGameController : public GameController {
 public:
  /// The wave before the first one of the run, chosen at its entry.
  static inline Rx<int> waveStartRx;
};
