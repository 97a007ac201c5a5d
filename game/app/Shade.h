#pragma once
#include "engine/ui/Pointer.h"

/// Darkens what lies below an open popup and keeps pointers from it. It comes and goes softly; pointers are let through
/// as soon as it goes.
class Shade : public Component {
  FIELDS(Component, color)
  void OnCreate() override;
  void OnUpdate() override;
  void OnDraw(Painter& painter) override;
  void Cover(bool covers);

  Color color;

 private:
  Ref<PointerTarget> pointer_;
  float shown_ = 0;  // from 0 to 1
};
