/*
 * Runs the heavy drawings tool with different limits and reads the report it leaves in the data
 * folder. The limit is inclusive, a report without entries isn't written, and the file goes once
 * the editor that shows it has ended.
 */
#include "engine/base/Files.h"
#include "engine/core/Loop.h"
#include "game/devtools/scenes/ToolAnalyzeMeshSkeleton.h"
#include "tests/game/battle/TestBattle.h"

TEST(HeavyDrawingsTest, AreWrittenDownForTheArtists) {
  TestBattle game;
  LoadScene("tool-heavy-drawings");
  game.RunUntil([] { return static_cast<bool>(ToolAnalyzeMeshSkeleton::instance); });
  ToolAnalyzeMeshSkeleton& tool = *ToolAnalyzeMeshSkeleton::instance;
  const auto file = Files::Data() / "heavy_skeleton_mesh.txt";
  // A part counts for four corners, so the expected number follows the drawing.
  const int corners = 4 * Skeleton::Load("wolfrider").PartCount();
  auto check = [&](int heavy, const char* editor) {
    tool.heavyPerformanceMesh = heavy;
    tool.editor = {editor};
    game.world.Play("wait 5\ntap btnCheck\nuntil ItemBanner 200");
    return Files::Read(file).value_or("");
  };
  const std::string entry = fmt::format("\n wolfrider\n Vertex Count : {}\n", corners) + std::string(41, '-');
  EXPECT_NE(check(corners, "no such program").find(entry), std::string::npos);
  game.world.Play("expect ItemBanner no such program can't show the report. It lies in " + file.string());
  EXPECT_EQ(check(corners + 1, "no such program").find(entry), std::string::npos);
  EXPECT_EQ(check(300, "no such program"), "") << "there is nothing to read";
  game.world.Play("expect ItemBanner No drawing has 300 corners or more");
  tool.heavyPerformanceMesh = corners;
  tool.editor = {"sh", "-c", "sleep 0.2"};
  game.world.Play("wait 5\ntap btnCheck");
  EXPECT_TRUE(game.RunUntil([&] { return exists(file); }, 200));
  // The editor is a real process that sleeps for 0.2 seconds, so each check waits a real
  // millisecond; simulated time alone could run out before it ends.
  EXPECT_TRUE(game.RunUntil([&] { return usleep(1000), !exists(file); })) << "it goes when the editor is closed";
}
