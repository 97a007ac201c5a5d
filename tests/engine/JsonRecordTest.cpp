/*
 * Checks how JSON text becomes records and records become text. The three records cover a base
 * with a derived type, a list of records, an optional one and an ordered map. Reading forgives
 * values that can be converted and members it doesn't know, but throws on a wrong shape or an
 * excessive size.
 */
#include <gtest/gtest.h>

#include "engine/base/JsonRecord.h"

namespace {

struct Answer {
  int code = 0;
  JSON_FIELDS(code)
};
struct Rank {
  int rank = 0;
  std::string name;
  JSON_FIELDS(rank, name)
};
struct Ranking : Answer {
  std::vector<Rank> list;
  std::optional<Rank> own;
  OrderedMap<std::string, int64_t> coins;
  JSON_FIELDS_AFTER(Answer, list, own, coins)
};

}  // namespace

TEST(JsonRecord, ReadsWithPatience) {
  // Numbers may come as text and text as a number, unknown members are passed over, null leaves
  // "own" empty, and 1e30 is cut to the largest int64_t.
  auto ranking = FromJson<Ranking>(R"({"code": "3", "news": [1, 2], "own": null,
      "list": [{"rank": 1.0, "name": 77}, {"name": null}], "coins": {"b": "9000000000", "a": 1e30}})");
  EXPECT_EQ(ranking.code, 3);
  EXPECT_FALSE(ranking.own);
  ASSERT_EQ(ranking.list.size(), 2u);
  EXPECT_EQ(ranking.list[0].rank, 1);
  EXPECT_EQ(ranking.list[0].name, "77");
  EXPECT_EQ(*ranking.coins.Find("b"), 9000000000);
  EXPECT_EQ(*ranking.coins.Find("a"), std::numeric_limits<int64_t>::max());
  EXPECT_TRUE(FromJson<Ranking>("{}").list.empty());
}

TEST(JsonRecord, TellsAListFromAnObjectAndNamesTheMember) {
  for (const char* text : {"", "<html>", "[]", R"({"list": {}})", R"({"own": []})", R"({"coins": []})",
                           R"({"code": "many"})", R"({"list": [{"rank": {}}]})"})
    EXPECT_THROW(FromJson<Ranking>(text), std::runtime_error) << text;
  try {
    FromJson<Ranking>(R"({"list": [{"rank": {}}]})");
  } catch (const std::exception& error) {
    // The names run from the outermost member to the one that doesn't fit.
    EXPECT_STREQ(error.what(), "list: rank: {} is no number");
  }
}

/// To name what doesn't fit, to copy it or to write it down takes the stack.
TEST(JsonRecord, RefusesWhatIsNestedBeyondAllNeed) {
  const std::string nested = std::string(200'000, '[') + std::string(200'000, ']');
  // "news" and "else" are no fields of Ranking: even what would be passed over is refused when it
  // is nested this deeply.
  for (const char* member : {"code", "news", "list", "else"})
    EXPECT_THROW(FromJson<Ranking>(fmt::format(R"({{"{}": {}}})", member, nested)), std::runtime_error) << member;
}

/// Each new member is compared with all before it.
TEST(JsonRecord, RefusesObjectsThatTakeMinutesToRead) {
  // The first name and its value contain colons and an escaped quote, which must not be taken for
  // further members.
  std::string text = R"({"not:one": "\":", "code": 7)";
  // 2 to 999 are 998 members, with the first two exactly 1000. That many are still read; one more
  // is refused.
  for (int i = 2; i < 1000; ++i) text += fmt::format(R"(,"{}": {{}})", i);
  EXPECT_EQ(FromJson<Ranking>(text + "}").code, 7);
  EXPECT_THROW(FromJson<Ranking>(text + R"(,"one more": 1})"), std::runtime_error);
}

TEST(JsonRecord, WritingKeepsTheOrder) {
  Ranking ranking;
  ranking.code = 1;
  // The byte 0xff is never valid in UTF-8 and is written as the replacement character U+FFFD.
  ranking.list = {{2, "Z\xff"}};
  ranking.coins = {{"z", 1}, {"a", 2}};
  // The fields of the base come first, an empty optional is written as null, and the map keeps z
  // before a.
  EXPECT_EQ(JsonText(ranking),
            "{\"code\":1,\"list\":[{\"rank\":2,\"name\":\"Z\uFFFD\"}],\"own\":null,\"coins\":{\"z\":1,\"a\":2}}");
}
