/*
 * Tries the reading of table sheets twice: first on small sheets written for the purpose, then
 * through the tool's screen on a copy of the game's tables. The second test changes the copy while
 * the tool is open and presses its load button, so what is shown afterwards must come from the
 * files as they are now.
 */
#include "engine/app/Script.h"
#include "engine/core/Loop.h"
#include "engine/test/TestWorld.h"
#include "engine/text/Label.h"
#include "game/devtools/scenes/ValidateDataConfig.h"
#include "tests/game/app/ContentFolder.h"
#include "tests/game/battle/TestBattle.h"

TEST(ValidateDataConfig, LoadsTheSheetsThatTheListNames) {
  TestWorld world;
  ContentFolder folder;
  auto write = [](const char* name, const char* text) { Files::Write(Files::Data() / "../GameConfig" / name, text); };
  // The quoted heading contains a line break, and ITEM_summary stands twice. Two different names
  // remain, the size expected below. No StageConfig sheet is written, so its error is announced
  // before Initialize runs.
  write("TypeDefineConfig.csv", "\"TAB\nLE\",COLUMN\nITEM_summary,a\nITEM_summary,b\nSTAGE_stage,a\n");
  write("ItemConfig.csv", "index,name\n1,gem\n2,gold\n");
  std::filesystem::create_directories(Files::Data());
  auto& sheets = world.Add<ValidateDataConfig>();
  world.ExpectError("table: STAGE_stage filename: StageConfig not existed");
  sheets.Initialize();
  ASSERT_EQ(sheets.dicDataCsv.size(), 2);
  const auto& items = *sheets.dicDataCsv.Find("ITEM_summary");
  // Rows are counted without the heading, so row 1 is the second one, "2,gold". An unknown column
  // gives -1, which must not be used as an index.
  EXPECT_EQ(items.csvDatas.at(1).at(static_cast<size_t>(items.GetIndexHeader("name"))), "gold");
  EXPECT_EQ(items.GetIndexHeader("colour"), -1);
  EXPECT_THROW(ValidateDataConfig::ConvertTableNameToDevNameConfig("WEATHER"), std::exception);
}

TEST(TablesTool, ShowsWhatTheSheetsSayNow) {
  TestBattle game;
  LoadScene("tool-tables");
  game.world.Play("until ItemTableLine\nwait 0.1");
  ContentFolder content({"assets", "audio", "tables", "templates"});
  game.world.Play(
      "tap sheets/ItemTableLine[10]\ntap fieldFind\ntype stage_0101_03\nkey Return\nwait 0.1\n"
      "expect rows/txtText chapter_0101");
  auto isShown = [](const std::string& text) {
    return std::ranges::any_of(FindShown("cells/txtText"),
                               [&](Object* one) { return one->Get<Label>()->Text() == text; });
  };
  EXPECT_TRUE(isShown("stage_0101_03")) << "far down in the row";

  std::string chapters = Files::ReadContent("tables/StageChapterConfig.csv");
  // 13 is the length of "stage_0101_03"; only its first mention is replaced.
  chapters.replace(chapters.find("stage_0101_03"), 13, "stage_0101_03_snow");
  content.Write("tables/StageChapterConfig.csv", chapters);
  game.world.Play("tap btnLoad\nwait 0.1");
  EXPECT_TRUE(isShown("stage_0101_03_snow"));

  content.Write("tables/TypeDefineConfig.csv", "TABLE\nSTAGE_stage\nWEATHER\n");
  game.world.Play("tap btnLoad\nwait 0.1\nexpect ItemBanner no table comes from the sheet \"WEATHER\"");
  // Without the list the tool must still load and search, and show no sheets.
  std::filesystem::remove(Files::Content() / "tables/TypeDefineConfig.csv");
  game.world.Play("tap btnLoad\nwait 0.1\ntap fieldFind\ntype a\nkey Return\nwait 0.1");
  EXPECT_TRUE(FindShown("ItemTableLine").empty());
}
