/*
 * Moves values in frame time. State::Run adds the frame's time to each tween in the running list
 * and calls MoveTo, which works out the pass and the time within it and lets the virtual Show
 * write the value. A sequence holds other tweens as parts and calls their MoveTo itself, so parts
 * leave that list. A tween either arrives at its end, where its end calls may run, or is cut from
 * outside, where they don't. Start values are taken by Begin at the first move past the delay, not
 * when the tween is made.
 */
#include "engine/core/Tween.h"

#include <algorithm>
#include <limits>
#include <numbers>
#include <optional>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"

namespace {

// 0.1 + 0.2 is slightly more than 0.3, so without this a tween of that length would not count as
// ended at 0.3.
constexpr double rounding = 1e-9;  // seconds: lengths are sums

}  // namespace

/// Everything is told by one call: be as you are at that time. So sequences can run backwards, repeat and jump.
struct Tween::State : GroupItem {
  double seconds = 0;  // of one pass
  double delay = 0;    // before the first one
  int times = 1;
  Repeat repeat = Repeat::restart;
  Ease ease = Ease::outQuad;
  std::vector<std::function<void()>> calls;  // at its end
  Ref<Object> object;
  bool hasObject = false;

  // Seconds on its own clock, delay included. Parts don't use it: their sequence hands them the
  // time.
  double elapsed = 0;
  int64_t madeIn = Clock::Frame();
  bool isPart = false;   // of a sequence, which moves it
  bool begun = false;    // its start values are taken
  bool reached = false;  // stands at its end
  bool over = false;     // nothing moves it any more
  bool cut = false;      // over from outside
  // Made by the first one that waits; all later ones share it.
  std::optional<Completion<bool>> waiting;

  /// Takes its start values.
  virtual void Begin() {}
  /// `time` runs from 0 to `seconds` in each pass, backwards in every second one when it goes back and forth.
  virtual void Show(double /*time*/, int /*pass*/, bool /*withCalls*/) {}
  /// All values as they were at its beginning.
  virtual void Rest() {}
  /// For the next pass of the sequence that it is in: from its beginning, or onwards from where things are then.
  virtual void PrepareAgain(bool onwards) {
    // `begun` stays set, so the next pass starts from the values that were taken in the first one.
    if (!onwards) Rest();
    reached = false;
  }
  virtual void SetStart(Vec2) { throw Error("this tween has no start value to set"); }
  // Ends it from outside without its end calls. Run takes it off the list later, so this may be
  // called while the list is being walked.
  virtual void Cut() {
    if (over) return;
    over = cut = true;
    Leave();
    if (waiting) Late().push_back(*waiting);
  }
  /// It has ended. What its calls hold may hold the tween itself.
  virtual void Forget() {
    calls.clear();
    Leave();
  }
  // An empty `object` alone doesn't tell a tween without an object from one whose object has died;
  // `hasObject` does.
  virtual bool IsGone() const { return cut || (hasObject && !object); }
  virtual bool MovesNothing() const { return false; }
  virtual bool Belongs(const std::function<bool(const Object&)>& test) const {
    return hasObject && object && test(*object);
  }

  // Delay and all passes: a delay of 1 and 3 passes of 2 s give 7. Zero times count as one,
  // negative ones as endless.
  double Length() const {
    if (seconds <= 0) return delay;
    return times < 0 ? std::numeric_limits<double>::infinity() : delay + seconds * std::max(times, 1);
  }
  // A part never gets `over` by arriving, so for it `reached` tells that it is done.
  bool IsRunning() const { return !over && !IsGone() && !(isPart && reached); }

