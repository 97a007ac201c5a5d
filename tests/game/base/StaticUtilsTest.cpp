/*
 * Checks the helpers for times, conversions and random choices, mostly with tables of an input and
 * the exact text or value expected. Many cases sit on a border, where a format changes its form or
 * an input is just refused. Texts that can't be read throw; they don't give a default.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Format.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/base/StaticUtilsRandom.h"
#include "game/base/StaticUtilsTime.h"
#include "game/data/Enums.h"
#include "game/services/Version.h"

using namespace StaticUtils;

TEST(StaticUtilsTime, FindsTheNextStartOfEachPeriod) {
  struct {
    DateTime result;
    const char* expected;
  } cases[] = {
      {NextMinute(DateTime::Of(2024, 1, 1, 10, 0, 30)), "01/01/2024 10:01:30"},
      {NextDay(DateTime::Of(2024, 2, 28, 23, 59, 59)), "02/29/2024 00:00:00"},
      {NextWeek(DateTime::Of(2024, 6, 2, 15)), "06/03/2024 00:00:00"},  // a Sunday
      {NextWeek(DateTime::Of(2024, 6, 3)), "06/10/2024 00:00:00"},      // a Monday
      {NextWeek(DateTime::Of(2024, 6, 8, 9)), "06/10/2024 00:00:00"},
      {NextMonth(DateTime::Of(2024, 12, 31, 18)), "01/01/2025 00:00:00"},
      {NextYear(DateTime::Of(2024, 1, 1)), "01/01/2025 00:00:00"},
      {NextTime(DateTime::Of(2024, 1, 1, 10), "9:30"), "01/02/2024 09:30:00"},
      {NextTime(DateTime::Of(2024, 1, 1, 9), "9:30"), "01/01/2024 09:30:00"},
  };
  // NextMinute() adds 60 seconds and keeps the 30, while the day, week, month and year go to their
  // start. Weeks begin on Monday, and a Monday gives the one after it. NextTime() stays on the
  // same day if the time is still ahead.
  for (const auto& c : cases) {
    EXPECT_EQ(DateTimeToString(c.result), c.expected);
    EXPECT_EQ(StringToDateTime(c.expected), c.result);
  }
  EXPECT_EQ(StringToDateTime(DateTimeToString(DateTime())), DateTime()) << "unset";
  // A leading space, single digits and a missing time are accepted; the time is then midnight.
  EXPECT_EQ(StringToDateTime(" 6/2/2024"), DateTime::Of(2024, 6, 2));
  for (const char* text : {"", "02/30/2024 00:00:00", "01/01/2024 24:00:00", "01/01/2024 10:00:00 x", "01/01/0000"})
    EXPECT_THROW(StringToDateTime(text), std::exception) << text;
  // Begins with the largest unit that isn't zero and then writes the smaller ones even if they are
  // zero, as in "1h 0m 0s".
  EXPECT_EQ(TimespanToString(90061) + TimespanToString(3600) + TimespanToString(61) + TimespanToString(0),
            "1d 1h 1m 1s1h 0m 0s1m 1s0s");
}

TEST(StaticUtilsConvert, ReadsNumbersWhateverTheMachinesLanguage) {
  EXPECT_EQ(StringToFloat("1.5"), 1.5f);
  // The comma is skipped as a mark between thousands, so this is fifteen. StringToInt() below
  // refuses it.
  EXPECT_EQ(StringToFloat("1,5"), 15);
  EXPECT_EQ(StringToDouble(" -1.5E-05 "), -1.5e-5);
  EXPECT_EQ(StringToInt(" +12 "), 12);
  EXPECT_TRUE(StringToBool(" TRUE"));
  // 2147483648 is one more than an int can hold.
  for (const char* text : {"1,5", "", "2147483648", "1 2", "0x1", "+-1"})
    EXPECT_THROW(StringToInt(text), std::exception) << text;
  EXPECT_THROW(StringToBool("1"), std::exception);
  EXPECT_THROW(StringToFloat("1.5.2"), std::exception);
}

TEST(StaticUtilsConvert, WritesNumbersInTheGeneralForm) {
  struct {
    std::string text, expected;
  } cases[] = {
      {FloatToString(1.f / 3), "0.3333333"}, {FloatToString(1e7f), "1E+07"},
      {FloatToString(1234567), "1234567"},   {FloatToString(0.0001f), "0.0001"},
      {FloatToString(1.5e-5f), "1.5E-05"},   {FloatToString(-0.f), "0"},
      {DoubleToString(0.1 + 0.2), "0.3"},    {DoubleToString(1e15), "1E+15"},
      {DoubleToString(-2.5), "-2.5"},        {DoubleToString(-INFINITY), "-Infinity"},
      {FloatToString(NAN), "NaN"},           {BytesToString(1023), "1023 B"},
      {BytesToString(1024), "1 KB"},         {BytesToString(1602224), "1.53 MB"},
  };
  // A float gets up to seven digits and a double fifteen, so 0.1 + 0.2 gives "0.3". The exponent
  // appears when the whole part needs more digits than that, as with 1e7, or below 0.0001.
  for (const auto& c : cases) EXPECT_EQ(c.text, c.expected);
  UseNumberMarks({.point = ","});
  EXPECT_EQ(BytesToString(1602224), "1,53 MB") << "only this one is for players";
  EXPECT_EQ(DoubleToString(-2.5), "-2.5");
  // The marks are shared by the whole program, so they are put back for the tests that follow.
  UseNumberMarks({});
  EXPECT_EQ(StringToDouble("-Infinity"), -INFINITY);
  // Units go by 1024: 1.5 * 1024 = 1536.
  EXPECT_EQ(StringToBytes("1.5KB"), 1536u);
  EXPECT_EQ(StringToBytes("10b"), 10u);
  EXPECT_THROW(StringToBytes("10 miles"), std::exception);
  // 99999999999 * 2^30 is about 1.07e20, more than 64 bits can hold.
  EXPECT_THROW(StringToBytes("99999999999gb"), std::exception);
}

TEST(StaticUtilsConvert, ComparesAndRaisesVersions) {
  struct {
    const char *lower, *higher;
  } cases[] = {{"1.9.3", "1.10.0"}, {"1.2", "1.2.0"}, {"1.2.3", "1.2.3.0"}, {"1.2.3.4", "2.0"}};
  // Parts are compared as numbers, so 10 is above 9, and a missing part is lower than a 0 in its
  // place.
  for (const auto& c : cases) {
    EXPECT_LT(CompareVersion(c.lower, c.higher), 0);
    EXPECT_GT(CompareVersion(c.higher, c.lower), 0);
    EXPECT_EQ(CompareVersion(c.lower, c.lower), 0);
  }
  // The parts after the raised one go back to 0, and a fourth part is dropped.
  EXPECT_EQ(IncreaseVersion("1.2.3", VersionComponent::Minor), "1.3.0");
  EXPECT_EQ(IncreaseVersion("1.2.3.4", VersionComponent::Build), "1.2.4");
  for (const char* text : {"1", "", "1.x", "1.2.3.4.5", "1.-2"})
    EXPECT_THROW(CompareVersion(text, "1.0"), std::exception);
}

TEST(StaticUtilsConvert, GoesThroughEnumerationsInOrder) {
  EXPECT_EQ(StringToEnum<ApplyTargetType>("user"), ApplyTargetType::user);
  // A number is taken even without a member of that value, so the result may match no case of a
  // switch.
  EXPECT_EQ(static_cast<int>(StringToEnum<ApplyTargetType>("77")), 77);
  EXPECT_THROW(StringToEnum<ApplyTargetType>("User"), std::exception);
  EXPECT_EQ(SystemExtensions::Next(ApplyTargetType::user), ApplyTargetType::undefined) << "-1 comes last";
  EXPECT_EQ(SystemExtensions::Next(ApplyTargetType::undefined), ApplyTargetType::none);
}

TEST(StaticUtilsConvert, MasksTextsByCharacters) {
  std::string text = "a \uD55C \U0001F600 z", key = "Ab1";
  std::string masked = XorString(text, key);
  // The key runs along the UTF-16 units and starts over at its end, so the third unit meets '1'.
  // Key characters below 0x80 leave the UTF-8 length of each unit as it was.
  EXPECT_EQ(masked.size(), text.size());
  EXPECT_EQ(ToUtf16(masked)[2], u'\uD55C' ^ u'1');
  EXPECT_EQ(XorString(masked, key), text);
  // The broken byte becomes U+FFFD before the masking, so it can't be got back.
  EXPECT_EQ(XorString("a\xFF", "A"), XorString("a\uFFFD", "A")) << "a broken text can still be saved";
}

TEST(StaticUtilsRandom, ChoosesByWeight) {
  std::vector<int> weights{1, 0, 3}, counts(3);
  auto weight = [](int w) { return w; };
  for (int i = 0; i < 4000; ++i) ++counts[IEnumerableExtensions::RandomIndexByWeight(weights, weight)];
  EXPECT_EQ(counts[1], 0);
  // Weight 1 of 4 gives about 1000 of 4000 draws. The spread is about 27, so 150 leaves ample room
  // for chance.
  EXPECT_NEAR(counts[0], 1000, 150);
  // With all weights zero there is still an element; only an empty list gives null.
  EXPECT_EQ(*IEnumerableExtensions::RandomElementByWeight(std::vector<int>{0, 0}, weight), 0);
  EXPECT_EQ(IEnumerableExtensions::RandomElementByWeight(std::vector<int>(), weight), nullptr);
  EXPECT_EQ(IListExtentions::RandomElement(std::vector<int>()), 0);
}

TEST(StaticUtilsRandom, MakesIdsFromTheAllowedCharacters) {
  std::string id = RandomAnUID(2000, true, false, true);
  std::set<char> used(id.begin(), id.end());
  // 26 capitals and 10 digits. With 2000 draws it's next to impossible that one is missing.
  EXPECT_EQ(used.size(), 36u);
  EXPECT_TRUE(std::ranges::none_of(id, IsLowercaseAlphabetCharacter));
  EXPECT_THROW(RandomAnUID(1, false, false, false), std::exception);
}
