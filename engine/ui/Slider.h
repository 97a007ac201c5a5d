#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

/// A bar, which can be dragged when it has a knob. Clamps; the change event also fires when clamping or a lowered
/// maximum moves the value.
class Slider : public Component {
  FIELDS(Component, min, max, value, wholeSteps, interactable, fill, knob)
  void OnCreate() override;
  void OnDraw(Painter& painter) override;
  void SetValue(float wanted);
  void SetValueSilently(float wanted);
  void SetRange(float lowest, float highest);
  float Value() const { return value; }
  float Share() const { return max > min ? (value - min) / (max - min) : 0; }

  Event<float> onChange;  // `onChange = {}` takes all handlers away
  float min = 0, max = 1, value = 0;
  bool wholeSteps = false, interactable = true;
  Maybe<Image> fill;
  Maybe<Object> knob;

 private:
  float Allowed(float wanted) const;
  void Follow(Vec2 canvas);
  void Show();
};
