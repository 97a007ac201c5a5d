#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/Observable.h"
#include "engine/core/World.h"
#include "engine/test/TestWorld.h"

namespace {

std::vector<std::string> steps;

/// Writes down its steps.
class Witness : public Component {
  FIELDS(Component, label)
  void OnCreate() override { Note("create"); }
  void OnShow() override { Note("show"); }
  void OnStart() override { Note("start"); }
  void OnUpdate() override { Note("update"); }
  void OnHide() override { Note("hide"); }
  void OnDestroy() override { Note("destroy"); }
  void Note(const char* step) { steps.push_back(label + " " + step); }
  std::string label;
};
COMPONENT(Witness);

class OpensAnother : public Component {
 public:
  void OnStart() override { Instantiate(ParseTemplate("<node><Witness label='new'/></node>"), object()); }
};
COMPONENT(OpensAnother);

using Steps = std::vector<std::string>;

Steps Taken() { return std::exchange(steps, {}); }

}  // namespace

TEST(World, StepsComeInTheirOrderFromBelowAndEndFromAbove) {
  TestWorld world;
  Taken();
  Object& above = world.Make("<node><Witness label='above'/><node><Witness label='below'/></node></node>");
  EXPECT_EQ(Taken(), (Steps{"below create", "above create", "below show", "above show"}));
  world.RunFrames(1);
  EXPECT_EQ(Taken(), (Steps{"below start", "above start", "below update", "above update"}));
  above.SetActive(false);
  world.RunFrames(1);
  EXPECT_EQ(Taken(), (Steps{"above hide", "below hide"}));
  above.SetActive(true);
  world.RunFrames(1);
  EXPECT_EQ(Taken(), (Steps{"below show", "above show", "below update", "above update"}));
  above.Destroy();
  EXPECT_EQ(Taken(), (Steps{"above hide", "below hide", "above destroy", "below destroy"}));
}

TEST(World, InactiveCopiesAreCreatedAndStartWithTheirFirstShowing) {
  TestWorld world;
  Taken();
  Object& object = world.Make("<node active='false'><Witness label='it'/></node>");
  world.RunFrames(2);
  EXPECT_EQ(Taken(), (Steps{"it create"}));
  object.SetActive(true);
  world.RunFrames(1);
  EXPECT_EQ(Taken(), (Steps{"it show", "it start", "it update"}));
}

TEST(World, WhatAStartStepMakesIsStartedInTheSameFrame) {
  TestWorld world;
  world.Make("<node><OpensAnother/></node>");
  Taken();
  world.RunFrames(1);
  Steps taken = Taken();
  EXPECT_TRUE(std::find(taken.begin(), taken.end(), "new start") != taken.end());
}

TEST(World, RefsReadAsNullOnceTheThingHasEnded) {
  TestWorld world;
  Ref<Witness> witness = &world.Make<Witness>("<node><Witness label='a'/></node>");
  ASSERT_TRUE(witness);
  witness->object().Destroy();
  EXPECT_FALSE(witness);
  EXPECT_EQ(witness->label, "a") << "its memory is there until the frame's end";
  world.RunFrames(1);
  EXPECT_THROW((void)witness->label.size(), std::logic_error);
  world.Make<Witness>("<node><Witness label='b'/></node>");
  EXPECT_FALSE(witness) << "another one may live in its place";
}

TEST(World, APooledCopyCountsItsLives) {
  TestWorld world;
  Object& copy = world.Make("<node><Witness label='a'/></node>");
  Ref<Witness> own = copy.Get<Witness>();
  copy.BeginShowing();
  Ref<Witness> target = copy.Get<Witness>();
  EXPECT_TRUE(target);
  copy.EndShowing();
  EXPECT_FALSE(target);
  copy.BeginShowing();
  EXPECT_FALSE(target) << "that was another life";
  EXPECT_TRUE(own) << "a copy's own parts stay";
}

TEST(World, GroupsOfAComponentEndWithIt) {
  TestWorld world;
  Rx<int> value(0);
  int heard = 0;
  Witness& witness = world.Make<Witness>("<node><Witness/></node>");
  value.OnChange(witness.subs, [&] { ++heard; });
  witness.object().Destroy();
  value = 1;
  value.Subscribe(witness.subs, [&] { ++heard; });
  EXPECT_EQ(heard, 0);
}

TEST(World, KeepsTheWorldPlaceBelowAScaledParent) {
  TestWorld world;
  Object& big = world.Make("<node x='100' y='50' scale='2'/>");
  Object& child = world.Make("<node x='10' y='20'/>");
  child.SetParent(big, true);
  EXPECT_EQ(child.WorldPosition(), (Vec2{10, 20}));
  EXPECT_EQ(child.WorldScale(), (Vec2{1, 1}));
  child.SetWorldPosition({300, 50});
  EXPECT_EQ(child.Position(), (Vec2{100, 0}));
}

TEST(World, StretchedObjectsFollowTheirParentsSize) {
  TestWorld world;
  Object& panel = world.Make(
      "<node size='400 200'><node name='bar' at='bottom' size='fill 50' pivot='0.5 0' margin='10 0 30 0'/></node>");
  Object& bar = *panel.FindBelow("bar");
  EXPECT_EQ(bar.Size(), (Vec2{360, 50}));
  EXPECT_EQ(bar.WorldPosition(), (Vec2{-10, -100}));
  panel.SetSize({800, 200});
  EXPECT_EQ(bar.Size(), (Vec2{760, 50}));
}
