#pragma once
#include <any>
#include <utility>
#include <vector>

#include "engine/core/Template.h"
#include "engine/ui/ScrollView.h"
#include "game/spare/Deque.h"

/// On the item of a recycle view.
class RecycleScrollViewItem : public Component {
 public:
  /// Shows the record completely: the item had another one before.
  virtual void SetData(const std::any& data) = 0;
};

/// Beside a ScrollView: records of any kind along its axis, of which only those in view have an item. Those that scroll
/// out wait for those that scroll in. Lighter than a ListView, whose lines may differ in height.
class BaseRecycleView : public Component {
  FIELDS(Component, templateItem)
  void OnCreate() override;
  /// From their beginning, in place of those before.
  void SetData(std::vector<std::any> lData);

  Template templateItem;  // all items are as large as it

 protected:
  virtual float ItemSpace() const = 0;  // from one line to the next
  virtual float ItemSpaceSide() const { return 0; }
  virtual int ItemsPerLine() const { return 1; }
  auto Along() const { return scrollRect_->vertical ? &Vec2::y : &Vec2::x; }
  auto Across() const { return scrollRect_->vertical ? &Vec2::x : &Vec2::y; }

 private:
  float ItemLength() const { return itemSize_.*Along(); }
  float ItemSide() const { return itemSize_.*Across(); }
  float ViewportLength() const { return object().Size().*Along(); }
  int Count() const { return static_cast<int>(lData_.size()); }
  float CalculateContentLength() const;
  float InitialPosSide() const;

  Object& SpawnItemFromPool();
  void DespawnItemToPool(Object& item);
  void ConfigureListItem(Object& item, float posLength, const std::any& data, float posSide) const;
  /// Counted from the beginning of the content, and of the view.
  float GetItemPos_local(const Object& item) const;
  float GetItemPos_global(const Object& item) const;
  /// The line that begins with that record, in front of the others or behind them. Both tell how many items it has.
  int SpawnALine(float pos, int idx, bool isBegin);
  int DespawnALine(int idx, bool isBegin);

  void FollowScroll();
  bool HasSeveralLines() const;
  // Each moves one line at most, and tells whether it did.
  bool CheckToRemoveBegin();
  bool CheckToRemoveEnd();
  bool CheckToAddBegin();
  bool CheckToAddEnd();

  Ref<ScrollView> scrollRect_;
  std::vector<std::any> lData_;
  Deque<Ref<Object>> inactivePool_, activePool_;
  std::pair<int, int> activeItemsIdx_;  // the records of the first and the last item in view
  Vec2 itemSize_;
};

/// One below the other, or beside it.
class RecycleListView : public BaseRecycleView {
  FIELDS(BaseRecycleView, itemSpace)
  float itemSpace = 0;

 private:
  float ItemSpace() const override { return itemSpace; }
};

/// Several to a line.
class RecycleGridView : public BaseRecycleView {
  FIELDS(BaseRecycleView, itemSpace, nItemsPerLine)
  Vec2 itemSpace;
  int nItemsPerLine = 1;

 private:
  float ItemSpace() const override { return itemSpace.*Along(); }
  float ItemSpaceSide() const override { return itemSpace.*Across(); }
  int ItemsPerLine() const override { return nItemsPerLine; }
};
