/*
 * Turns raw input into events for the objects under the pointer. The Feed functions only queue;
 * Step clears the marks of the last frame and runs the queue in order, so those marks hold until
 * the next Step. Take compares each report with the one before and leads to Press, Move, Release
 * or Roll, for targets that TouchedAt finds from the top of the drawing order. All of it shares
 * one PointerState. Handlers may hide or remove targets, so lists are copied and Refs checked
 * before each is told.
 */
#include "engine/ui/Pointer.h"

#include <algorithm>
#include <functional>
#include <map>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/draw/Stage.h"

COMPONENT(PointerTarget);

namespace {

constexpr double doubleClick = 0.4;  // seconds from press to press: popups take half of it to grow
constexpr float sameSpot = 60;       // canvas units: as exactly as a finger comes back

using Targets = std::vector<Ref<PointerTarget>>;

bool Reaches(const PointerTarget& target, const Transform& toCanvas, Vec2 canvas) {
  Rect area = target.object().Area();
  Vec2 scale{Length(toCanvas.xAxis), Length(toCanvas.yAxis)};
  // A transform flattened to nothing has no inverse.
  if (scale.x == 0 || scale.y == 0) return false;
  // Half of what is lacking goes on each side: reach 60 on a width of 40 adds 10 left and right. A
  // larger area stays as it is.
  Vec2 missing = target.reach / 2 - area.Size() / 2;
  Vec2 more{std::max(0.f, missing.x), std::max(0.f, missing.y)};
  return Rect{area.min - more, area.max + more}.Contains(toCanvas.Inverse() * canvas);
}

/// Who is touched there, from the top down to the first that swallows the touch.
Targets TouchedAt(Vec2 canvas) {
  Targets touched;
  const std::vector<Stage::Drawn>& order = Stage::DrawingOrder();
  for (size_t i = order.size(); i-- > 0;) {
    auto* target = order[i].object->Get<PointerTarget>();
    if (!target || !target->enabled || !order[i].clip.Contains(canvas)) continue;
    if (!Reaches(*target, order[i].toCanvas, canvas)) continue;
    // One that isn't touchable gets nothing, yet still covers what is below it if it swallows.
    if (order[i].touchable) touched.emplace_back(target);
    if (target->swallows) break;
  }
  return touched;
}

bool Contains(const Targets& targets, const PointerTarget* one) {
  return std::any_of(targets.begin(), targets.end(), [&](auto& each) { return each == one; });
}

struct MouseButton {
  bool held = false, down = false, up = false;
};

struct KeyPress {
  std::string name;
  int modifiers;
};

}  // namespace

/// The one pointer, and what it holds.
struct PointerState {
  Vec2 position, start;
  std::map<int, MouseButton> buttons;
  // hasStrayed: a press of this quick series has already been dropped.
  bool back = false, isDrag = false, hasStrayed = false;
  float wheel = 0;
  double since = -1;
  Targets pressed, meant;  // who is held, and whom the last press reached
  Ref<PointerTarget> dragged;
  std::vector<KeyPress> keys;
  // Not owned: whoever writes must be unset before it is destroyed.
  Writing* writing = nullptr;

  std::vector<std::function<void()>> fed;  // in the order in which it happened

  void Take(Vec2 at, bool held, Vec2 rolled) {
    Vec2 moved = at - position;
    position = at;
    wheel += rolled.y;
    // While a scene load is pending only position, wheel sum and the held state are kept.
    if (IsSceneLoadPending()) return LetGo(held);
    if (rolled != Vec2{}) Roll(rolled);
    // Before the button, so that a release is judged at its own place, after a drag that this last
    // move may have begun.
    if (buttons[0].held && moved != Vec2{}) Move(moved);
    if (Turn(0, held)) held ? Press() : Release();
  }

  /// Whether that changes anything.
  bool Turn(int number, bool isHeld) {
    MouseButton& button = buttons[number];
    // Only a change sets a mark. Both marks can stand in one frame, after a quick tap.
    if (std::exchange(button.held, isHeld) == isHeld) return false;
    (isHeld ? button.down : button.up) = true;
    return true;
  }

  /// The interface takes no input any more: whoever is held hears nothing of it.
  void LetGo(bool stillHeld) {
    // A copy, because Forget erases from `pressed`.
    for (Ref<PointerTarget> target : Targets(pressed))
      if (target) Forget(*target);
    dragged = {};
    // Remembered without a press, so a finger that stays down doesn't press whatever comes next.
    buttons[0].held = stillHeld;
  }