  // Brings the tween to `time`, counted from before its delay; times may jump and go back. With a
  // delay of 1 and passes of 2 s, time 4.5 is 3.5 s after the delay: pass 1, 1.5 s into it. Back
  // and forth, pass 1 runs backwards and shows 0.5.
  void MoveTo(double time, bool withCalls) {
    if (IsGone()) return;
    bool atEnd = time >= Length() - rounding;
    if (!atEnd) reached = false;
    if (!atEnd && time < delay) {
      // Only a sequence that goes backwards gets here with `begun` set: its part stands before its
      // beginning again.
      if (begun) Try([&] { Rest(); });
      return;
    }
    // The flag is set before Begin runs, so a Begin that throws isn't tried again in every frame.
    if (!std::exchange(begun, true)) Try([&] { Begin(); });
    // At the end the last pass is shown at its full length, however far `time` overshoots. Two
    // passes back and forth so end at the start value.
    int pass = std::max(times, 1) - 1;
    double inPass = seconds;
    if (!atEnd) {
      // `seconds` can't be 0 here: the length would then equal the delay, and one of the branches
      // above would have been taken. The limit keeps the pass within an int.
      pass = static_cast<int>(std::min((time - delay) / seconds, 2e9));
      // Pass 0 has its own case because a sequence with an endless part has infinite `seconds`,
      // and 0 * infinity is not a number.
      inPass = pass == 0 ? time - delay : time - delay - pass * seconds;
    }
    if (repeat == Repeat::backAndForth && pass % 2 == 1) inPass = seconds - inPass;
    Try([&] { Show(inPass, pass, withCalls); });
    if (atEnd && !std::exchange(reached, true)) Arrive(withCalls);
  }

  void Arrive(bool withCalls) {
    if (IsGone() || over) return;
    // Set before the calls run, so that a Complete or Cut from inside one of them returns at once.
    // A part stays open, since its sequence may play it again.
    over = !isPart;
    for (size_t i = 0; withCalls && i < calls.size() && !IsGone(); ++i) Try([&] { calls[i](); });
    if (!isPart) Leave();
    if (waiting) waiting->End(true);
  }

  void Complete(bool callEnd) {
    if (over || isPart) return;
    // An end call may drop the last handle; this holds the state until the method is through.
    Keep<State> keep(this);
    // An endless one stops where the pass that is running ends.
    if (times < 0 && seconds > 0) times = static_cast<int>(std::clamp((elapsed - delay) / seconds, 0.0, 2e9)) + 1;
    // With passes of 2 s, no delay and 5 s gone, an endless tween now has 3 passes and jumps to 6.
    elapsed = Length();
    MoveTo(elapsed, callEnd);
  }

  // Works on a tween that has already arrived too, as Rest needs only the start values. They are
  // written before Cut.
  void Rewind() {
    if (IsGone() || isPart) return;
    Keep<State> keep(this);
    if (begun) Try([&] { Rest(); });
    Cut();
    cut = true;  // also inside its own end call: no more of them
  }

  // Share of the way after easing. A tween without length is at its end at once, which also avoids
  // dividing by 0.
  float Progress(double time) const {
    float part = seconds > 0 ? static_cast<float>(time / seconds) : 1.f;
    return Eased(ease, part);
  }

  // Reports what `f` throws and goes on, so one failing getter, setter or call doesn't stop the
  // other tweens of the frame.
  template <class F>
  void Try(F&& f) {
    try {
      f();
    } catch (...) {
      ReportError(Owner(), object ? ("a tween of " + object->Path()).c_str() : "a tween");
    }
  }

  /// Whoever waits for a tween that was ended from outside goes on in the next frame: now its owner may be half gone.
  static std::vector<Completion<bool>>& Late() {
    static auto* late = new std::vector<Completion<bool>>;
    return *late;
  }
  static std::vector<Keep<State>>& Running() {
    static auto* running = new std::vector<Keep<State>>;  // in order of making: the later one writes last
    return *running;
  }
  static void Run();
  static Tween Of(Object& object, State* state);

 private:
  void OnEnd() override { Cut(); }
};

void Tween::State::Run() {
  // Swapped out first: whoever is resumed here may cut more tweens, and their waiters then go on
  // in the next run.
  for (Completion<bool>& waiting : std::exchange(Late(), {})) waiting.End(true);
  auto& running = Running();
  // What their calls add begins in the next frame.
  for (size_t i = 0, count = running.size(); i < count; ++i) {
    // A copy, as calls may add tweens and so move the list's memory; it also keeps this one alive
    // until its step is done.
    Keep<State> one = running[i];
    if (one->isPart || one->over) continue;
    if (one->IsGone()) {
      one->Cut();
      continue;
    }
    // One made in this frame shows its beginning first, in place of skipping time that passed
    // before it was there.
    if (one->madeIn != Clock::Frame()) one->elapsed += Clock::Delta();
    one->MoveTo(one->elapsed, true);
  }
  std::vector<Keep<State>> ended;
  std::erase_if(running, [&](Keep<State>& one) {
    // Parts are dropped without Forget: their sequence still holds them and passes its own Forget
    // on to them.
    if (one->over && !one->isPart) ended.push_back(one);
    return one->over || one->isPart;
  });
  // Only after the erase: destroying what the calls hold may run other code, which must not meet a
  // list in the middle of a change.
  for (Keep<State>& one : ended) one->Forget();
}

