#pragma once
#include "engine/core/Fields.h"

/// Takes the colour out of its object's picture and all pictures on it: a look, not a lock.
class UIGrayscale : public Component {
  FIELDS(Component, grayscale)
  void OnCreate() override { SetGrayscale(grayscale); }
  /// 0 is full colour, 1 grey.
  void SetGrayscale(float value);
  float Grayscale() const { return grayscale; }
  /// The same for an object without this component.
  static void Apply(Object& object, float value);

  float grayscale = 0;
};
