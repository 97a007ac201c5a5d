/*
 * Keeps frame time in three variables and drives per-frame, repeating and one-shot callbacks from
 * one shared signal. Clock::Step moves the time on, then Loop::RunEveryFrame raises the signal and
 * each handler compares its own frame or due time with it. Step therefore has to come first in a
 * frame.
 */
#include "engine/core/Clock.h"

#include <algorithm>

#include "engine/core/Signal.h"

namespace {

double now = 0;
float delta = 0;
int64_t frame = 0;

Signal& EachFrame() {
  static auto* signal = new Keep<Signal>(new Signal);  // groups may still end after the program's last line
  return **signal;
}

struct FrameHandler : Handler {
  explicit FrameHandler(std::function<void(float)> f) : f(std::move(f)) {}
  void Call(const void*) override {
    // A handler attached during this frame, even by another handler, waits for the next one.
    if (frame != from) f(delta);
  }
  std::function<void(float)> f;
  int64_t from = frame;
};

struct IntervalHandler : Handler {
  IntervalHandler(double seconds, std::function<void()> f) : f(std::move(f)), seconds(seconds) {}
  void Call(const void*) override {
    if (now < due) return;
    due += seconds;
    // With a period of 1 and due 5, a call at 5.05 sets 6 and keeps the rhythm. With 0.02 it would
    // set 5.02, already past, so it becomes 5.07.
    if (due <= now) due = now + seconds;  // a hitch must not be made up for
    f();
  }
  std::function<void()> f;
  double seconds, due = now + seconds;
};

struct TimerHandler : Handler {
  TimerHandler(double seconds, std::function<void()> f) : f(std::move(f)), due(now + seconds) {}
  void Call(const void*) override {
    if (now < due) return;
    // Ended before f runs, so an error in f can't leave the timer to fire again.
    End();
    f();
  }
  std::function<void()> f;
  double due;
};

}  // namespace

double Clock::Now() { return now; }
float Clock::Delta() { return delta; }
int64_t Clock::Frame() { return frame; }

void Clock::Step(double seconds) {
  // A frame of 2 seconds counts as 0.1 and a negative one as 0, so Now falls behind real time
  // after a hitch.
  delta = static_cast<float>(std::clamp(seconds, 0.0, 0.1));
  now += delta;
  ++frame;
}

void Clock::Reset(double start) {
  // Handlers already attached keep their absolute due times.
  now = start;
  delta = 0;
  frame = 0;
}

void EveryFrame(Subscriptions& group, std::function<void(float)> f) {
  EachFrame().Attach(*new FrameHandler(std::move(f)), group);
}

void Interval(Subscriptions& group, double seconds, std::function<void()> f) {
  EachFrame().Attach(*new IntervalHandler(seconds, std::move(f)), group);
}

void After(Subscriptions& group, double seconds, std::function<void()> f) {
  EachFrame().Attach(*new TimerHandler(seconds, std::move(f)), group);
}

void Loop::RunEveryFrame() { EachFrame().RaiseEvent(nullptr); }
