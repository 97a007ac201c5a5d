/*
 * Holds a value between two bounds and moves the fill and knob to match. A press or drag becomes a
 * wanted value in Follow, goes through Allowed, is stored and shown, and only then raises the
 * event if it differs from before.
 */
#include "engine/ui/Slider.h"

#include <cmath>

#include "engine/core/Template.h"

COMPONENT(Slider);
ELEMENT(slider, Slider);

void Slider::OnCreate() {
  value = Allowed(value);
  Show();
  if (!knob) return;
  auto& pointer = PointerOf(object());
  pointer.takesDrags = true;
  pointer.dragAxes = {1, 0};
  pointer.reach = {60, 60};
  for (auto event : {&PointerTarget::onDown, &PointerTarget::onBeginDrag, &PointerTarget::onDrag})
    (pointer.*event).Subscribe(subs, [this](const PointerEvent& at) { Follow(at.position); });
}

void Slider::Follow(Vec2 canvas) {
  if (!interactable) return;
  Rect area = object().Area();
  // With an area from -100 to 100, a press at x = 50 gives 0.75; from 0 to 10 in whole steps that
  // becomes 7.5, then 8.
  float share = ((object().ToWorld().Inverse() * canvas).x - area.min.x) / area.Size().x;
  SetValue(min + std::clamp(share, 0.f, 1.f) * (max - min));
}

float Slider::Allowed(float wanted) const {
  // NaN would pass through std::clamp unchanged.
  if (std::isnan(wanted)) return min;
  return std::clamp(wholeSteps ? std::round(wanted) : wanted, min, max);
}

void Slider::SetValue(float wanted) {
  float before = value;
  SetValueSilently(wanted);
  if (value != before) onChange.Raise(value);
}

void Slider::SetValueSilently(float wanted) {
  value = Allowed(wanted);
  Show();
}

void Slider::SetRange(float lowest, float highest) {
  min = lowest;
  // std::clamp needs min <= max.
  max = std::max(lowest, highest);
  SetValue(value);
}

void Slider::Show() {
  if (fill) fill->fill = Share();
  if (!knob) return;
  Place place = knob->GetPlace();
  place.anchorMin.x = place.anchorMax.x = Share();
  knob->SetPlace(place);
}

void Slider::OnDraw(Painter& painter) {
  if (knob && !interactable)
    painter.PushLook({.color = {1, 1, 1, 0.7f}, .grey = 1});  // it goes back behind the last child
}
