/*
 * Writes a list of sheets and one of the sheets it names, then checks what ValidateDataConfig
 * loads and which error the absent one raises.
 */
#include "engine/test/TestWorld.h"
#include "game/spare/ValidateDataConfig.h"
#include "tests/game/app/ContentFolder.h"

TEST(ValidateDataConfig, LoadsTheSheetsThatTheListNames) {
  TestWorld world;
  ContentFolder folder;
  auto write = [](const char* name, const char* text) { Files::Write(Files::Data() / "../GameConfig" / name, text); };
  // The first heading holds a line break inside quotes, and ITEM_summary comes twice, once for
  // each of its columns.
  write("TypeDefineConfig.csv", "\"TAB\nLE\",COLUMN\nITEM_summary,a\nITEM_summary,b\nSTAGE_stage,a\n");
  write("ItemConfig.csv", "index,name\n1,gem\n2,gold\n");
  std::filesystem::create_directories(Files::Data());
  auto& sheets = world.Add<ValidateDataConfig>();
  world.ExpectError("table: STAGE_stage filename: StageConfig not existed");
  sheets.Initialize();
  ASSERT_EQ(sheets.dicDataCsv.size(), 2);
  const auto& items = *sheets.dicDataCsv.Find("ITEM_summary");
  // Rows count from 0 without the heading, so 1 is gold's.
  EXPECT_EQ(items.csvDatas.at(1).at(static_cast<size_t>(items.GetIndexHeader("name"))), "gold");
  EXPECT_EQ(items.GetIndexHeader("colour"), -1);
  EXPECT_THROW(ValidateDataConfig::ConvertTableNameToDevNameConfig("WEATHER"), std::exception);
}
