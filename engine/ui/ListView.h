#pragma once
#include "engine/ui/Widgets.h"

/// A long list or grid inside a ScrollView, of which only the visible cells exist. A cell gets another record at any
/// time: `fill` must show it completely, and the cell's group `showing` is cleared before.
class ListView : public Component {
  FIELDS(Component, scroll, cell, columns, gap, padding)
  void OnStart() override;
  void OnUpdate() override;

  /// Records set before it has started, or in a hidden tab, are kept and shown at the first showing.
  void SetCount(int count, std::function<void(Object& cell, int index)> fill);
  /// The records changed: how many there are now. A running scroll goes on.
  void Changed(int count);
  /// Shows the visible cells anew.
  void Refresh();
  int Count() const { return count_; }
  bool IsInitialized() const { return HasStarted(); }
  int CellsPerLine() const;
  void SetCellSize(Vec2 size);
  /// When rows differ in height; null: all alike.
  void SetHeights(std::function<float(int index)> height);
  /// The cell that shows this record now, or null.
  Object* CellOf(int index) const;
  /// `pivot` 0 puts it at the upper end of the view, 1 at the lower.
  void ScrollTo(int index, double seconds = 0, float offset = 0, float pivot = 0);

  Ref<ScrollView> scroll;
  Template cell;
  int columns = 1;  // 0: as many as fit
  Vec2 gap{12, 12};
  float padding = 12;

 private:
  struct Shown {
    int index;
    Ref<Object> object;
  };
  std::vector<Shown> shown_;
  std::vector<Ref<Object>> spare_;
  std::function<void(Object&, int)> fill_;
  std::function<float(int)> height_;
  std::vector<float> tops_;
  Vec2 cellSize_;
  int count_ = 0;
  bool stale_ = true;
};
