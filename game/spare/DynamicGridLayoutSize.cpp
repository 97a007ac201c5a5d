/*
 * Works out the cell size of a grid once, at its start, from its object's area.
 */
#include "engine/ui/Layout.h"

/// Gives a grid cells that fill the area of its object.
class DynamicGridLayoutSize : public Component {
  FIELDS(Component, ColumnCount, RowCount, rectTransform, group)
  void OnStart() override {
    std::vector<float> padding = group->padding;
    // A single value counts for all four sides; the list must not be empty.
    padding.resize(4, padding.front());
    Vec2 count{static_cast<float>(ColumnCount), static_cast<float>(RowCount)};
    Vec2 free = rectTransform->Size() - Vec2{padding[0] + padding[2], padding[1] + padding[3]};
    // Gaps lie between cells only: 435 wide with padding 10, gap 5 and 4 columns leaves 415 - 15 =
    // 400, so 100 each.
    Vec2 cells = free - group->gap * (count - Vec2{1, 1});
    group->SetCell({cells.x / count.x, cells.y / count.y});
  }
  int ColumnCount = 1, RowCount = 1;
  Ref<Object> rectTransform;
  Ref<Grid> group;
};
COMPONENT(DynamicGridLayoutSize);