  void Forget(PointerTarget& target) {
    target.held_ = false;
    std::erase_if(pressed, [&](auto& each) { return each == &target; });
    if (dragged == &target) dragged = {};
  }

  // The Ref is taken by value: handlers may change `dragged` or `pressed` meanwhile. Once a
  // handler has asked for another scene, the remaining targets hear nothing.
  void Tell(Ref<PointerTarget> target, Event<PointerEvent> PointerTarget::* event, Vec2 moved = {}) {
    if (target && !IsSceneLoadPending()) ((*target).*event).Raise({position, start, moved, &target->object()});
  }

  void Press() {
    Targets touched = TouchedAt(position);
    // Asked before start, since and isDrag are overwritten, as it compares with the press before.
    const bool isAstray = IsAstray(touched);
    start = position;
    since = Clock::Now();
    isDrag = false;
    // `pressed` stays empty, so this press gives no drag and no click; `meant` still names the
    // earlier targets.
    if (isAstray) return;
    pressed = meant = std::move(touched);
    if (writing && !IsInside(writing->WritingArea())) Input::SetWriting(nullptr);
    for (Ref<PointerTarget> target : Targets(pressed)) {
      if (target) target->held_ = true;
      Tell(target, &PointerTarget::onDown);
    }
  }

  /// The second press of a double click is for whom the first one reached, not for what has come there since. Whoever
  /// taps on means it; so does who flicks through a list, where another row lies below each press.
  bool IsAstray(const Targets& touched) {
    // Press on A, then at 0.3 s on a popup B that has opened there: dropped. A third press at 0.6
    // s goes through to B, because hasStrayed is set. A pause, a drag or another spot starts a new
    // series.
    const bool goesOn = !isDrag && Clock::Now() - since < doubleClick && Distance(position, start) < sameSpot;
    hasStrayed &= goesOn;
    return goesOn && touched != meant && !std::exchange(hasStrayed, true);
  }

  bool IsInside(const Rect& area) const { return area.Contains(position); }

  void Move(Vec2 moved) {
    if (isDrag) return Tell(dragged, &PointerTarget::onDrag, moved);
    if (Distance(position, start) <= Input::dragThreshold) return;
    // Without a taker isDrag stays false: the press can still become a click, and the next move
    // asks again. The way up to here isn't sent as `moved`; onDrag starts with the following move.
    dragged = DragTaker();
    isDrag = static_cast<bool>(dragged);
    Tell(dragged, &PointerTarget::onBeginDrag);
  }

  /// The nearest that takes drags along this way; when there is none, the nearest that takes any.
  Ref<PointerTarget> DragTaker() const {
    Vec2 way = position - start;
    Ref<PointerTarget> any;
    for (Ref<PointerTarget> target : pressed)
      for (Object* object = target ? &target->object() : nullptr; object; object = object->Parent()) {
        auto* above = object->Get<PointerTarget>();
        if (!above || !above->takesDrags || !above->enabled) continue;
        // The longer axis decides: a way of (3, -14) passes a strip with dragAxes (1, 0) and
        // reaches the vertical list above it.
        bool isAlong = (std::abs(way.x) > std::abs(way.y) ? above->dragAxes.x : above->dragAxes.y) > 0;
        if (isAlong) return above;
        if (!any) any = above;
      }
    return any;
  }

  void Release() {
    // `dragged` and `pressed` are emptied before anybody is told, so handlers already find the
    // hold ended.
    Ref<PointerTarget> wasDragged = std::exchange(dragged, {});
    const bool isLong = Clock::Now() - since >= Input::longHold;
    // After a drag nothing counts as below, which rules out a click.
    Targets below = isDrag ? Targets() : TouchedAt(position), targets = std::exchange(pressed, {});
    for (Ref<PointerTarget> target : targets) {
      // Forget has cleared held_ if an earlier handler hid this target; it then gets neither up
      // nor click.
      if (!target || !std::exchange(target->held_, false)) continue;
      Tell(target, &PointerTarget::onUp);
      // Checked again, since onUp may have removed it.
      if (target && Contains(below, target.Get()) && !(isLong && target->repeats))
        Tell(target, &PointerTarget::onClick);
    }
    Tell(wasDragged, &PointerTarget::onEndDrag);
  }

  void Roll(Vec2 amount) {
    // Climbs from each touched target to its parents; the first with a handler takes the whole
    // roll.
    for (Ref<PointerTarget> target : TouchedAt(position))
      for (Object* object = &target->object(); object; object = object->Parent())
        if (auto* above = object->Get<PointerTarget>(); above && above->onWheel.HasHandlers())
          return above->onWheel.Raise(amount);
  }
};

