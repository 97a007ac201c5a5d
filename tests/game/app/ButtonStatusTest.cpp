/*
 * Tests two things that depend on time: when a hold on one of several grouped buttons becomes a
 * long one, and when a new window size is announced. Both let the TestWorld run for parts of a
 * second between a change and its check.
 */
#include "engine/draw/Stage.h"
#include "engine/test/TestWorld.h"
#include "game/app/ButtonStatus.h"
#include "game/app/ResolutionController.h"

TEST(ButtonStatus, OnlyTheFirstOfAGroupIsHeldLong) {
  TestWorld world;
  world.Make(R"(<node size="fill"><ButtonStatusGroup/>
    <button name="first buttons" x="-200" size="100 100"><ButtonStatus/></button>
    <button name="second buttons" x="200" size="100 100"><ButtonStatus/></button></node>)");
  auto& first = *world.Root().FindBelow("first")->Get<ButtonStatus>();
  auto& second = *world.Root().FindBelow("second")->Get<ButtonStatus>();
  world.RunFrames(1);
  // The point is the middle of the first button, which reaches from -250 to -150. It is never
  // released, so that hold goes on through the whole test.
  Input::Feed({-200, 0}, true);
  Input::Step();
  world.RunSeconds(0.7);
  EXPECT_TRUE(first.isHolding() && !first.isLongHolding());
  // Raised by hand, because the pointer is still down on the first button.
  second.object().Get<PointerTarget>()->onDown.Raise({});
  world.RunSeconds(0.8);
  // The first has now been held for 0.7 + 0.8 = 1.5 seconds, the second for 0.8.
  EXPECT_TRUE(first.isLongHolding());
  EXPECT_TRUE(second.isHolding() && !second.isLongHolding());
  first.object().SetActive(false);
  EXPECT_FALSE(first.isHolding()) << "hiding it ends the hold";
}

TEST(ResolutionController, FlipsOnceForEveryNewSize) {
  TestWorld world;
  auto& resolution = world.Add<ResolutionController>();
  int flips = 0;
  resolution.notifyChangedResolutionRx.OnChange(resolution.subs, [&] { ++flips; });
  world.RunSeconds(0.6);
  Vec2 before = Stage::WindowSize();
  Stage::SetWindowSize(800, 600);
  world.RunSeconds(0.6);
  EXPECT_EQ(flips, 1);
  // Going back counts as a new size too, hence the second flip, and it leaves the window as the
  // test found it.
  Stage::SetWindowSize(static_cast<int>(before.x), static_cast<int>(before.y));
  world.RunSeconds(0.6);
  EXPECT_EQ(flips, 2);
}
