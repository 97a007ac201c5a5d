#pragma once
#include "engine/ui/Pointer.h"
#include "game/base/SceneSingleton.h"

/// Knows what lies under a place on the canvas.
class EventSystemController : public SceneSingleton<EventSystemController> {
 public:
  /// Whether anything there takes a pointer.
  bool ClickedOnAnyUI(Vec2 clickedPos) const { return Input::HitAt(clickedPos) != nullptr; }
};
