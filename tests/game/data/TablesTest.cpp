#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/data/ItemConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "tests/game/TestTables.h"

TEST(Tables, FindRowsByKeyAndForgetOldOnes) {
  TestTables tables;
  tables.Add(ItemConfigItem{.index_num = 7, .index_name = "a", .output_csv_data = OutputDataType::none});
  tables.Add(ItemConfigItem{.index_num = 8, .index_name = "b"});
  const ItemConfig& items = GetConfig<ItemConfig>();
  EXPECT_EQ(items.GetConfig("b")->index_num, 8);
  EXPECT_EQ(items.GetConfig("none"), nullptr);
  EXPECT_EQ(items.GetConfig("a"), nullptr) << "it isn't for the game";
  EXPECT_NE(items.GetConfig("a", OutputDataType::none), nullptr);
  EXPECT_NE(items.GetConfig(7), nullptr) << "found once, it is known by name and number";
  tables.Read("ItemConfig", "index_num,index_name\n9,b\n");
  EXPECT_EQ(items.GetConfig("b")->index_num, 9);
  EXPECT_EQ(items.GetConfig("a", OutputDataType::none), nullptr);
}
