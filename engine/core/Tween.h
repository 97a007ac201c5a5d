#pragma once
#include <functional>

#include "engine/core/Ease.h"
#include "engine/core/Fields.h"
#include "engine/core/Task.h"

enum class Repeat { restart, backAndForth, incremental };
ENUM_MEMBERS(Repeat, restart, backAndForth, incremental)

/// A movement in frame time. It runs on while a battle is paused and while its object is hidden, and ends silently with
/// its group or object. A handle: the movement goes on when the handle is gone. Targets are fixed when it is built,
/// start values when its turn comes; a later tween on the same value writes last.
class Tween {
 public:
  struct State;

  Tween() = default;
  /// Any value by reading and setting it.
  static Tween Float(Subscriptions& group, std::function<float()> get, std::function<void(float)> set, float to,
                     double seconds);
  static Tween Colored(Subscriptions& group, std::function<Color()> get, std::function<void(Color)> set, Color to,
                       double seconds);
  /// One after another; see Append and Join.
  static Tween Sequence(Subscriptions& group);

  Tween& SetEase(Ease ease);  // outQuad when not said
  Tween& SetDelay(double seconds);
  Tween& SetRepeat(int times, Repeat kind = Repeat::restart);  // in all; -1: for ever
  Tween& From(float value);                                    // applied at once; of a vector both parts
  Tween& From(Vec2 value);
  Tween& OnEnd(std::function<void()> f);
  /// It counts among that object's tweens and ends with it, as the usual movements below do by themselves.
  Tween& SetObject(Object& object);

  /// For a sequence: after all before it, or together with the last one. A sequence is its object's when all its parts
  /// are.
  Tween& Append(Tween next);
  Tween& Join(Tween other);
  Tween& AppendPause(double seconds);
  Tween& AppendCall(std::function<void()> f);

  bool IsRunning() const;
  void Complete(bool callEnd = true);  // jumps to its end
  void Rewind();                       // back to its start, and stops there
  void Kill();                         // stays where it is, no end call
  /// Until it has ended in whatever way.
  Task<> Done() const;

 private:
  explicit Tween(State* state);
  State& Get() const;
  Keep<GroupItem> state_;
};

/// The usual movements of an object. They end with it.
Tween TweenScale(Object& object, Vec2 to, double seconds);
Tween TweenPosition(Object& object, Vec2 to, double seconds);
/// Puts the object back into the pose it began with, however it ends; a new one first ends the old.
Tween ShakePosition(Object& object, double seconds, Vec2 strength, int vibrato = 10, float randomness = 90,
                    bool fadeOut = true);
Tween ShakeRotation(Object& object, double seconds, float degrees, int vibrato = 10, float randomness = 90,
                    bool fadeOut = true);
/// Every tween of this object.
void CompleteTweens(Object& object, bool callEnd = true);
void RewindTweens(Object& object);
void KillTweens(Object& object);
/// Those of a pooled copy and all below it, when it goes back.
void KillTweensBelow(Object& branch);
int LiveTweens();

/// set(0 to 1, eased) in every frame, then done().
void Animate(Subscriptions& group, double seconds, Ease ease, std::function<void(float)> set,
             std::function<void()> done = {});
