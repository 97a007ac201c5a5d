/*
 * Checks how comma-separated text becomes records and how those records fill game objects. The Csv
 * tests cut text into cells with CsvReader and write cells back with CsvWriter. The TableSource
 * tests go one level up: FileStream_csvReader takes a header line and hands the cells to the
 * ReadOrWrite calls in the order of the columns. Read puts the same header before each source, so
 * its columns must stay in the order of the fields of Row and Level.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/data/Enums.h"
#include "game/serialization/Csv.h"
#include "game/serialization/FileStreamCsv.h"

using testing::HasSubstr;
using Cells = std::vector<std::string>;

TEST(Csv, CutsRecordsIntoCells) {
  // The texts cover a comma in quotes, doubled quotes, line ends in quotes that are read as \n, a
  // lone \r that ends a record, a blank line that ends the table, and quotes that open in the
  // middle of a cell, where ab"c,d"e gives abc,de.
  struct {
    std::string text;
    std::vector<Cells> records;
  } cases[] = {
      {"\uFEFFa,\"b,c\",d\n", {{"a", "b,c", "d"}}},
      {"\"say \"\"hi\"\"\"", {{"say \"hi\""}}},
      {"a,\"one\r\n\ntwo\",b\rc", {{"a", "one\n\ntwo", "b"}, {"c"}}},
      {",,\nx\n\nnever read", {{"", "", ""}, {"x"}}},
      {"ab\"c,d\"e, \"f\"", {{"abc,de", " f"}}},
  };
  for (const auto& c : cases) {
    CsvReader reader{LineReader(c.text)};
    std::vector<Cells> records;
    while (auto record = reader.ReadRecord()) records.push_back(*record);
    EXPECT_EQ(records, c.records) << c.text;
  }
  CsvReader open{LineReader("a,\"b\n")};
  EXPECT_THROW(open.ReadRecord(), std::exception);
}

TEST(Csv, ReadsBackWhatItWrites) {
  std::vector<Cells> records{{"a", "", "b,c"}, {"\"", "two\nlines", " d "}};
  std::string text;
  CsvWriter writer(text);
  for (const auto& record : records) writer.WriteRecord(record);
  EXPECT_EQ(text, "a,,\"b,c\"\n\"\"\"\",\"two\nlines\", d \n");
  CsvReader reader{LineReader(text)};
  for (const auto& record : records) EXPECT_EQ(reader.ReadRecord(), record);
}

namespace {

struct Level {
  static constexpr int ModelVersion = 1;
  int level = 0;
  double cost = 0;
  void ReadOrWrite(IFileStream& stream, int) {
    stream.ReadOrWriteInt(level);
    stream.ReadOrWriteDouble(cost);
  }
  bool operator==(const Level&) const = default;
};

struct Row {
  std::string key;
  ItemType kind{};
  std::vector<int> places;
  std::vector<Level> levels;
  void ReadOrWrite(IFileStream& stream) {
    stream.ReadOrWriteString(key);
    stream.ReadOrWriteEnum(kind);
    stream.ReadOrWriteListInt(places);
    stream.ReadOrWriteListObj(levels);
  }
};

std::vector<Row> Read(const std::string& source) {
  FileStream_csvReader stream("key,kind,places,level,cost\n" + source);
  std::vector<Row> rows(static_cast<size_t>(stream.NumItems()));
  for (Row& row : rows) {
    row.ReadOrWrite(stream);
    EXPECT_TRUE(stream.IsAtRowStart());
  }
  return rows;
}

}  // namespace

TEST(TableSource, TakesListsFromTheRecordsOfARow) {
  // A record with an empty key, or with the key before it, continues the row, so four records make
  // two rows. Each list gets one entry per record, and an empty number cell gives 0, hence places
  // {4, 0}. The kind comes from the row's first record alone: for b it is empty there and gives
  // -1, although the second record says unitcard.
  auto rows = Read("a,unitcard,4,1,10\n,,,2,20\nb,,5,1,5\nb,unitcard,6,2,\n");
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].kind, ItemType::unitcard);
  EXPECT_EQ(rows[0].places, (std::vector<int>{4, 0}));
  EXPECT_EQ(rows[0].levels, (std::vector<Level>{{1, 10}, {2, 20}}));
  EXPECT_EQ(rows[1].key, "b");
  EXPECT_EQ(static_cast<int>(rows[1].kind), -1) << "an empty cell";
  EXPECT_EQ(rows[1].levels, (std::vector<Level>{{1, 5}, {2, 0}}));
  EXPECT_TRUE(Read("").empty());
}

TEST(TableSource, ReadsMapsFromAKeyColumnAndItsRecords) {
  // The empty key cell of the second record counts as key 0, not as a continuation of key 3.
  FileStream_csvReader stream("key,level,cost\n3,1,10\n,4,20\n");
  OrderedMap<int, Level> map;
  stream.ReadOrWriteDicIntObj(map);
  ASSERT_EQ(map.size(), 2u);
  EXPECT_EQ(*map.Find(3), (Level{1, 10}));
  EXPECT_EQ(*map.Find(0), (Level{4, 20}));
}

TEST(TableSource, ReadsNothingWithoutAHeader) {
  FileStream_csvReader stream("\na\n");
  std::string key;
  EXPECT_THROW(stream.ReadOrWriteString(key), std::exception);
}

TEST(TableSource, NamesThePlaceOfAnError) {
  struct {
    std::string source, error;
  } cases[] = {
      {"a,unitcard,4,1,10\nb,no_such_kind,1,1,1\n",
       "column \"kind\" of row \"b\": ItemType has no member \"no_such_kind\" (game/data/enums.txt)"},
      {"a,unitcard,4,1,ten\n", "column \"cost\" of row \"a\""},
      {"a,unitcard,4\n", "column \"level\" of row \"a\""},
      {",unitcard,4,1,1\n", "first row has no key"},
      {"a,unitcard,4,1,1\n,,,,,\n", "row \"a\""},
  };
  for (const auto& c : cases) {
    try {
      Read(c.source);
      ADD_FAILURE() << c.source;
    } catch (const std::exception& error) {
      EXPECT_THAT(error.what(), HasSubstr(c.error));
    }
  }
}
