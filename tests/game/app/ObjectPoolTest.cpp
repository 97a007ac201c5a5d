/*
 * Tests the pool that hands out copies of a template: which copy a spawn takes, when a new one is
 * made, and when the pool ends a use by itself. Make() sets up one kind named spark, with the
 * number of copies made ahead and the seconds that a use lasts.
 */
#include "engine/core/Clock.h"
#include "engine/test/TestWorld.h"
#include "game/app/ObjectPool.h"

namespace {

class Spark : public Component {};
COMPONENT(Spark);

class ObjectPoolTest : public testing::Test {
 protected:
  ObjectPool& Make(int made, float seconds) {
    ObjectPool& pool = world.Add<ObjectPool>();
    pool.templateCfgs = {{"spark", ParseTemplate("<node><Spark/></node>"), made, seconds}};
    return pool;
  }
  TestWorld world;
};

}  // namespace

TEST_F(ObjectPoolTest, UsesTheFirstFreeCopyAndMakesMoreWhenThereIsNone) {
  ObjectPool& pool = Make(2, 0);
  Ref<Spark> early = pool.Spawn<Spark>("spark");  // before the pool has started
  world.RunFrames(1);
  // The early copy counts as one of the two made ahead, so the start adds only one. Of the next
  // two spawns, the first takes that free copy and the second makes a third.
  ASSERT_EQ(pool.Copies("spark").size(), 2u);
  Ref<Spark> second = pool.Spawn<Spark>("spark"), third = pool.Spawn<Spark>("spark");
  EXPECT_EQ(pool.Copies("spark").size(), 3u);

  second->object().SetParent(world.Root());  // callers move what they use
  pool.Despawn(second->object());
  EXPECT_FALSE(second) << "who still holds it must not touch its next use";
  // The copy given back is used again from its old place in the list, although it had been moved
  // to another parent.
  EXPECT_EQ(&pool.Spawn("spark"), pool.Copies("spark")[1]);
  EXPECT_TRUE(early && third);
  EXPECT_ANY_THROW(pool.Spawn("smoke"));
}

TEST_F(ObjectPoolTest, ATimerEndsOnlyItsOwnUse) {
  ObjectPool& pool = Make(0, 2);
  Object& copy = pool.Spawn("spark");
  world.RunSeconds(1.5);
  pool.Despawn(copy);
  pool.Spawn("spark");
  // The first use would have ended at 2 seconds and it is now 2.5; the second use has run for only
  // 1 of its 2.
  world.RunSeconds(1);
  EXPECT_TRUE(copy.IsActive()) << "the timer of the use before must not end this one";
  copy.SetActive(false);  // hidden without the pool
  // The hidden copy counts as free and starts a new 2 seconds. It is still active after 1.5 and
  // gone after 2.1.
  pool.Spawn("spark");
  world.RunSeconds(1.5);
  EXPECT_TRUE(copy.IsActive());
  world.RunSeconds(0.6);
  EXPECT_FALSE(copy.IsActive());
}
