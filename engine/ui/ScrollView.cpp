/*
 * Moves a content object behind a clipped view. `offset_` is the distance scrolled to the right
 * and down from the upper left; drags, glides, the wheel and ScrollTo change it through Move,
 * which places the content and raises onChange. OnLayout only corrects it, and OnUpdate tells of
 * that later. Stop ends animation and glide, so that a new motion doesn't fight an old one.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Clock.h"
#include "engine/core/Template.h"
#include "engine/core/Tween.h"
#include "engine/draw/Painter.h"
#include "engine/ui/Layout.h"

COMPONENT(ScrollView);
ELEMENT(scroll, ScrollView);

namespace {

constexpr float notch = 160;         // canvas units for one step of the wheel
constexpr float slowest = 20;        // units a second: below, a glide ends
constexpr float glideKept = 0.1f;    // of the speed, after a second
constexpr float stretching = 0.45f;  // of the finger's way, beyond the ends

}  // namespace

void ScrollView::OnCreate() {
  if (!content) content = &Object::Make(object(), "content");
  pointer_ = &PointerOf(object());
  pointer_->dragAxes = {horizontal ? 1.f : 0.f, vertical ? 1.f : 0.f};
  pointer_->onBeginDrag.Subscribe(subs, [this] { Stop(); });
  pointer_->onDrag.Subscribe(subs, [this](const PointerEvent& drag) {
    // The content follows the pointer: a drag to the left or up raises the offset, as canvas y
    // points up.
    Vec2 way{horizontal ? -drag.moved.x : 0, vertical ? drag.moved.y : 0};
    pulled_ += way;
    Vec2 next = offset_ + way;
    // Beyond an end a pull of 20 moves only 9.
    Move(Held(next) == next ? next : offset_ + way * stretching);
  });
  pointer_->onEndDrag.Subscribe(subs, [this] {
    // ScrollTo also stops the glide. Within the ends, `speed_` is left for OnUpdate to glide on.
    if (Held(offset_) != offset_) ScrollTo(Held(offset_), 0.3);
  });
  pointer_->onWheel.Subscribe(subs, [this](Vec2 notches) { Roll(notches); });
}

Vec2 ScrollView::Range() const {
  // Content of 1000 in a view of 300 can scroll by 700; smaller content by 0.
  Vec2 more = content->Size() - object().Size();
  return {horizontal ? std::max(0.f, more.x) : 0, vertical ? std::max(0.f, more.y) : 0};
}

Vec2 ScrollView::Held(Vec2 offset) const {
  Vec2 range = Range();
  return {std::clamp(offset.x, 0.f, range.x), std::clamp(offset.y, 0.f, range.y)};
}

void ScrollView::OnLayout() {
  // With nothing to scroll, drags go to a target further up.
  pointer_->takesDrags = Range() != Vec2{};
  Vec2 before = offset_;
  // A drag may stand beyond the ends, and an animation clamps its goal itself.
  if (moving_.IsEmpty() && !pointer_->IsDragged()) offset_ = Held(offset_);
  if (offset_ != before) isTold_ = false;  // whoever hears it may want to make objects
  Put();
}

void ScrollView::Put() {
  Vec2 size = content->Size(), corner = (size - object().Size()) / 2, place = content->Position();
  if (centred) corner = {std::max(0.f, corner.x), std::max(0.f, corner.y)};
  // For 1000 in 300 the corner is 350: offset 0 puts the middle at -350, so the upper edges meet;
  // offset 700 puts it at 350, and the lower ones do.
  Vec2 moved = PositionForMiddle(*content, {corner.x - offset_.x, offset_.y - corner.y});
  content->SetPosition({horizontal ? moved.x : place.x, vertical ? moved.y : place.y});
}

void ScrollView::Move(Vec2 offset) {
  if (offset == offset_) return;
  offset_ = offset;
  Put();
  onChange.Raise(Position());
}

void ScrollView::OnUpdate() {
  if (!std::exchange(isTold_, true)) onChange.Raise(Position());
  float seconds = Clock::Delta();
  // Any press inside the view stops the motion, even if a widget in it takes the press.
  if (Input::IsDown() && object().Area().Contains(object().ToWorld().Inverse() * Input::Position())) Stop();
  if (pointer_->IsDragged()) {
    // Smoothed: at 60 frames a second each adds a quarter of the new speed. A finger that rests
    // before letting go brings it down, and no glide follows.
    speed_ = Lerp(speed_, std::exchange(pulled_, {}) / seconds, std::min(1.f, 15 * seconds));
    return;
  }
  if (speed_ == Vec2{} || !moving_.IsEmpty()) return;
  Vec2 next = offset_ + speed_ * seconds;
  // The power makes the slowing independent of the frame rate: 1000 units a second become 100
  // after one second.
  speed_ = Length(speed_) < slowest || Held(next) != next ? Vec2{} : speed_ * std::pow(glideKept, seconds);
  Move(Held(next));
}

void ScrollView::OnHide() { Stop(); }

void ScrollView::Stop() {
  moving_.Clear();
  speed_ = pulled_ = {};
}

Vec2 ScrollView::Position() const {
  Vec2 range = Range();
  // Vertically 1 is the top: offset 175 of 700 gives 0.75. An axis that can't scroll gives 0
  // across and 1 down.
  return {range.x > 0 ? offset_.x / range.x : 0, range.y > 0 ? 1 - offset_.y / range.y : 1};
}

void ScrollView::SetPosition(Vec2 position) {
  Stop();
  Move(Held(Range() * Vec2{position.x, 1 - position.y}));
}

void ScrollView::ScrollTo(Vec2 offset, double seconds) {
  Stop();
  goal_ = Held(offset);
  if (seconds <= 0) return Move(goal_);
  // The goal is clamped at each step, as the content may change size on the way.
  Animate(moving_, seconds, Ease::outCubic,
          [this, from = offset_](float share) { Move(Lerp(from, Held(goal_), share)); });
}

/// Most mice have one wheel: it also moves what only runs sideways.
void ScrollView::Roll(Vec2 notches) {
  // Counts from the goal of a running animation, so two quick notches add up to 320 units.
  Vec2 from = moving_.IsEmpty() ? offset_ : goal_;
  Vec2 way = vertical ? Vec2{horizontal ? notches.x : 0, -notches.y} : Vec2{notches.x - notches.y, 0};
  if (way != Vec2{}) ScrollTo(from + way * notch, 0.2);
}

void ScrollView::OnDraw(Painter& painter) { painter.PushClip(object().Area()); }
// Pairs with the PushClip in OnDraw; one without the other would leave the painter's clips
// unbalanced.
void ScrollView::OnDrawn(Painter& painter) { painter.PopClip(); }
