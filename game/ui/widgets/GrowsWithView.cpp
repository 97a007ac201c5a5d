/*
 * Fits its object to the parent's size, and works only when that size has changed.
 */
#include "game/ui/widgets/GrowsWithView.h"

#include <algorithm>

COMPONENT(GrowsWithView);

void GrowsWithView::OnUpdate() {
  constexpr float drawnHeight = 1080;
  const Vec2 room = object().Parent()->Size();
  if (room == room_) return;
  room_ = room;
  const float scale = std::clamp(room.y / drawnHeight, 1.f, most);
  object().SetScale(scale);
  // A parent of 2400 by 1296 gives a scale of 1.2 and a width of 2000, which fills 2400 again once
  // scaled.
  object().SetSize({room.x / scale, drawnHeight});
}
