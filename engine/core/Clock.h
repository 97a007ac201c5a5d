#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/Subscriptions.h"

/// Frame time. It drives waits, tweens and intervals, and runs on while a battle is paused. Battle time and the game
/// clock are other things.
namespace Clock {

/// Seconds since the start: the sum of the frame times, the same for a whole frame.
double Now();
/// The length of this frame in seconds, 0.1 at most.
float Delta();
/// Counts up from 1.
int64_t Frame();

/// The loop calls this at the start of each frame.
void Step(double seconds);
/// For tests: as at the program's start, or far into a session.
void Reset(double now = 0);

}  // namespace Clock

/// Calls f(seconds of the frame) or f() in every frame from the next one on.
void EveryFrame(Subscriptions& group, std::function<void(float)> f);
/// First after one full period, at most once a frame and without catching up.
void Interval(Subscriptions& group, double seconds, std::function<void()> f);
/// Once, that many seconds of frame time later.
void After(Subscriptions& group, double seconds, std::function<void()> f);

/// The loop's own steps, in the order of a frame.
namespace Loop {
void RunTasks();       // the ones that are due
void RunEveryFrame();  // every-frame and interval subscriptions
}  // namespace Loop
