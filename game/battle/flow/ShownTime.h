#pragma once
#include <functional>

#include "engine/core/Ease.h"
#include "engine/core/Task.h"

/// The time of how fighters and castles look: frame time, which a higher speed doesn't shorten, but it stands still in a
/// pause.
namespace ShownTime {

bool StandsStill();
/// The length of this frame.
float Delta();
Task<> Seconds(double seconds);
/// set(0 to 1, eased) now and in every frame, then done().
void Animate(Subscriptions& group, double seconds, Ease ease, std::function<void(float)> set,
             std::function<void()> done = {});

}  // namespace ShownTime
