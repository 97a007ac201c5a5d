/*
 * Turns drags on its object into new positions for tfHandler, with limits measured from where that
 * stood at creation.
 */
#include "game/ui/widgets/MyDragHandler.h"

#include <algorithm>

#include "engine/ui/Pointer.h"

COMPONENT(MyDragHandler);

void MyDragHandler::OnCreate() {
  defaultPos_ = tfHandler->Position();
  PointerTarget& pointer = PointerOf(object());
  pointer.takesDrags = true;
  pointer.onDrag.Subscribe(subs, [this](const PointerEvent& drag) {
    UpdateLimitPos(tfHandler->Position() + drag.moved * directionApplied);
  });
}

// Negative room becomes zero, since std::clamp needs its low bound not to exceed the high one.
void MyDragHandler::InitLimitScreen(Vec2 value) { offSet_ = Vec2{std::max(value.x, 0.f), std::max(value.y, 0.f)}; }

float MyDragHandler::FitMap(Vec2 map, Vec2 screen, float zoom) {
  // A map of 2000 by 800 on a screen of 1600 by 900 at zoom 1 gets a scale of 1.125. It is then
  // 2250 by 900, which leaves 325 to either side and nothing up or down.
  const float scale = std::max(1.f, screen.y / map.y) * zoom;
  InitLimitScreen((map * scale - screen) / 2);
  return scale;
}

Vec2 MyDragHandler::LimitPos(Vec2 nextPos) const {
  // Until a limit is set, each position is allowed.
  if (!offSet_) return nextPos;
  const Vec2 low = defaultPos_ - *offSet_, high = defaultPos_ + *offSet_;
  return {std::clamp(nextPos.x, low.x, high.x), std::clamp(nextPos.y, low.y, high.y)};
}
