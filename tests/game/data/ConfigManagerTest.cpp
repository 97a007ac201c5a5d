/*
 * Tests reading the config tables from their bundle, both through the manager object in a world
 * and directly from bytes that were cut or altered. Tables follow one another in the bundle, so a
 * bad one stops the reading there and keeps those before it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/test/TestWorld.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/serialization/FileStreamBinary.h"

TEST(ConfigManager, LoadsTheTablesOfTheGameWhileItLives) {
  TestWorld world;
  ConfigManager& manager = world.Add<ConfigManager>();
  EXPECT_EQ(GetConfig<ItemConfig>().size(), 0);
  manager.LoadAllConfigs().Detach();
  // No frame is run in between, so the load has to be finished when the call returns.
  EXPECT_NE(GetConfig<ItemConfig>().GetConfig("item_resource_gem"), nullptr);
  manager.object().Destroy();
  EXPECT_THROW(GetConfig<ItemConfig>(), std::exception);
}

TEST(ConfigManager, ADamagedBundleNamesTheTable) {
  TestWorld world;
  std::string bytes = Files::ReadContent("GameConfig/all_config.bin");
  ConfigReadWriteManager whole;
  whole.ReadConfig_bundle(bytes + "more");  // what follows the last table doesn't matter

  std::string firstFour;
  FileStream_binaryWriter writer(firstFour);
  // Writing the first four tables again gives their length, which is where StatDetailConfig begins
  // in the bundle.
  for (size_t i = 0; i < 4; ++i) whole.listConfigs[i].table->Write(writer);

  ConfigReadWriteManager tables;
  world.ExpectError("[Config] read config StatDetailConfig failed");
  // Ends 100 bytes into the fifth table. ItemConfig comes before it and is complete,
  // UnitLevelConfig stays empty.
  EXPECT_THAT([&] { tables.ReadConfig_bundle(std::string_view(bytes).substr(0, firstFour.size() + 100)); },
              testing::ThrowsMessage<std::exception>(testing::StartsWith("StatDetailConfig: ")));
  EXPECT_EQ(tables.GetConfig<ItemConfig>().size(), whole.GetConfig<ItemConfig>().size());
  EXPECT_EQ(tables.GetConfig<UnitLevelConfig>().size(), 0);

  world.ExpectError("[Config] read config StatDetailConfig failed");
  std::string damaged = bytes;
  // Overwrites the row count at the start of the table, 2147483647 with the lowest byte first.
  damaged.replace(firstFour.size(), 4, "\xff\xff\xff\x7f", 4);  // two thousand million rows
  EXPECT_THROW(tables.ReadConfig_bundle(damaged), std::exception);
}