namespace {

// Puts Run into the loop; nothing else here calls it.
const Loop::Movement moving(Tween::State::Run);

using State = Tween::State;

// Moves a target along with its start: target 10, value now 10, start 0 gives 20.
float Shifted(float value, float by, float from) { return value + by - from; }
Vec2 Shifted(Vec2 value, Vec2 by, Vec2 from) { return value + by - from; }
Color Shifted(const Color& value, const Color& by, const Color& from) {
  return {value.r + by.r - from.r, value.g + by.g - from.g, value.b + by.b - from.b, value.a + by.a - from.a};
}

template <class T>
struct ValueTween : State {
  std::function<T()> get;
  std::function<void(T)> set;
  T to{}, start{};
  bool given = false;    // its start value was set
  bool onwards = false;  // the same way again, from where the value is then

  void Begin() override {
    // A start set by From wins over the present value.
    if (!given) start = get();
  }
  void Show(double time, int pass, bool) override {
    // In the next pass of an incremental sequence a way from 0 to 10 that stands at 10 becomes one
    // from 10 to 20.
    if (std::exchange(onwards, false)) {
      T now = get();
      to = Shifted(to, now, start);
      start = now;
    }
    // Incremental passes add whole ways: halfway through pass 2 with linear easing `way` is 2.5.
    // At exactly 1 the target itself is written, free of rounding.
    float way = Progress(time) + (repeat == Repeat::incremental ? static_cast<float>(pass) : 0.f);
    set(way == 1 ? to : Lerp(start, to, way));
  }
  void Rest() override {
    // Before Begin `start` isn't read yet, and writing it would put a default value in place.
    if (begun) set(start);
  }
  void PrepareAgain(bool goOn) override {
    State::PrepareAgain(goOn);
    onwards = goOn;
  }
  // Every start comes as a Vec2: a float takes its x, and a color falls back to the base, which
  // throws.
  void SetStart(Vec2 value) override {
    if constexpr (std::is_same_v<T, Color>) {
      State::SetStart(value);
    } else {
      if constexpr (std::is_same_v<T, Vec2>)
        start = value;
      else
        start = value.x;
      given = true;
      set(start);
    }
  }
};

/// A pause or a call in a sequence.
struct Pause : State {
  // Keeps it out of a sequence's questions whether its movements are gone and whose they are.
  bool MovesNothing() const override { return true; }
};

struct Sequence : State {
  struct Part {
    double start;
    Keep<State> tween;
  };
  std::vector<Part> parts;
  // The pass it stands in; Show plays the passes between this one and the wanted one.
  int pass = 0;
  double place = 0;  // in the pass

  Sequence() { ease = Ease::linear; }

  // The part's length is read here, so its delay, repeats and own parts must be set before it is
  // added. An endless part makes the sequence endless, and what is appended after it never gets
  // its turn.
  void Add(const Keep<State>& tween, double start) {
    tween->isPart = true;
    parts.push_back({start, tween});
    seconds = std::max(seconds, start + tween->Length());
  }

  // Plays each pass that lies in between to its end, then walks to `time` in the new one, so a
  // long frame doesn't lose the calls of a short sequence.
  void Show(double time, int newPass, bool withCalls) override {
    // Of many passes that are jumped over the last ones are enough.
    if (int many = (newPass - pass - 100) & ~1; many > 0) pass += many;
    while (pass < newPass && !IsGone()) {
      bool back = repeat == Repeat::backAndForth && pass % 2 == 1;
      // -1 lies before every part's start, so each part that the way back touches returns to its
      // start value and may arrive again in the next pass.
      Walk(back ? -1 : seconds, withCalls);
      ++pass;
      // The next pass begins where this one ended, so nothing is put back.
      if (repeat == Repeat::backAndForth) continue;
      place = 0;
      // Last to first: where several parts move one value, the earliest writes last and leaves the
      // value of the very beginning.
      for (size_t i = parts.size(); i-- > 0;) parts[i].tween->PrepareAgain(repeat == Repeat::incremental);
    }
    // With linear easing the time is taken as it is. The way through Progress would lose
    // precision, and infinity * 0 in an endless sequence.
    bool even = ease == Ease::linear;
    Walk(even ? time : seconds * static_cast<double>(Progress(time)), withCalls);
  }

