/*
 * Checks how numbers, times and curves are written or worked out for display. The loops go through
 * whole ranges of decimals, because a value such as 0.29 has no exact binary form and a careless
 * cut loses its last digit.
 */
#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "game/base/StaticUtilsMath.h"
#include "game/base/StringHelper.h"

using namespace StringHelper;

TEST(StringHelper, ShortensLargeNumbers) {
  struct {
    double value;
    const char* text;
  } cases[] = {
      {0, "0"},        {999, "999"},          {999.7, "1000.0"}, {1000, "1.0K"},
      {-1500, "1.5K"}, {999999, "999.9K"},    {1e6, "1.0M"},     {1234567890, "1.2G"},
      {1e24, "1.0Y"},  {INFINITY, "179.7ZO"}, {2.3e42, "2.3KK"},
  };
  // From 1000 on the decimals are cut and not rounded, so 999999 stays below "1.0M". The sign is
  // dropped, and infinity is shown as the largest double, about 1.797e308.
  for (auto& [value, text] : cases) EXPECT_EQ(AlphabetTruncateCustom(value), text) << value;
  for (int tenths = 10; tenths < 10000; ++tenths)
    ASSERT_EQ(AlphabetTruncateCustom(tenths * 100), fmt::format("{}.{}K", tenths / 10, tenths % 10));
  EXPECT_EQ(AlphabetTruncateCustom(1234567, -1, false), "1,234,567");
  EXPECT_EQ(AlphabetTruncateCustom(1256, 0), "1.25K");
}

TEST(StringHelper, RoundsWhatItShows) {
  EXPECT_EQ(FormatRoundPreciseValue(3, "0.0", 1, true), "3");
  EXPECT_EQ(FormatRoundPreciseValue(3, "0.0", 1, false), "3.0");
  EXPECT_EQ(FormatRoundPreciseValue(0.125, "0.0", 2, false), "0.1") << "rounded to 0.13, then cut";
  // 0.29 * 100 comes out just below 29, so a cut without rounding first would show 0.28.
  for (int hundredths = 0; hundredths < 10000; ++hundredths)
    ASSERT_EQ(FormatRoundPreciseValue(hundredths / 100.0, "0.00", 2, false),
              fmt::format("{}.{:02}", hundredths / 100, hundredths % 100));
  EXPECT_EQ(RoundWithoutTruncate(2.5, false), 3);
  // With true the result stops at the largest int.
  EXPECT_EQ(RoundWithoutTruncate(5e9, true), INT32_MAX);
  // Here a half goes down to 2, unlike above.
  EXPECT_EQ(RoundDigit5(2.5), 2);
}

TEST(StringHelper, WritesTimes) {
  EXPECT_EQ(FormatTime(3725), "01:02:05");
  // Without hours the minutes run on past 59: 3725 = 62 * 60 + 5.
  EXPECT_EQ(FormatTime(3725, false), "62:05");
  EXPECT_EQ(FormatTime(100 * 3600), "100:00:00");
  EXPECT_EQ(TimeSpanToString(90), "1M 30S");
  EXPECT_EQ(TimeSpanToString(26 * 3600), "1D 2H 0M 0S");
  EXPECT_EQ(Format("{1} of {0}, {0}", {"a", "b"}), "b of a, a");
}

TEST(StaticUtils, DrawsArcsThatBulgeUpwards) {
  using namespace StaticUtils;
  EXPECT_EQ(GetMidPosBezier({0, 0}, {-4, 0}, 1, 6), (Vec2{-2, 1}));
  EXPECT_EQ(GetMidPosBezier({0, 0}, {-4, 0}, -1, 6), (Vec2{-2, 0}));
  EXPECT_EQ(GetMidPosBezier({0, 0}, {4, 0}, 10, 1), (Vec2{2, 3}));
  std::vector<Vec2> points = {{0, 0}, {1, 2}, {2, 0}};
  // The middle point has weight one half, so y = 0.5 * 2 = 1.
  EXPECT_EQ(BezierInterpolate(0.5f, points), (Vec2{1, 1}));
  EXPECT_NEAR(CalculateBezierCurveLength(points, 200), 2.96f, 0.01f);
}

TEST(StaticUtils, KnowsNumbersAndShapes) {
  using namespace StaticUtils;
  EXPECT_EQ(Pow(2, 10), 1024);
  EXPECT_EQ(Combinations(4, 2), 6);
  EXPECT_THROW(Combinations(200, 100), std::exception);
  EXPECT_EQ(GetNumberOfDigits(9.5), 1);
  EXPECT_EQ(GetNumberOfDigits(10), 2);
  // The location is a power of ten: 3 means the thousands, -2 the hundredths.
  EXPECT_EQ(GetDigitAtLocation(1234.5, 3), 1);
  EXPECT_EQ(GetDigitAtLocation(1.25, -2), 5);
  for (auto [value, rounded] :
       {std::pair(1.234, 1.23), {1.25, 1.3}, {1.2, 1.0}, {1.5, 2.0}, {1e306, std::numeric_limits<double>::max()}})
    EXPECT_DOUBLE_EQ(StaticUtils::Round(value), rounded);
  // The edge counts as inside, and so does a corner of the triangle below.
  EXPECT_TRUE(IsPointInsideOval({0, 0}, {2, 1}, {0, -1}));
  // 0.75² + 0.8² = 1.2025, which is more than 1.
  EXPECT_FALSE(IsPointInsideOval({0, 0}, {2, 1}, {1.5f, 0.8f}));
  EXPECT_TRUE(IsPointInsideTriangle({0, 0}, {0, 0}, {2, 0}, {0, 2}));
  EXPECT_FALSE(IsPointInsideTriangle({2, 2}, {0, 0}, {2, 0}, {0, 2}));
}
