/*
 * Draws a picture into its object's area, whole or filled in part, and takes the picture's size
 * where the object has none. `over` replaces the picture for drawing only, so sizes still follow
 * `picture`.
 */
#include "engine/ui/Image.h"

#include "engine/core/Template.h"

COMPONENT(Image);
ELEMENT(image, Image);

void Image::OnCreate() { TakeMissingSize(); }

void Image::SetPicture(Picture newPicture) {
  picture = std::move(newPicture);
  TakeMissingSize();
}

// An axis whose anchors lie apart keeps its 0.
void Image::TakeMissingSize() {
  const Place& place = object().GetPlace();
  Vec2 size = place.size;
  if (size.x == 0 && place.anchorMin.x == place.anchorMax.x) size.x = picture.Size().x;
  if (size.y == 0 && place.anchorMin.y == place.anchorMax.y) size.y = picture.Size().y;
  object().SetSize(size);
}

void Image::SetNativeSize() {
  if (picture) object().SetSize(picture.Size());
}

Rect Image::DrawnArea(const Picture& shown) const {
  Rect area = object().Area();
  if (!keepAspect) return area;
  Vec2 size = shown.Size(), room = area.Size();
  // A picture of 40 by 40 in room of 100 by 50 grows by the smaller factor, 1.25, to 50 by 50 in
  // the middle.
  Vec2 half = size * std::min(room.x / size.x, room.y / size.y) / 2;
  return {area.Center() - half, area.Center() + half};
}

void Image::OnDraw(Painter& painter) {
  const Picture& shown = over ? over : picture;
  bool isSunk = sunk != Vec2{};
  // Without `over` the picture sinks along with the children; with it, only the children do.
  if (isSunk && !over) painter.PushTransform({.origin = sunk});
  if (shown && fill > 0) DrawFilled(painter, shown);
  // The painter goes back behind the last child.
  if (isSunk && over) painter.PushTransform({.origin = sunk});
}

void Image::DrawFilled(Painter& painter, const Picture& shown) const {
  Rect area = DrawnArea(shown);
  Look look{.color = color, .added = added, .grey = grey};
  float share = fillKind == FillKind::none ? 1 : std::min(fill, 1.f);
  Vec2 part = fillKind == FillKind::up ? Vec2{1, share} : Vec2{share, 1};
  const Picture::Slice& slice = shown.Slices();
  // At a share of 0.25 a bar 200 wide with ends is drawn 50 wide, both ends whole; without them
  // its first quarter is shown.
  bool hasEnds = (fillKind == FillKind::up ? slice.top + slice.bottom : slice.left + slice.right) > 0;

  // Maps x to twice the centre less x: around 50, 30 becomes 70.
  if (mirrored) painter.PushTransform({.xAxis = {-1, 0}, .origin = {2 * area.Center().x, 0}});
  if (share == 1)
    painter.Draw(shown, area, look);
  else if (fillKind == FillKind::around)
    painter.DrawAround(shown, area, share, look);
  else if (hasEnds)  // a bar with round ends is shorter and not cut
    painter.Draw(shown, Rect{area.min, area.min + area.Size() * part}, look);
  else
    painter.DrawPart(shown, area, {{0, 0}, part}, look);
  if (mirrored) painter.PopTransform();
}
