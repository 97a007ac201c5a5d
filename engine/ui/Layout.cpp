/*
 * Places an object's children in a row, a column or a grid. OnLayout takes the padding off the
 * object's area, Shown picks the children that count, and Arrange gives each a size and a middle,
 * which Put writes into its Place. The size Arrange returns then changes the object's own along
 * `fit`. Positions count from the object's middle with y upwards, so a column begins at
 * room.max.y.
 */
#include "engine/ui/Layout.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/core/Template.h"

COMPONENT(LayoutHint);
COMPONENT(Row);
COMPONENT(Column);
COMPONENT(Grid);
ELEMENT(row, Row);
ELEMENT(column, Column);
ELEMENT(grid, Grid);

// Undoes pivot and anchor: a child 100 wide with pivot and anchors at 0, in a parent 400 wide,
// needs x = 0 - 50 + 200 = 150 for middle 0. The child must have a parent.
Vec2 PositionForMiddle(const Object& child, Vec2 middle) {
  const Place& place = child.GetPlace();
  Vec2 half{0.5f, 0.5f}, anchor = place.anchorMin + (place.anchorMax - place.anchorMin) * place.pivot;
  return middle + child.Size() * (place.pivot - half) - child.Parent()->Size() * (anchor - half);
}

void LayoutGroup::OnLayout() {
  if (!enabled) return;
  std::vector<float> free = padding.size() == 1 ? std::vector(4, padding[0]) : padding;
  if (free.size() != 4) throw Error("a padding is one number, or left, top, right and bottom");
  Vec2 size = object().Size(), half = size / 2;
  Rect room{{free[0] - half.x, free[3] - half.y}, {half.x - free[2], half.y - free[1]}};
  std::vector<Child> children = Shown();
  // Adds the padding again: 200 taken in a room of 280 inside 300 makes 220.
  Vec2 taken = Arrange(children, room) + size - room.Size();

  // Another size marks the layout again: the next round places the children in it.
  Place place = object().GetPlace();
  // Place.size comes on top of what the anchors span, so only the difference is added.
  if (fit == Fit::width || fit == Fit::both) place.size.x += taken.x - size.x;
  if (fit == Fit::height || fit == Fit::both) place.size.y += taken.y - size.y;
  object().SetPlace(place);
}

std::vector<LayoutGroup::Child> LayoutGroup::Shown() const {
  std::vector<Child> shown;
  for (Object* child : object().Children()) {
    const Place& place = child->GetPlace();
    Vec2 fills{place.anchorMin.x == place.anchorMax.x ? 0.f : 1.f, place.anchorMin.y == place.anchorMax.y ? 0.f : 1.f};
    auto* hint = child->Get<LayoutHint>();
    if (!child->IsActive() || (hint && hint->ignored) || fills == Vec2{1, 1}) continue;
    Vec2 size = child->Size();
    if (hint && hint->preferred.x >= 0) size.x = hint->preferred.x;
    if (hint && hint->preferred.y >= 0) size.y = hint->preferred.y;
    // A filling axis counts as 0 here, so that the fixed children alone decide what is left.
    shown.push_back({child, size * (Vec2{1, 1} - fills), fills});
  }
  return shown;
}

void LayoutGroup::Put(const Child& child, Vec2 middle) const {
  Place place = child.object->GetPlace();
  // Between anchors 0 and 1 in a parent 400 wide, a child of 300 gets -100. The size comes first,
  // because PositionForMiddle reads it.
  place.size = child.size - object().Size() * (place.anchorMax - place.anchorMin);
  child.object->SetPlace(place);
  child.object->SetPosition(PositionForMiddle(*child.object, middle));
}

Vec2 Line::Arrange(std::vector<Child>& children, const Rect& room) {
  auto along = down_ ? &Vec2::y : &Vec2::x, across = down_ ? &Vec2::x : &Vec2::y;
  Vec2 taken, size = room.Size();
  float fillers = 0;
  for (const Child& child : children) {
    taken.*along += child.size.*along + (&child == &children.front() ? 0 : gap.*along);
    taken.*across = std::max(taken.*across, child.size.*across);
    fillers += child.fills.*along;
  }
  float left = size.*along - taken.*along;
  // Fillers share what is left, but never less than 0. Without fillers it may be negative, and
  // `align` then decides on which side the children stick out.
  if (fillers > 0) left = std::max(0.f, left);
  float before = fillers > 0 ? 0 : left * (down_ ? 1 - align.y : align.x);
  float at = down_ ? room.max.y - before : room.min.x + before, direction = down_ ? -1.f : 1.f;
  for (Child& child : children) {
    // In a room of 500, a child of 100, two fillers and gaps of 10 leave 380: 190 for each filler.
    if (child.fills.*along > 0) child.size.*along = left / fillers;
    if (child.fills.*across > 0 || stretch) child.size.*across = size.*across;
    Vec2 middle = room.min + child.size / 2 + (size - child.size) * align;
    middle.*along = at + direction * child.size.*along / 2;
    Put(child, middle);
    at += direction * (child.size.*along + gap.*along);
  }
  return taken;
}

void Grid::SetCell(Vec2 size) {
  if (cell == size) return;
  cell = size;
  object().MarkLayout();
}

Vec2 Grid::Arrange(std::vector<Child>& children, const Rect& room) {
  int count = static_cast<int>(children.size());
  // The last cell needs no gap, hence one more in the room: (340 + 20) / (100 + 20) gives 3. At
  // least 1, as it divides below.
  int across = columns > 0 ? columns : std::max(1, static_cast<int>((room.Size().x + gap.x) / (cell.x + gap.x)));
  int used = std::min(across, count), lines = (count + across - 1) / across;
  Vec2 step = cell + gap;
  // No children take nothing, rather than minus one gap.
  Vec2 taken = count ? Vec2{static_cast<float>(used), static_cast<float>(lines)} * step - gap : Vec2{};
  Vec2 left = room.Size() - taken;
  Vec2 corner{room.min.x + left.x * align.x, room.max.y - left.y * (1 - align.y)};
  for (int i = 0; i < count; ++i) {
    children[i].size = cell;
    // Of 7 children in lines of 3 the last line holds 1; with align.x 0.5 it moves (3 - 1) * 0.5 =
    // 1 column to the right.
    int inLine = std::min(used, count - i / across * across);
    Vec2 place{static_cast<float>(i % across) + static_cast<float>(used - inLine) * align.x,
               static_cast<float>(i / across)};
    Put(children[i], {corner.x + place.x * step.x + cell.x / 2, corner.y - place.y * step.y - cell.y / 2});
  }
  return taken;
}
