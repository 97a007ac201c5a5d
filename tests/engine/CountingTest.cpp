/*
 * Runs tables of languages through Counting and compares the numbers, word forms and capitals.
 * Counting::Use sets the language for the whole program, so each table ends with "en" to leave it
 * that way for the tests that follow.
 */
#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "engine/text/Counting.h"

TEST(Counting, EachLanguageWritesNumbersItsOwnWay) {
  const struct {
    std::string code, number, share;
  } cases[] = {
      {"ko", "1,234,567.5", "30%"},
      {"fr", "1\u202f234\u202f567,5", "30\u00a0%"},
      {"de", "1.234.567,5", "30\u00a0%"},
      {"es", "1.234.567,5", "30\u00a0%"},
      {"ru", "1\u00a0234\u00a0567,5", "30\u00a0%"},
      {"tr", "1.234.567,5", "%30"},
      {"hi", "12,34,567.5", "30%"},
      {"th", "1,234,567.5", "30%"},
      {"en", "1,234,567.5", "30%"},  // last: other tests expect it
  };
  for (const auto& [code, number, share] : cases) {
    Counting::Use(code);
    // The pattern is the same for all languages; the signs and the grouping come from the
    // language. Hindi groups three digits and then pairs: 12,34,567.
    EXPECT_EQ(FormatNumber(1234567.5, "#,0.0"), number) << code;
    EXPECT_EQ(Counting::Percent("30"), share) << code;
    // The minus stands before the whole share, so Turkish gives -%30.
    EXPECT_EQ(Counting::Percent("-30"), "-" + share) << code;
    EXPECT_EQ(NumberText(1234567.5), "1234567.5") << code << ": files are the same everywhere";
  }
}

TEST(Counting, ChoosesTheFormOfACountedWord) {
  // Forms are parted by a bar. In Russian 21 goes with 1 but 11 goes with 5; in French 0 goes with
  // 1; in English 1.5 is already plural. A single form serves every number.
  const struct {
    std::string code, forms;
    std::vector<std::pair<double, std::string>> chosen;
  } cases[] = {
      {"ru",
       "звезда|звезды|звёзд",
       {{1, "звезда"}, {2, "звезды"}, {5, "звёзд"}, {11, "звёзд"}, {21, "звезда"}, {0, "звёзд"}}},
      {"fr", "jour|jours", {{0, "jour"}, {1, "jour"}, {2, "jours"}, {1'000'000, "jours"}}},
      {"tr", "yıldız", {{1, "yıldız"}, {5, "yıldız"}}},
      {"en", "star|stars", {{0, "stars"}, {1, "star"}, {1.5, "stars"}, {21, "stars"}}},
  };
  for (const auto& [code, forms, chosen] : cases) {
    Counting::Use(code);
    for (const auto& [number, word] : chosen) EXPECT_EQ(Counting::CountedForm(number, forms), word) << code << number;
  }
}

TEST(Counting, KnowsCapitalsWhereAScriptHasThem) {
  // The Turkish i keeps its dot as a capital, and a script without capitals comes back unchanged.
  for (const auto& [code, word, capitals] : {std::array<std::string, 3>{"tr", "Nadir", "NADİR"},
                                             {"ru", "Легенда", "ЛЕГЕНДА"},
                                             {"ja", "レジェンド", "レジェンド"},
                                             {"en", "Legend", "LEGEND"}}) {
    Counting::Use(code);
    EXPECT_EQ(Counting::Capitals(word), capitals) << code;
  }
}
