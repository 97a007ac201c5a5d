#pragma once
#include "engine/core/Observable.h"

/// For flags that only tell: it is up from now on, and everyone hears it each time.
inline void RaiseFlag(Rx<bool>& flag) {
  flag.Change([](bool& isUp) { isUp = true; });
}
