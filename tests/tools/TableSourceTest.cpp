/*
 * Checks how CSV tables become configs: lines are joined into rows, malformed sources are refused
 * with a telling message, and the binary bundle gives back what the sources held. The last test
 * lets a download fail on one table and then succeed. The tests swap the global log sink and HTTP
 * transport for their own and have to put them back. The bundle test reads the real tables and the
 * built bundle, so both must be in the content folders.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/net/Http.h"
#include "game/data/BaseConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "tests/game/TestTables.h"
#include "tests/game/app/ContentFolder.h"
#include "tools/tables/Download.h"
#include "tools/tables/Source.h"

TEST(TableSource, FillsWhatIsLeftOut) {
  TestTables tables;
  tables.Read("UnitLevelConfig",
              "index_name,attributes.level_max,attributes.levelup_share_use_item_ref[1],contentType\n"
              "squire,9,item_piece,upgrade\n"
              ",20,,\n"
              "archer,5,,\n");
  const UnitLevelConfig& levels = GetConfig<UnitLevelConfig>();
  // Three lines make two rows: the line without an index_name goes on with squire and gives him a
  // second entry in attributes.
  ASSERT_EQ(levels.size(), 2);
  const auto& squire = *levels.GetConfig("squire");
  ASSERT_EQ(squire.attributes.size(), 2);
  EXPECT_EQ(squire.contentType, ContentType::upgrade);
  // The header names only place [1] of this array, so place 0 has to come out as "none".
  EXPECT_EQ(squire.attributes[0].levelup_share_use_item_ref, (std::array<std::string, 2>{"none", "item_piece"}));
  EXPECT_EQ(squire.attributes[1].level_max, 20);
  EXPECT_EQ(squire.attributes[1].stat_ref, "none") << "a place that nobody fills is no reference";
}

TEST(TableSource, SaysWhatItCannotMean) {
  TestTables tables;
  // Each source has one mistake, and the message need only contain the expected piece. In the case
  // with "0,4" the quotes keep the comma within one cell, so it is the number that is refused and
  // not the count of cells.
  struct {
    const char *source, *expected;
  } cases[] = {
      {"index_name,colour\na,red\n", "no column \"colour\""},
      {"level_applied\n1\n", "\"index_name\" is missing"},
      {"index_name,level_applied,level_applied\na,1,2\n", "comes twice"},
      {"index_name,level_applied\na,1,2\n", "more cells"},
      {"index_name,level_applied\na,1\n,2\n", "of a later line"},
      {"index_name,level_applied\na,1\na,1\n", "the same line twice"},
      {"index_name,level_applied\na,1\n\nb,2\n", "empty line"},
      {"index_name,level_applied\na,1\n,\n", "line of empty cells"},
      {"index_name,attributes[0].condition_value\na,\"0,4\"\n", "numbers have a point"},
      {"index_name,attributes[1].condition_type\na,bribe\n", "game/data/enums.txt"},
      {"index_name,level_applied\na,one\n", "column \"level_applied\" of row"},
  };
  for (const auto& c : cases) {
    // Stays empty if nothing is thrown, so a source that is wrongly accepted fails the check
    // below.
    std::string what;
    LogSink before = SetLogSink([](LogLevel, const std::string&) {});
    try {
      tables.Read("StageMercenaryConfig", c.source);
    } catch (const std::exception& error) {
      what = error.what();
    }
    // Stands behind the catch, so that the sink comes back whether the source was refused or not.
    SetLogSink(before);
    EXPECT_THAT(what, testing::HasSubstr(c.expected)) << c.source;
  }
}

TEST(TableSource, TheBundleHoldsTheSameRows) {
  ConfigReadWriteManager sources, bundle;
  for (const auto& config : sources.listConfigs)
    ReadSource(sources, config, Files::ReadContent("tables/" + config.name + ".csv"));
  std::string bytes = sources.WriteConfig_bundle();
  bundle.ReadConfig_bundle(bytes);
  // Writing the bundle once more compares all that it holds at once, without naming any field.
  EXPECT_EQ(bundle.WriteConfig_bundle(), bytes);
  // After a change to a table this fails until the bundle has been built again.
  EXPECT_EQ(Files::ReadContent("GameConfig/all_config.bin"), bytes) << "the build makes it from these sources";
  auto& levels = bundle.GetConfig<UnitLevelConfig>();
  ASSERT_EQ(levels.size(), sources.GetConfig<UnitLevelConfig>().size());
  EXPECT_GT(levels.begin()->attributes.size(), 1u) << "a row of several lines";
}

TEST(TableSource, ADownloadBringsAllTablesOrNone) {
  ContentFolder folder;
  folder.Write("tables/ShopConfig.csv", "old");
  OrderedMap<std::string, std::string> online;
  // Each table is answered with the name of its first column alone: a header without rows, which
  // is enough to be accepted.
  for (const auto& config : ConfigReadWriteManager().listConfigs)
    online["https://tables.test/GameConfig/" + config.name + ".csv"] = ColumnsOf(*config.table)[0].name + "\n";
  std::string& tooltips = online["https://tables.test/GameConfig/TooltipConfig.csv"];
  // Takes the good answer away and leaves an empty one, which the transport below turns into a
  // 404.
  const std::string good = std::exchange(tooltips, "");
  SetHttpTransport([&](HttpRequest request) -> Task<HttpAnswer> {
    const std::string& body = online[request.url];
    co_return HttpAnswer{.status = body.empty() ? 404 : 200, .body = body};
  });
  std::string logged;
  LogSink before = SetLogSink([&](LogLevel, const std::string& line) { logged += line + "\n"; });
  // Two ways to fail: no such page, and a page with status 200 that is no table.
  for (const char* answer : {"", "<html>Log in to this network first</html>"}) {
    tooltips = answer;
    logged.clear();
    EXPECT_FALSE(DownloadSources("https://tables.test"));
    // The answer for this table was good both times, yet it must not be written while another one
    // is missing.
    EXPECT_EQ(Files::ReadContent("tables/ShopConfig.csv"), "old");
    EXPECT_THAT(logged, testing::HasSubstr("TooltipConfig"));
  }
  tooltips = good;
  EXPECT_TRUE(DownloadSources("https://tables.test"));
  EXPECT_EQ(Files::ReadContent("tables/ShopConfig.csv"), "index_num\n");
  // Has to be raised when a table is added.
  EXPECT_EQ(Files::ContentNames("tables", ".csv").size(), 39);
  // The sink and the transport refer to locals of this test, so both must be replaced before it
  // ends.
  SetLogSink(before);
  SetHttpTransport({});
}
