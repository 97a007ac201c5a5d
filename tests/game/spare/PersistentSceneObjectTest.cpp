/*
 * Writes two scenes into a content folder of its own and switches between them: a node with
 * PersistentSceneObject outlives LoadScene, its plain neighbour doesn't, and ReloadGame removes
 * both. Frames are run after each switch before looking.
 */
#include "engine/app/Script.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "engine/test/TestWorld.h"
#include "tests/game/app/ContentFolder.h"

TEST(PersistentSceneObject, StaysWhenTheSceneChangesUntilTheGameBeginsAnew) {
  ContentFolder content;
  content.Write("scenes/first.xml",
                "<scene><node name='kept'><PersistentSceneObject/></node><node name='left'/></scene>");
  content.Write("scenes/second.xml", "<scene/>");
  TestWorld world;
  LoadScene("first");
  world.RunFrames(2);
  LoadScene("second");
  world.RunFrames(2);
  EXPECT_TRUE(FindShown("left").empty());
  EXPECT_EQ(FindShown("kept").size(), 1u);
  ReloadGame("second");
  world.RunFrames(2);
  EXPECT_TRUE(FindShown("kept").empty());
}
