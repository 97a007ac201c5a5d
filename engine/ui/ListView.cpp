/*
 * Shows a long list with a few cells, which get other records as the list scrolls. Measure lays
 * out where each line starts and sizes the scrolled content; ShowVisible looks up the records in
 * view, and CellFor and Show give them cells. Changes of count, heights or layout set `stale_`,
 * and the next ShowVisible measures again and moves the cells. Without a `fill_` nothing is shown
 * and the mark stays.
 */
#include "engine/ui/ListView.h"

#include <algorithm>

#include "engine/core/Template.h"

COMPONENT(ListView);
ELEMENT(list, ScrollView, ListView);

void ListView::OnCreate() {
  scroll = object().Get<ScrollView>();
  if (const std::string* size = cell->Attribute("size")) {
    std::vector<std::string> words = Words(*size);
    // One word counts for both axes. "fill" leaves 0, which CellSize replaces across the list.
    if (words.front() != "fill") ReadField(words.front(), cellSize_.x);
    if (words.back() != "fill") ReadField(words.back(), cellSize_.y);
  }
  scroll->onChange.Subscribe(subs, [this] { ShowVisible(); });
}

void ListView::OnStart() { ShowVisible(); }

void ListView::OnShow() {
  if (HasStarted()) ShowVisible();
}

void ListView::OnUpdate() {
  if (stale_) ShowVisible();
}

void ListView::OnLayout() { stale_ = true; }  // new cells must not be made in the midst of a layout

void ListView::SetCount(int count, std::function<void(Object&, int)> fill) {
  fill_ = nullptr;  // the way to the top shows nothing: the new records may be fewer
  scroll->ScrollTo(Vec2{});
  fill_ = std::move(fill);
  Changed(count);
}

void ListView::Changed(int count) {
  count_ = std::max(0, count);
  for (Cell& each : cells_) {
    // Makes Show fill the cell again even if it keeps its index.
    each.isOld = true;
    // Must happen before the next Measure: Put would look for the line of a lost record beyond the
    // end of `starts_`.
    if (each.index >= count_) Hide(each);
  }
  stale_ = true;
  if (HasStarted() && object().IsShown()) ShowVisible();
}

void ListView::SetHeights(std::function<float(int)> height) {
  height_ = std::move(height);
  stale_ = true;
}

int ListView::CellsPerLine() const {
  if (columns > 0) return columns;
  auto across = Across();
  float room = object().Size().*across - 2 * padding, step = cellSize_.*across + gap.*across;
  // Room 476, cells of 100 and gaps of 12: (476 + 12) / 112 gives 4.
  return std::max(1, static_cast<int>((room + gap.*across) / step));
}

Vec2 ListView::CellSize() const {
  auto across = Across();
  auto perLine = static_cast<float>(CellsPerLine());
  Vec2 size = cellSize_;
  // Two columns in a room of 476 with a gap of 12: 488 / 2 - 12 = 232 each.
  if (size.*across == 0) size.*across = (object().Size().*across - 2 * padding + gap.*across) / perLine - gap.*across;
  return size;
}

void ListView::Measure() {
  stale_ = false;
  auto along = Along();
  int perLine = CellsPerLine();
  // One entry more than there are lines, so line + 1 can be read for each. Padding 12, three lines
  // of 84 and gaps of 12 give 12, 108, 204, 300. `height_` is asked only for the first record of a
  // line.
  starts_ = {padding};
  for (int i = 0; i < count_; i += perLine)
    starts_.push_back(starts_.back() + (height_ ? height_(i) : cellSize_.*along) + gap.*along);
  Vec2 size = object().Size();
  size.*along = starts_.back() + padding - (count_ ? gap.*along : 0);
  scroll->content->SetSize(size);
}

