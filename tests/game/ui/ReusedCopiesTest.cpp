/*
 * Checks that template copies are used again under a new parent, found by number or by key, and
 * that a dragged map keeps within limits around its starting place. A keyed copy comes back after
 * HideAll; while it is still shown, the same key gets another one.
 */
#include "engine/test/TestWorld.h"
#include "game/ui/menu/ReusedCopies.h"
#include "game/ui/widgets/MyDragHandler.h"

TEST(ReusedCopies, ComeAgainInTheNextChapter) {
  TestWorld world;
  const Template pattern = ParseTemplate("<node/>");
  Object &forest = world.Make("<node/>"), &desert = world.Make("<node x='50'/>");
  CopiesByNumber stages;
  Object& third = stages.Take(pattern, forest, 2);
  stages.HideAll();
  EXPECT_FALSE(third.IsActive());
  EXPECT_EQ(&stages.Take(pattern, desert, 2), &third);
  EXPECT_EQ(third.Parent(), &desert);

  CopiesByKey bosses;
  Object &one = bosses.Take(pattern, forest, "ogre"), &other = bosses.Take(pattern, forest, "ogre");
  EXPECT_NE(&one, &other) << "both are seen";
  bosses.HideAll();
  EXPECT_NE(&bosses.Take(pattern, desert, "bat"), &one);
  EXPECT_EQ(&bosses.Take(pattern, desert, "ogre"), &one);
  EXPECT_EQ(one.WorldPosition(), desert.WorldPosition()) << "it stands where its new stage is";
}

TEST(MyDragHandler, KeepsAMapWithinItsScreen) {
  TestWorld world;
  auto& handler = world.Make<MyDragHandler>("<node size='800'><MyDragHandler/><node name='tfHandler' x='10'/></node>");
  auto dragged = [&] {
    world.Play("drag 0 0 300 -200 0.2");
    return handler.tfHandler->Position();
  };
  Vec2 free = dragged();  // less the way by which a press becomes a drag
  EXPECT_NEAR(free.x, 310, 30);
  EXPECT_NEAR(free.y, -200, 20);
  handler.InitLimitScreen({100, -20});
  handler.UpdateLimitPos();
  // Starting at x 10, a limit of 100 allows x from -90 to 110; the negative y limit holds y at 0.
  EXPECT_EQ(handler.tfHandler->Position(), (Vec2{110, 0}));
  // With x reversed the same drag leads from 110 to about -190, so the map stops at its other
  // edge, -90.
  handler.directionApplied = {-1, 1};
  EXPECT_EQ(dragged(), (Vec2{-90, 0}));
}
