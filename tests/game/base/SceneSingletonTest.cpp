/*
 * Checks that the first instance holds its place until it is destroyed, and that the place is then
 * free again.
 */
#include "engine/core/Loop.h"
#include "engine/test/TestWorld.h"
#include "game/base/SceneSingleton.h"

namespace {

class Warden : public SceneSingleton<Warden> {};
COMPONENT(Warden);

}  // namespace

TEST(SceneSingleton, RefusesASecondOneAndKeepsTheFirst) {
  TestWorld world;
  EXPECT_FALSE(Warden::instance);
  Warden& first = world.Add<Warden>();
  world.ExpectError("there are more than 1 instance of type Warden");
  // The refusal is only reported: Add() still returns the object, and it has to be destroyed like
  // others.
  Warden& second = world.Add<Warden>();
  second.object().Destroy();
  EXPECT_EQ(Warden::instance, &first) << "the end of a refused one takes the place from nobody";
  first.object().Destroy();
  EXPECT_FALSE(Warden::instance);
  EXPECT_EQ(Warden::instance, &world.Add<Warden>());
}
