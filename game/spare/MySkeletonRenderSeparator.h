#pragma once
#include "engine/core/Fields.h"
#include "engine/draw/Stage.h"

/// Parts of a skeleton, counted from the back; none when either end is 0.
struct PartRange {
  RECORD_FIELDS(first, last)
  int first = 0, last = 0;
};

/// Beside a skeleton: some of its parts lie behind or in front of it, so that others can stand between them.
class MySkeletonRenderSeparator : public Component {
  FIELDS(Component, rangeGroupIndexBehinds, rangeGroupIndexFronts, offsetOrderBehind, offsetOrderFront,
         basedMainSortingGroup)
  /// Throws when the skeleton has no such parts.
  void OnStart() override;
  /// `orderLayer` is that of the skeleton itself.
  void SortingLayer(Layer layer, int orderLayer);

  std::vector<PartRange> rangeGroupIndexBehinds, rangeGroupIndexFronts;
  int offsetOrderBehind = -2, offsetOrderFront = 2;
  bool basedMainSortingGroup = false;  // begins with the layer and order of its object
};

namespace MySkeletonRenderSeparatorExtensions {

/// An object without a separator is logged.
void UpdateSkeletonRenderOrder(Object& skeleton, Layer layer, int orderLayer);
void UpdateSkeletonRenderOrder(Object& skeleton, const Sorting& group);

}  // namespace MySkeletonRenderSeparatorExtensions
