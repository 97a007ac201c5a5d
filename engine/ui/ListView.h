#pragma once
#include <deque>

#include "engine/ui/ScrollView.h"

/// A long list or grid, of which only the visible cells exist. A cell gets another record at any time: `fill` must show
/// it completely, and what the cell kept in its group `showing` has ended before. Scrolls along its ScrollView's axis.
class ListView : public Component {
  FIELDS(Component, cell, columns, gap, padding)
  void OnCreate() override;
  void OnShow() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnLayout() override;

  /// Records set before it has started, or in a hidden tab, are kept and shown at the first showing.
  void SetCount(int count, std::function<void(Object& cell, int index)> fill);
  /// The records changed: how many there are now. A running scroll goes on.
  void Changed(int count);
  /// Shows the visible cells anew.
  void Refresh() { Changed(count_); }
  int Count() const { return count_; }
  bool IsInitialized() const { return HasStarted(); }
  int CellsPerLine() const;
  Vec2 CellSize() const;
  /// When rows differ in height (in a list that runs sideways: in width); null: all alike.
  void SetHeights(std::function<float(int index)> height);
  /// The cell that shows this record now, or null.
  Object* CellOf(int index) const;
  /// `pivot` 0 puts it at the upper end of the view, 1 at the lower.
  void ScrollTo(int index, double seconds = 0, float offset = 0, float pivot = 0);

  Ref<ScrollView> scroll;
  Template cell;    // of size "fill 84" it is as wide as the list, or as its column
  int columns = 1;  // 0: as many as fit
  Vec2 gap{12, 12};
  float padding = 12;

 private:
  static constexpr int nothing = -1;
  struct Cell {
    Ref<Object> object;
    int index = nothing;
    bool isOld = false;  // shows what the record was before
  };

  auto Along() const { return scroll->vertical ? &Vec2::y : &Vec2::x; }
  auto Across() const { return scroll->vertical ? &Vec2::x : &Vec2::y; }
  void Measure();
  void ShowVisible();
  Cell& CellFor(int index);
  void Show(Cell& one, int index);
  void Hide(Cell& one);
  void Put(const Cell& one) const;

  std::deque<Cell> cells_;
  std::function<void(Object&, int)> fill_;
  std::function<float(int)> height_;
  std::vector<float> starts_;  // of each line, and the end of the last
  Vec2 cellSize_;              // 0: what is there
  int count_ = 0, first_ = 0, last_ = 0;
  bool stale_ = true;
};
