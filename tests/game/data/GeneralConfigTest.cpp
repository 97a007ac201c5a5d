/*
 * Checks that text settings turn into typed values, and that a stage point parses into one number.
 */
#include <gtest/gtest.h>

#include "game/data/GeneralConfig.h"
#include "game/data/StagePoint.h"
#include "tests/game/TestTables.h"

TEST(GeneralConfig, ReadsSettingsOfSeveralParts) {
  TestTables tables;
  tables.Set("buffshop_adshop_refresh_limit", "daily,6");
  tables.Set("unit_recognition_range_x_y", "6.5,2");
  const GeneralConfig& settings = GetConfig<GeneralConfig>();
  EXPECT_EQ(settings.GetRefreshLimitBoosterCount(), std::pair(ResetType::daily, 6));
  EXPECT_EQ(settings.GetRecognitionRange().x, 6.5f);
  // 203015 is 2 * 100000 + 3 * 1000 + 15.
  EXPECT_EQ(StagePoint::Parse("2,3,15").Location(), 203015);
  EXPECT_THROW(StagePoint::Parse("2,3"), std::exception);
}
