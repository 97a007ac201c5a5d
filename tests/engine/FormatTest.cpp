/*
 * Checks the writing of numbers by pattern and in their shortest form, the filling of places in a
 * text, and dates. Most cases are rows of input and expected text, chosen at the edges of
 * rounding, signs and size.
 */
#include <gtest/gtest.h>

#include "engine/base/Format.h"

TEST(Format, WritesNumbersByPattern) {
  // A half is rounded away from zero by the digits one would write, not by the stored binary
  // value. What rounds to zero loses its minus, and % is only a sign: 0.125 gives 0.1%, not 12.5%.
  struct {
    double value;
    const char *pattern, *text;
  } cases[] = {
      {1234567.5, "#,0", "1,234,568"},
      {0, "#,0", "0"},
      {0, "#", ""},
      {7, "00", "07"},
      {2.675, "0.00", "2.68"},  // though the stored number lies below the half
      {0.5, "0.0", "0.5"},
      {1536, "0.##", "1536"},
      {1.5, "0.##", "1.5"},
      {-0.04, "0.0", "0.0"},
      {-0.05, "0.0", "-0.1"},
      {999.96, "0.0", "1000.0"},
      {12345.678, "N0", "12,346"},
      {3, "F2", "3.00"},
      {5, "D2", "05"},
      {0.125, "+0.0%", "+0.1%"},
      {1e21, "0", "1000000000000000000000"},
      {1e-9, "0.00", "0.00"},
  };
  for (auto& [value, pattern, text] : cases) EXPECT_EQ(FormatNumber(value, pattern), text) << value << " " << pattern;
  EXPECT_EQ(FormatNumber(0.285f, "0.00"), "0.29");
  // Its positive counterpart doesn't fit into an int64_t, and all 19 digits must be right.
  EXPECT_EQ(FormatNumber(INT64_MIN, "N0"), "-9,223,372,036,854,775,808");
}

TEST(Format, WritesTheShortestNumber) {
  EXPECT_EQ(NumberText(0.1f), "0.1");
  EXPECT_EQ(NumberText(0.1), "0.1");
  EXPECT_EQ(NumberText(-0.0), "0");
  EXPECT_EQ(NumberText(1500.0), "1500");
  EXPECT_EQ(NumberText(1e15), "1000000000000000");
}

TEST(Format, FillsThePlacesOfAText) {
  // Shows what the callback gets: {0:0.0} becomes [0 followed by 0.0], that is [00.0].
  auto fill = [](const char* text) {
    return FormatText(text,
                      [](size_t index, std::string_view pattern) { return fmt::format("[{}{}]", index, pattern); });
  };
  EXPECT_EQ(fill("{1} of {0:0.0}, {{safe}}"), "[1] of [00.0], {safe}");
  EXPECT_EQ(FormatText("In {0}. {0}!", [](size_t, std::string_view) { return "5 Min."; }), "In 5 Min. 5 Min.!");
  for (const char* broken : {"{0", "{}", "{x}", "50%}", "{-1}"}) EXPECT_THROW(fill(broken), std::exception) << broken;
  EXPECT_EQ(FormatDate(DateTime::Of(2024, 6, 2, 15, 4, 5), "yyyy-MM-dd HH:mm"), "2024-06-02 15:04");
  // The backslash makes the colon plain text.
  EXPECT_EQ(FormatDate(DateTime::Of(1, 1, 1, 0, 59, 8), "mm\\:ss"), "59:08");
}