void ListView::ShowVisible() {
  if (!fill_) return;
  bool isMeasured = std::exchange(stale_, false);
  if (isMeasured) Measure();
  auto along = Along();
  float from = scroll->Offset().*along, to = from + object().Size().*along;
  auto lineAt = [&](float place) {
    return static_cast<int>(std::upper_bound(starts_.begin(), starts_.end(), place) - starts_.begin());
  };
  int perLine = CellsPerLine();
  int first = std::max(0, lineAt(from) - 1) * perLine, last = std::min(count_, lineAt(to) * perLine);
  if (!isMeasured && first == first_ && last == last_) return;
  // Set before the loop, since CellFor takes cells outside this range as free.
  first_ = first;
  last_ = last;
  for (int i = first; i < last; ++i) {
    Cell& one = CellFor(i);
    if (one.index != i || one.isOld) Show(one, i);
  }
  if (!isMeasured) return;
  for (const Cell& one : cells_)
    if (one.index != nothing) Put(one);
}

// A cell that has left the view keeps its record until another needs it, so scrolling back a
// little fills nothing. The deque keeps references to its cells valid as it grows.
ListView::Cell& ListView::CellFor(int index) {
  Cell* free = nullptr;
  for (Cell& one : cells_) {
    if (one.index == index) return one;
    if (one.index < first_ || one.index >= last_) free = &one;
  }
  return free ? *free : cells_.emplace_back();
}

void ListView::Show(Cell& one, int index) {
  if (one.object)
    one.object->EndShowing();
  else
    one.object = &Instantiate(cell, *scroll->content);
  // Put works from the index, so it is set first; `fill_` then finds the cell in its place and
  // active.
  one.index = index;
  one.isOld = false;
  one.object->BeginShowing();
  Put(one);
  one.object->SetActive(true);
  Guarded(this, "a list's cell", [&] { fill_(*one.object, index); });
}

void ListView::Hide(Cell& one) {
  one.index = nothing;
  if (!one.object) return;
  one.object->SetActive(false);
  one.object->EndShowing();
}

void ListView::Put(const Cell& one) const {
  auto along = Along(), across = Across();
  int perLine = CellsPerLine(), line = one.index / perLine;
  Vec2 size = CellSize(), corner;
  // A whole line is centred, so a last line with fewer cells still begins at the left.
  float step = size.*across + gap.*across, whole = static_cast<float>(perLine) * step - gap.*across;
  size.*along = starts_[line + 1] - starts_[line] - gap.*along;
  corner.*along = starts_[line] - scroll->content->Size().*along / 2;
  corner.*across = static_cast<float>(one.index % perLine) * step - whole / 2;

  ::Place place = one.object->GetPlace();
  place.anchorMin = place.anchorMax = {0.5f, 0.5f};
  place.size = size;
  // `corner` counts downwards, positions upwards, hence the -1. In content 300 high, a line of 84
  // that starts at 12 has its middle at 12 - 150 + 42 = -96, so at 96.
  place.position = (corner + size / 2) * Vec2{1, -1} + size * (place.pivot - Vec2{0.5f, 0.5f});
  one.object->SetPlace(place);
}

Object* ListView::CellOf(int index) const {
  // The range is checked too: a cell out of view may still hold this index.
  for (const Cell& one : cells_)
    if (one.index == index && index >= first_ && index < last_) return one.object.Get();
  return nullptr;
}

void ListView::ScrollTo(int index, double seconds, float offset, float pivot) {
  if (stale_) Measure();
  if (index < 0 || index >= count_) return;
  auto along = Along();
  int line = index / CellsPerLine();
  float size = starts_[line + 1] - starts_[line] - gap.*along, left = object().Size().*along - size;
  Vec2 goal;
  // For a view of 300 and a line of 84 that starts at 492, pivot 0 scrolls to 480 and pivot 1 to
  // 288; both leave the padding of 12 at their end.
  goal.*along = starts_[line] - padding - pivot * (left - 2 * padding) - offset;
  scroll->ScrollTo(goal, seconds);
}
