/*
 * Checks that a skeleton split by MySkeletonRenderSeparator lets other objects be drawn between
 * its parts. Two green marks with orders 9 and 11 stand around the rider's order 10, and the
 * painted vertices are counted behind, between and in front of them. Then the rider's order is
 * changed and the count taken again.
 */
#include "engine/draw/Painter.h"
#include "engine/test/TestWorld.h"
#include "game/spare/MySkeletonRenderSeparator.h"

namespace {

class Mark : public Component {
 public:
  void OnDraw(Painter& painter) override { painter.Fill({{0, 0}, {1, 1}}, {0, 1, 0, 1}); }
};
COMPONENT(Mark);

/// How many parts lie behind, between and in front of the marks.
std::vector<int> PartsBetweenMarks() {
  Painter painter;
  Stage::Paint(painter);
  // Each mark found opens a new count, so two marks give three counts.
  std::vector<int> counts{0};
  // A step of 4 takes one vertex from each quad.
  for (size_t i = 0; i < painter.Vertices().size(); i += 4)
    if (painter.Vertices()[i].color == 0xff00ff00)
      counts.push_back(0);
    else
      ++counts.back();
  return counts;
}

}  // namespace

TEST(MySkeletonRenderSeparator, OthersStandBetweenThePartsOfASkeleton) {
  TestWorld world;
  world.Make(R"(<node>
    <node><Mark/><Sorting order="9"/></node>
    <node><Mark/><Sorting order="11"/></node>
    <node name="rider"><SkeletonView skeleton="swordsman"/><Sorting order="10"/>
      <MySkeletonRenderSeparator basedMainSortingGroup="true">
        <rangeGroupIndexBehinds first="1" last="7"/><rangeGroupIndexBehinds first="0" last="4"/>
        <rangeGroupIndexFronts first="8" last="10"/>
      </MySkeletonRenderSeparator></node></node>)");
  world.RunFrames(1);
  std::vector<int> counts = PartsBetweenMarks();
  ASSERT_EQ(counts.size(), 3u);
  for (int parts : counts) EXPECT_GT(parts, 0);

  Object& rider = *world.Root().FindBelow("rider");
  MySkeletonRenderSeparatorExtensions::UpdateSkeletonRenderOrder(rider, Layer::hud, 20);
  // Order 20 on the hud layer puts the whole rider after the mark of order 9.
  EXPECT_EQ(PartsBetweenMarks()[0], 0) << "those behind lie over both marks now";
  world.ExpectError("is missing component MySkeletonRenderSeparator");
  MySkeletonRenderSeparatorExtensions::UpdateSkeletonRenderOrder(world.Root(), Layer::hud, 0);
}
