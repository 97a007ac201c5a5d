/*
 * Looks at the window size every half second and flips an observable flag when it differs from the
 * last look.
 */
#include "game/app/ResolutionController.h"

#include "engine/core/Clock.h"
#include "engine/draw/Stage.h"

COMPONENT(ResolutionController);

void ResolutionController::OnStart() {
  Interval(subs, 0.5, [this, last = Stage::WindowSize()]() mutable {
    if (last == Stage::WindowSize()) return;
    last = Stage::WindowSize();
    notifyChangedResolutionRx = !notifyChangedResolutionRx.Get();
  });
}