  // Moves the parts from the old place to `time`. Going back runs in reverse and makes no calls:
  // with A from 0 to 1 and B from 1 to 3, a step from 2.5 to 0.5 first puts B back to its start,
  // then sets A to 0.5.
  void Walk(double time, bool withCalls) {
    double from = std::exchange(place, time);
    bool back = time < from;
    for (size_t i = 0; i < parts.size() && !IsGone(); ++i) {
      Part one = parts[back ? parts.size() - 1 - i : i];
      if (back) {
        if (one.start <= from && one.start + one.tween->Length() >= time) one.tween->MoveTo(time - one.start, false);
      } else if (one.start <= time + rounding && !one.tween->reached) {
        // A part let in by the rounding may begin a hair after `time`; a negative time would count
        // as before its beginning.
        one.tween->MoveTo(std::max(0.0, time - one.start), withCalls);
      }
    }
  }

  void Rest() override {
    for (size_t i = parts.size(); i-- > 0;)
      if (!parts[i].tween->IsGone()) parts[i].tween->Rest();
    place = 0;
  }
  void PrepareAgain(bool goOn) override {
    State::PrepareAgain(goOn);
    pass = 0;
    place = 0;
    for (size_t i = parts.size(); i-- > 0;) parts[i].tween->PrepareAgain(goOn);
  }
  void Cut() override {
    State::Cut();
    for (Part& part : parts) part.tween->Cut();
  }
  void Forget() override {
    // Parts aren't forgotten by Run, so what their calls hold is released here.
    State::Forget();
    for (Part& part : parts) part.tween->Forget();
  }
  /// Also when one of its tweens was ended before its time and none of the others is left.
  bool IsGone() const override {
    if (State::IsGone()) return true;
    bool lost = false;
    for (const Part& part : parts) {
      if (part.tween->MovesNothing()) continue;
      if (!part.tween->IsGone()) return false;
      lost = lost || !part.tween->reached;
    }
    return lost;
  }
  bool MovesNothing() const override {
    return std::all_of(parts.begin(), parts.end(), [](const Part& part) { return part.tween->MovesNothing(); });
  }
  bool Belongs(const std::function<bool(const Object&)>& test) const override {
    if (hasObject) return State::Belongs(test);
    // Without movements all_of would be true for every object, so a sequence of mere pauses and
    // calls is nobody's.
    return !MovesNothing() && std::all_of(parts.begin(), parts.end(), [&](const Part& part) {
      return part.tween->MovesNothing() || part.tween->Belongs(test);
    });
  }
};

/// Swings to and fro around the pose that it found.
struct Shake : State {
  std::function<Vec2()> get;
  std::function<void(Vec2)> set;
  std::vector<Vec2> ways;  // where it is, from equal step to equal step
  Vec2 start;
  const char* kind = "";

  // Draws all swings beforehand. A length of 0.5 with vibrato 10 gives 5 swings, whose strength
  // fades from 1 to 0.2. With the zero points at both ends that makes 7 points and 6 steps, so it
  // starts and ends at the pose it found.
  Shake(double length, Vec2 strength, int vibrato, float randomness, bool fadeOut) {
    ease = Ease::linear;
    seconds = length;
    int swings = std::max(2, static_cast<int>(vibrato * length));
    float angle = ShownChance().NextFloat(0, 360);
    ways.push_back({});
    for (int i = 0; i < swings; ++i) {
      float share = fadeOut ? 1 - static_cast<float>(i) / static_cast<float>(swings) : 1;
      float turn = angle * std::numbers::pi_v<float> / 180;
      ways.push_back(Vec2{std::cos(turn), std::sin(turn)} * strength * share);
      // To the opposite side each time, give or take the randomness.
      angle += 180 + ShownChance().NextFloat(-randomness, randomness);
    }
    ways.push_back({});
  }