namespace {

PointerState& State() {
  // Never destroyed, so components that are hidden at the program's end still find it.
  static auto* state = new PointerState;
  return *state;
}

}  // namespace

PointerTarget& PointerOf(Object& object) {
  auto* own = object.Get<PointerTarget>();
  return own ? *own : object.Add<PointerTarget>();
}

void PointerTarget::OnHide() { State().Forget(*this); }

bool PointerTarget::IsPressed() const {
  // Looks at the drawing order anew on each call: the pressed look goes when the pointer slides
  // off and returns with it.
  return held_ && !State().isDrag && Contains(TouchedAt(State().position), this);
}

bool PointerTarget::IsDragged() const { return State().dragged == this; }

bool Input::IsDown(int button) { return State().buttons[button].down; }
bool Input::IsHeld(int button) { return State().buttons[button].held; }
bool Input::IsUp(int button) { return State().buttons[button].up; }
Vec2 Input::Position() { return State().position; }
float Input::Wheel() { return State().wheel; }
bool Input::IsBack() { return State().back; }
bool Input::IsOverWidget() { return HitAt(State().position); }

Object* Input::HitAt(Vec2 canvas) {
  Targets touched = TouchedAt(canvas);
  // The search ends at the first that swallows, so only the last entry can be one. Targets that
  // let touches through don't count.
  return !touched.empty() && touched.back()->swallows ? &touched.back()->object() : nullptr;
}

bool Input::IsKeyDown(const std::string& name) {
  return std::any_of(State().keys.begin(), State().keys.end(), [&](auto& key) { return key.name == name; });
}

namespace {

// Known only from the keys of this frame that no Writing took; 5 means control and shift.
bool Has(Input::Modifier modifier) {
  return std::any_of(State().keys.begin(), State().keys.end(), [&](auto& key) { return key.modifiers & modifier; });
}

}  // namespace

bool Input::HasControl() { return Has(control); }
bool Input::HasAlt() { return Has(alt); }
bool Input::HasShift() { return Has(shift); }

void Input::SetWriting(Writing* writing) {
  if (State().writing == writing) return;
  // Replaced before the old one is told, so CurrentWriting already gives the new one in
  // OnEndWriting.
  if (Writing* before = std::exchange(State().writing, writing)) before->OnEndWriting();
}
Writing* Input::CurrentWriting() { return State().writing; }

void Input::Feed(Vec2 canvas, bool held, Vec2 wheel) {
  State().fed.emplace_back([=] { State().Take(canvas, held, wheel); });
}

void Input::FeedButton(int button, bool held) {
  State().fed.emplace_back([=] { State().Turn(button, held); });
}

void Input::FeedLoss() {
  State().fed.emplace_back([] {
    PointerState& state = State();
    // The release that follows still sends onUp, and onEndDrag if something was dragged.
    state.isDrag = true;  // no click
    state.Take(state.position, false, {});
  });
}

void Input::FeedBack() {
  State().fed.emplace_back([] {
    const Writing* writing = CurrentWriting();
    // With changed text, back only ends the writing; otherwise it counts as back as well.
    if (!writing || !writing->HasChanged()) State().back = true;
    SetWriting(nullptr);
  });
}

void Input::FeedKey(const std::string& name, int modifiers) {
  State().fed.emplace_back([=] {
    // Decided when the queue runs: a press queued earlier in the frame may have begun or ended the
    // writing.
    if (Writing* writing = CurrentWriting())
      writing->OnKey(name, modifiers);
    else
      State().keys.push_back({name, modifiers});
  });
}

void Input::FeedText(const std::string& text) {
  State().fed.emplace_back([=] {
    if (Writing* writing = CurrentWriting()) writing->OnText(text);
  });
}

void Input::FeedComposing(const std::string& text) {
  State().fed.emplace_back([=] {
    if (Writing* writing = CurrentWriting()) writing->OnComposing(text);
  });
}

void Input::Step() {
  PointerState& state = State();
  for (auto& [number, button] : state.buttons) button.down = button.up = false;
  state.back = false;
  state.wheel = 0;
  state.keys.clear();
  // The queue is taken out first, so what handlers feed in waits for the next Step instead of
  // changing the list during the loop.
  for (auto& take : std::exchange(state.fed, {})) take();
}

// Neither onUp nor OnEndWriting is raised.
void Input::Reset() { State() = {}; }
