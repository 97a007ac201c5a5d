/*
 * Shows a long list of records with few items, by using those that leave the view again for those
 * that enter it. SetData fills the first line, and from then on FollowScroll adds and removes
 * whole lines at both ends until the view is covered. activePool_ holds the shown items in record
 * order and activeItemsIdx_ the inclusive range of their records; both have to change together, by
 * the counts that SpawnALine and DespawnALine return.
 */
#include "game/spare/BaseRecycleView.h"

#include <algorithm>
#include <cmath>

COMPONENT(RecycleListView);
COMPONENT(RecycleGridView);

void BaseRecycleView::OnCreate() {
  scrollRect_ = object().Get<ScrollView>();
  scrollRect_->onChange.Subscribe(subs, [this] { FollowScroll(); });
}

void BaseRecycleView::SetData(std::vector<std::any> lData) {
  while (activePool_.Count() > 0) DespawnItemToPool(*activePool_.Dequeue_end());
  // The old items are gone by now, so a change reported from here finds activePool_ empty and
  // FollowScroll does nothing.
  scrollRect_->ScrollTo(Vec2{});
  lData_ = std::move(lData);
  // An empty range: adding a first line of 3 makes it 0 to 2.
  activeItemsIdx_ = {0, -1};
  if (lData_.empty()) return scrollRect_->content->SetSize(object().Size());
  Object& measured = SpawnItemFromPool();
  itemSize_ = measured.Size();
  DespawnItemToPool(measured);
  Vec2 size = object().Size();
  size.*Along() = CalculateContentLength();
  scrollRect_->content->SetSize(size);
  activeItemsIdx_.second += SpawnALine(0, 0, false);
  FollowScroll();
}

float BaseRecycleView::CalculateContentLength() const {
  // Rounds up: 7 records at 3 to a line make 3 lines. With a length of 100 and a space of 10 that
  // is 3 * 110 - 10 = 320, as no space follows the last.
  const int lines = (Count() + ItemsPerLine() - 1) / ItemsPerLine();
  return static_cast<float>(lines) * (ItemLength() + ItemSpace()) - ItemSpace();
}

/// Of the first item in a line, from the middle.
float BaseRecycleView::InitialPosSide() const {
  // Three items of 100 with 10 between them: others is 220, so a vertical list has them at -110, 0
  // and 110.
  const float others = static_cast<float>(ItemsPerLine() - 1) * (ItemSide() + ItemSpaceSide());
  return scrollRect_->vertical ? -others / 2 : others / 2;
}

// Items

Object& BaseRecycleView::SpawnItemFromPool() {
  if (inactivePool_.Count() == 0) return Instantiate(templateItem, *scrollRect_->content);
  Object& item = *inactivePool_.Dequeue_begin();
  item.SetActive(true);
  return item;
}

void BaseRecycleView::DespawnItemToPool(Object& item) {
  item.SetActive(false);
  inactivePool_.Enqueue_end(&item);
}

void BaseRecycleView::ConfigureListItem(Object& item, float posLength, const std::any& data, float posSide) const {
  Place place = item.GetPlace();
  place.anchorMin = place.anchorMax = place.pivot = scrollRect_->vertical ? Vec2{0.5f, 1} : Vec2{0, 0.5f};
  // Lines further down have a negative y; GetItemPos_local takes the sign away again.
  place.position = scrollRect_->vertical ? Vec2{posSide, -posLength} : Vec2{posLength, posSide};
  item.SetPlace(place);
  item.Get<RecycleScrollViewItem>()->SetData(data);
}

float BaseRecycleView::GetItemPos_local(const Object& item) const { return std::abs(item.Position().*Along()); }
float BaseRecycleView::GetItemPos_global(const Object& item) const {
  return GetItemPos_local(item) - scrollRect_->Offset().*Along();
}

int BaseRecycleView::SpawnALine(float pos, int idx, bool isBegin) {
  const int count = std::min(ItemsPerLine(), Count() - idx);
  const float step = (ItemSide() + ItemSpaceSide()) * (scrollRect_->vertical ? 1.f : -1.f);  // from the left, or above
  for (int i = 0; i < count; ++i) {
    // Items put in front go in backwards, 5, 4, 3, so that the queue reads 3, 4, 5.
    const int place = isBegin ? count - 1 - i : i;
    Object& item = SpawnItemFromPool();
    ConfigureListItem(item, pos, lData_[static_cast<size_t>(idx + place)],
                      InitialPosSide() + static_cast<float>(place) * step);
    isBegin ? activePool_.Enqueue_begin(&item) : activePool_.Enqueue_end(&item);
  }
  return count;
}

int BaseRecycleView::DespawnALine(int idx, bool isBegin) {
  const int count = std::min(ItemsPerLine(), Count() - idx);
  for (int i = 0; i < count; ++i)
    DespawnItemToPool(*(isBegin ? activePool_.Dequeue_begin() : activePool_.Dequeue_end()));
  return count;
}

// Scrolling

/// Goes on until the view is filled, however far it has jumped.
void BaseRecycleView::FollowScroll() {
  // Without items the checks would peek into an empty queue, which throws.
  bool isMoving = activePool_.Count() > 0;
  while (isMoving) {
    isMoving = CheckToRemoveBegin();
    isMoving |= CheckToRemoveEnd();
    isMoving |= CheckToAddBegin();
    isMoving |= CheckToAddEnd();
  }
}

/// The last line stays: the next ones go by its place.
bool BaseRecycleView::HasSeveralLines() const {
  return activeItemsIdx_.first / ItemsPerLine() < activeItemsIdx_.second / ItemsPerLine();
}

bool BaseRecycleView::CheckToRemoveBegin() {
  if (!HasSeveralLines() || GetItemPos_global(*activePool_.Peek_begin()) + ItemLength() >= 0) return false;
  activeItemsIdx_.first += DespawnALine(activeItemsIdx_.first, true);
  return true;
}

bool BaseRecycleView::CheckToRemoveEnd() {
  if (!HasSeveralLines() || GetItemPos_global(*activePool_.Peek_end()) <= ViewportLength()) return false;
  // Rounds down to the start of the last line, which may be short: at 3 to a line, a last record 6
  // gives 6, one item goes and 5 remains.
  const int lineBegin = activeItemsIdx_.second / ItemsPerLine() * ItemsPerLine();
  activeItemsIdx_.second -= DespawnALine(lineBegin, false);
  return true;
}

bool BaseRecycleView::CheckToAddBegin() {
  const Object& first = *activePool_.Peek_begin();
  // The line before ends one space ahead of this one: at a space of 10, a first line at 11 leaves
  // 1 of it in view.
  if (activeItemsIdx_.first == 0 || GetItemPos_global(first) <= ItemSpace()) return false;
  const float pos = GetItemPos_local(first) - ItemSpace() - ItemLength();
  activeItemsIdx_.first -= SpawnALine(pos, activeItemsIdx_.first - ItemsPerLine(), true);
  return true;
}

bool BaseRecycleView::CheckToAddEnd() {
  const Object& last = *activePool_.Peek_end();
  const float step = ItemLength() + ItemSpace();
  // Adds while the next line would start inside the view. CheckToRemoveEnd takes away just what
  // starts beyond it, so the two can't undo each other forever.
  if (activeItemsIdx_.second + 1 == Count() || GetItemPos_global(last) + step >= ViewportLength()) return false;
  activeItemsIdx_.second += SpawnALine(GetItemPos_local(last) + step, activeItemsIdx_.second + 1, false);
  return true;
}