  void Begin() override { start = get(); }
  void Show(double time, int, bool) override {
    float at = Progress(time) * static_cast<float>(ways.size() - 1);
    // The last step is the highest allowed: at the very end, with 7 points, `at` is 6, `i` stays 5
    // and `part` is 1.
    size_t i = std::min(static_cast<size_t>(std::max(at, 0.f)), ways.size() - 2);
    float part = at - static_cast<float>(i);
    set(part >= 1 ? start + ways[i + 1] : start + Lerp(ways[i], ways[i + 1], Eased(Ease::inOutSine, part)));
  }
  void Rest() override {
    if (begun) set(start);
  }
  void Cut() override {
    // Asked before State::Cut, which sets `over`. The setter goes through the object, so it must
    // still live.
    if (!over && begun && !reached && object) Rest();
    State::Cut();
  }
};

// Gives a list of its own that keeps the tweens alive, so callers may end them while they go
// through it. Parts aren't in it; their sequence stands for them.
std::vector<Keep<State>> TweensOf(const std::function<bool(const Object&)>& test) {
  std::vector<Keep<State>> found;
  for (Keep<State>& one : State::Running())
    if (!one->isPart && one->IsRunning() && one->Belongs(test)) found.push_back(one);
  return found;
}
std::vector<Keep<State>> TweensOf(const Object& object) {
  return TweensOf([&](const Object& other) { return &other == &object; });
}

// Takes the state by value: the coroutine holds it while it waits, even when all handles are gone.
Task<> WaitFor(Keep<State> state) {
  if (!state->IsRunning()) co_return;
  if (!state->waiting) state->waiting.emplace();
  Completion<bool> end = *state->waiting;
  co_await end;
}

}  // namespace

// ---- The handle

Tween::Tween(State* state) : state_(state) { State::Running().emplace_back(state); }

// The handle keeps its state as a GroupItem, since the header only declares State. Setters throw
// here on an empty handle; IsRunning, Complete, Rewind and Kill accept one.
Tween::State& Tween::Get() const {
  if (!state_) throw Error("a tween that was never made is used");
  return static_cast<State&>(*state_);
}

namespace {

template <class T>
State* MakeValue(std::function<T()> get, std::function<void(T)> set, const T& to, double seconds) {
  auto* state = new ValueTween<T>;
  state->get = std::move(get);
  state->set = std::move(set);
  state->to = to;
  state->seconds = std::max(seconds, 0.0);
  return state;
}

}  // namespace

Tween Tween::Float(Subscriptions& group, std::function<float()> get, std::function<void(float)> set, float to,
                   double seconds) {
  Tween tween(MakeValue(std::move(get), std::move(set), to, seconds));
  group.Add(*tween.state_);
  return tween;
}

Tween Tween::Colored(Subscriptions& group, std::function<Color()> get, std::function<void(Color)> set, Color to,
                     double seconds) {
  Tween tween(MakeValue(std::move(get), std::move(set), to, seconds));
  group.Add(*tween.state_);
  return tween;
}

Tween Tween::Sequence(Subscriptions& group) {
  Tween tween(new ::Sequence);
  group.Add(*tween.state_);
  return tween;
}

Tween& Tween::SetEase(Ease ease) { return Get().ease = ease, *this; }
Tween& Tween::SetDelay(double seconds) { return Get().delay = std::max(seconds, 0.0), *this; }

Tween& Tween::SetRepeat(int times, Repeat kind) {
  Get().times = times;
  Get().repeat = kind;
  return *this;
}

Tween& Tween::From(float value) { return From(Vec2{value, value}); }
Tween& Tween::From(Vec2 value) {
  // The setter of a tween whose object has died would reach for that object.
  if (!Get().IsGone()) Get().SetStart(value);
  return *this;
}

Tween& Tween::OnEnd(std::function<void()> f) { return Get().calls.push_back(std::move(f)), *this; }

Tween& Tween::SetObject(Object& object) {
  Get().object = &object;
  Get().hasObject = true;
  return *this;
}

namespace {

::Sequence& AsSequence(State& state) {
  if (auto* sequence = dynamic_cast<::Sequence*>(&state)) return *sequence;
  throw Error("only a sequence takes in other tweens");
}

}  // namespace

// Starts where the longest part so far ends.
Tween& Tween::Append(Tween next) {
  auto& sequence = AsSequence(Get());
  sequence.Add(&next.Get(), sequence.seconds);
  return *this;
}

// After A of 1 s and B of 2 s, a joined tween starts at 1 like B.
Tween& Tween::Join(Tween other) {
  auto& sequence = AsSequence(Get());
  sequence.Add(&other.Get(), sequence.parts.empty() ? 0 : sequence.parts.back().start);
  return *this;
}

