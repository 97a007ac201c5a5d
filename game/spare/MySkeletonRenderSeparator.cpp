/*
 * Gives ranges of a skeleton's parts a drawing order of their own. OnStart checks the ranges
 * against the skeleton, and SortingLayer turns them into the entries of the view's apart list.
 * These hold fixed orders, so SortingLayer has to be called again when the skeleton's layer or
 * order changes; UpdateSkeletonRenderOrder does that for a given object.
 */
#include "game/spare/MySkeletonRenderSeparator.h"

#include "engine/base/Log.h"
#include "engine/skeleton/SkeletonView.h"

COMPONENT(MySkeletonRenderSeparator);

static SkeletonView& ViewOf(const Object& object) {
  if (auto* view = object.Get<SkeletonView>()) return *view;
  throw Error("{} has no skeleton to separate", object.Path());
}

void MySkeletonRenderSeparator::OnStart() {
  int count = ViewOf(object()).skeleton.PartCount();
  // A range left at 0 to 0 passes if there is a part at all; SortingLayer skips it.
  for (const auto* ranges : {&rangeGroupIndexBehinds, &rangeGroupIndexFronts})
    for (const PartRange& range : *ranges)
      if (range.first < 0 || range.last >= count)
        throw Error("{} has {} parts, not {} to {}", object().Path(), count, range.first, range.last);
  const Sorting* group = object().Get<Sorting>();
  if (basedMainSortingGroup && group) SortingLayer(group->layer, group->order);
}

void MySkeletonRenderSeparator::SortingLayer(Layer layer, int orderLayer) {
  auto& apart = ViewOf(object()).apart;
  // Built anew each time, so that repeated calls don't pile up entries.
  apart.clear();
  auto add = [&](const std::vector<PartRange>& ranges, int offset) {
    for (const PartRange& range : ranges)
      if (range.first != 0 && range.last != 0)
        apart.push_back({range.first, range.last, static_cast<int>(layer), orderLayer + offset});
  };
  // With an order of 10 and the default offsets, these come to 8 and those in front to 12.
  add(rangeGroupIndexBehinds, offsetOrderBehind);
  add(rangeGroupIndexFronts, offsetOrderFront);
}

void MySkeletonRenderSeparatorExtensions::UpdateSkeletonRenderOrder(Object& skeleton, Layer layer, int orderLayer) {
  if (auto* separator = skeleton.Get<MySkeletonRenderSeparator>())
    separator->SortingLayer(layer, orderLayer);
  else
    LogError("Object {} is missing component MySkeletonRenderSeparator", skeleton.Path());
}

void MySkeletonRenderSeparatorExtensions::UpdateSkeletonRenderOrder(Object& skeleton, const Sorting& group) {
  UpdateSkeletonRenderOrder(skeleton, group.layer, group.order);
}