Tween& Tween::AppendPause(double seconds) {
  Tween pause(new Pause);
  pause.Get().seconds = std::max(seconds, 0.0);
  return Append(pause);
}

Tween& Tween::AppendCall(std::function<void()> f) {
  // It has no length, so it arrives, and calls, as soon as the sequence passes its place going
  // forward.
  Tween call(new Pause);
  call.OnEnd(std::move(f));
  return Append(call);
}

bool Tween::IsRunning() const { return state_ && Get().IsRunning(); }
void Tween::Complete(bool callEnd) {
  if (state_) Get().Complete(callEnd);
}
void Tween::Rewind() {
  if (state_) Get().Rewind();
}
void Tween::Kill() {
  if (state_) Get().Cut();
}
Task<> Tween::Done() const { return WaitFor(static_cast<State*>(state_.Get())); }

// ---- The usual movements

Tween Tween::State::Of(Object& object, State* state) { return Tween(state).SetObject(object); }

namespace {

template <class T>
Tween Move(Object& object, T (Object::*get)() const, void (Object::*set)(T), T to, double seconds) {
  // The getter and setter don't check the reference: MoveTo and From stop before them once the
  // object is gone.
  Ref<Object> ref = &object;
  return State::Of(object,
                   MakeValue<T>([=] { return ((*ref).*get)(); }, [=](T value) { ((*ref).*set)(value); }, to, seconds));
}

// Cutting the old shake puts the object back before the new one reads its pose; otherwise the
// object would drift with each shake. Kinds are compared as pointers, so each must come from one
// place.
Tween StartShake(Object& object, Shake* shake, const char* kind) {
  for (Keep<State>& old : TweensOf(object))
    if (auto* other = dynamic_cast<Shake*>(old.Get()); other && other->kind == kind) other->Cut();
  shake->kind = kind;
  return State::Of(object, shake);
}

}  // namespace

Tween TweenScale(Object& object, Vec2 to, double seconds) {
  return Move<Vec2>(object, &Object::Scale, &Object::SetScale, to, seconds);
}
Tween TweenPosition(Object& object, Vec2 to, double seconds) {
  return Move<Vec2>(object, &Object::Position, &Object::SetPosition, to, seconds);
}
Tween ShakePosition(Object& object, double seconds, Vec2 strength, int vibrato, float randomness, bool fadeOut) {
  auto* shake = new Shake(seconds, strength, vibrato, randomness, fadeOut);
  Ref<Object> ref = &object;
  shake->get = [=] { return ref->Position(); };
  shake->set = [=](Vec2 position) { ref->SetPosition(position); };
  return StartShake(object, shake, "position");
}

Tween ShakeRotation(Object& object, double seconds, float degrees, int vibrato, float randomness, bool fadeOut) {
  auto* shake = new Shake(seconds, {degrees, 0}, vibrato, randomness, fadeOut);
  Ref<Object> ref = &object;
  shake->get = [=] { return Vec2{ref->Rotation(), 0}; };
  shake->set = [=](Vec2 rotation) { ref->SetRotation(rotation.x); };
  return StartShake(object, shake, "rotation");
}

void CompleteTweens(Object& object, bool callEnd) {
  for (Keep<State>& one : TweensOf(object)) one->Complete(callEnd);
}
void RewindTweens(Object& object) {
  std::vector<Keep<State>> all = TweensOf(object);
  for (size_t i = all.size(); i-- > 0;) all[i]->Rewind();  // the oldest knows where everything began
}
void KillTweens(Object& object) {
  for (Keep<State>& one : TweensOf(object)) one->Cut();
}
void KillTweensBelow(Object& branch) {
  for (Keep<State>& one : TweensOf([&](const Object& object) { return object.IsBelow(branch); })) one->Cut();
}
// A sequence counts as one, whatever it holds.
int LiveTweens() {
  const auto& running = State::Running();
  return static_cast<int>(std::count_if(running.begin(), running.end(),
                                        [](const Keep<State>& one) { return !one->isPart && one->IsRunning(); }));
}

// The handle is dropped at once; the running list keeps the tween.
void Animate(Subscriptions& group, double seconds, Ease ease, std::function<void(float)> set,
             std::function<void()> done) {
  Tween tween = Tween::Float(group, [] { return 0.f; }, std::move(set), 1, seconds).SetEase(ease);
  if (done) tween.OnEnd(std::move(done));
}
