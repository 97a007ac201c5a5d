/*
 * Checks that one ReadOrWrite routine serves both directions in two forms, packed bytes and
 * indented text. Sample objects are filled, written through a writer stream and compared with
 * exact bytes or lines, or read into fresh objects and compared with the source. Neither reader
 * looks fields up by name, so a routine must visit its fields in the same order when it reads as
 * when it wrote. Other tests feed cut, oversized or malformed input and expect exceptions.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "game/data/Enums.h"
#include "game/serialization/FileStreamBinary.h"
#include "game/serialization/FileStreamText.h"
#include "game/serialization/StringStream.h"

namespace {

std::string Hex(std::string_view bytes) {
  std::string hex;
  for (unsigned char byte : bytes) hex += fmt::format("{}{:02X}", hex.empty() ? "" : " ", byte);
  return hex;
}

/// The bytes that a routine writes.
template <class F>
std::string Bytes(F routine) {
  std::string bytes;
  FileStream_binaryWriter stream(bytes);
  routine(stream);
  return bytes;
}

struct Page {
  static constexpr int ModelVersion = 1;
  std::deque<Rx<int>> deckItems;
  void ReadOrWrite(IFileStream& stream, int) { stream.ReadOrWriteListRxInt(deckItems, "deckItems"); }
};

struct Day {
  static constexpr int ModelVersion = 1;
  Rx<bool> isClaimedRx;
  Rx<int> dayRx;
  void ReadOrWrite(IFileStream& stream, int) {
    stream.ReadOrWriteRxBool(isClaimedRx, "isClaimedRx");
    stream.ReadOrWriteRxInt(dayRx, "dayRx");
  }
};

/// Two pages, the second one empty; the second day not claimed.
struct Player {
  Rx<int> deckUnlockRx{2};
  std::deque<Page> decks;
  OrderedMap<int, Day> attendances;
  Day reward;

  // Gives the values that the byte and line tests spell out, so a change here changes their
  // expected output too.
  Player() {
    decks.resize(2);
    decks[0].deckItems.emplace_back(7);
    decks[0].deckItems.emplace_back(3);
    for (int day : {1, 2}) {
      Day& entry = attendances[day];
      entry.isClaimedRx = day == 1;
      entry.dayRx = day;
    }
    reward.dayRx = 3;
  }
  // The version here is an ordinary field that the routine writes itself, in addition to the one
  // that ReadOrWriteListObj puts before the pages.
  void Decks(IFileStream& stream) {
    int version = 1;
    stream.ReadOrWriteInt(version, "version");
    stream.ReadOrWriteRxInt(deckUnlockRx, "deckUnlockRx");
    stream.ReadOrWriteListObj(decks, "decks");
  }
  void Days(IFileStream& stream) { stream.ReadOrWriteDicIntObj(attendances, "attendances"); }
};

/// A field of every operation, each read from `from` or written to it.
struct Everything {
  static constexpr int ModelVersion = 4;
  // One member for each kind of field that holds a T.
  template <class T>
  struct Kind {
    T one{};
    Rx<T> rx;
    std::vector<T> list;
    std::deque<Rx<T>> listRx;
    RxList<T> rxList;

    void Fill(T a, T b) {
      one = a;
      rx = b;
      list = {a, b, a};
      listRx.emplace_back(b);
      listRx.emplace_back(a);
      rxList.Assign({b, b});
    }
    // Flattens all five holders in a fixed order, so that two Kinds compare by value. After
    // Fill(a, b) the result is a b a b a b a b b.
    std::vector<T> All() const {
      std::vector<T> all{one, rx.Get()};
      all.insert(all.end(), list.begin(), list.end());
      for (const auto& each : listRx) all.push_back(each.Get());
      all.insert(all.end(), rxList.begin(), rxList.end());
      return all;
    }
  };
  Kind<bool> bools;
  Kind<int> ints;
  Kind<int64_t> longs;
  Kind<float> floats;
  Kind<double> doubles;
  Kind<std::string> strings;
  Kind<DateTime> dates;
  Kind<ItemType> enums;
  Day record;
  std::deque<Day> records;
  RxList<Day> rxRecords;
  OrderedMap<int, Day> byInt;
  OrderedMap<std::string, Day> byString;
  OrderedMap<ItemType, Page> byEnum;
  // Read after everything else: if an earlier field took too few or too many bytes, this would
  // most likely not come back as 77.
  int last = 0;

// Pastes the kind into the method names, so Bool gives ReadOrWriteBool, ReadOrWriteRxBool and so
// on. The last call has no semicolon, because the place of use supplies it.
#define ALL_OF_KIND(Kind, field)                      \
  stream.ReadOrWrite##Kind(field.one, "one");         \
  stream.ReadOrWriteRx##Kind(field.rx, "rx");         \
  stream.ReadOrWriteList##Kind(field.list, "l");      \
  stream.ReadOrWriteListRx##Kind(field.listRx, "lr"); \
  stream.ReadOrWriteRxList##Kind(field.rxList, "rl")
  void ReadOrWrite(IFileStream& stream, int version) {
    EXPECT_EQ(version, 4);
    ALL_OF_KIND(Bool, bools);
    ALL_OF_KIND(Int, ints);
    ALL_OF_KIND(Long, longs);
    ALL_OF_KIND(Float, floats);
    ALL_OF_KIND(Double, doubles);
    ALL_OF_KIND(String, strings);
    ALL_OF_KIND(DateTime, dates);
    ALL_OF_KIND(Enum, enums);
    stream.ReadOrWriteObj(record, "record");
    stream.ReadOrWriteListObj(records, "records");
    stream.ReadOrWriteRxListObj(rxRecords, "rxRecords");
    stream.ReadOrWriteDicIntObj(byInt, "byInt");
    stream.ReadOrWriteDicStringObj(byString, "byString");
    stream.ReadOrWriteDicEnumObj(byEnum, "byEnum");
    stream.ReadOrWriteInt(last, "last");
  }
  void Fill() {
    bools.Fill(true, false);
    ints.Fill(std::numeric_limits<int>::min(), 300);
    longs.Fill(std::numeric_limits<int64_t>::max(), -1);
    floats.Fill(-2.5f, 1e7f);
    // Neither number has an exact binary form, so the text has to carry enough digits to give back
    // the same double.
    doubles.Fill(0.1, 1.5e-5);
    strings.Fill("가나다 gold=1 😀", "");
    dates.Fill(DateTime::Of(2024, 2, 29, 23, 59, 58), DateTime());
    enums.Fill(ItemType::unitcard, static_cast<ItemType>(-1));
    record.dayRx = 7;
    records.resize(3);
    records[2].dayRx = 8;
    std::vector<Day> days(1);
    days[0].isClaimedRx = true;
    rxRecords.Assign(std::move(days));
    for (int key : {9, -4, 2}) byInt[key].dayRx = key;
    for (const char* key : {"b", "a", "음악"}) byString[key].dayRx = 1;
    byEnum[ItemType::unitcard].deckItems.emplace_back(5);
    last = 77;
  }
  bool operator==(const Everything& o) const {
    // Records are compared through their bytes. The const_cast is needed because one routine both
    // reads and writes and so takes a changeable object; here it is given a writer.
    auto texts = [](const Everything& all) {
      return Bytes([&](IFileStream& s) { s.ReadOrWriteObj(const_cast<Everything&>(all)); });
    };
    return bools.All() == o.bools.All() && ints.All() == o.ints.All() && longs.All() == o.longs.All() &&
           floats.All() == o.floats.All() && doubles.All() == o.doubles.All() && strings.All() == o.strings.All() &&
           dates.All() == o.dates.All() && enums.All() == o.enums.All() && texts(*this) == texts(o);
  }
};

}  // namespace

TEST(BinaryForm, WritesSingleValuesToTheByte) {
  struct {
    std::string bytes, expected;
  } cases[] = {
      {Bytes([](IFileStream& s) {
         bool v = true;
         s.ReadOrWriteBool(v);
       }),
       "01"},
      {Bytes([](IFileStream& s) {
         int v = 300;
         s.ReadOrWriteInt(v);
       }),
       "2C 01 00 00"},
      {Bytes([](IFileStream& s) {
         int64_t v = 1;
         s.ReadOrWriteLong(v);
       }),
       "01 00 00 00 00 00 00 00"},
      {Bytes([](IFileStream& s) {
         float v = -2.5f;
         s.ReadOrWriteFloat(v);
       }),
       "00 00 20 C0"},
      {Bytes([](IFileStream& s) {
         double v = 1;
         s.ReadOrWriteDouble(v);
       }),
       "00 00 00 00 00 00 F0 3F"},
      {Bytes([](IFileStream& s) {
         auto v = ApplyTargetType::undefined;
         s.ReadOrWriteEnum(v);
       }),
       "FF FF FF FF"},
      {Bytes([](IFileStream& s) {
         // Seconds since 1970 in eight bytes, lowest first: 1704067200 is 0x65920080.
         auto v = DateTime::Of(2024, 1, 1);
         s.ReadOrWriteDateTime(v);
       }),
       "80 00 92 65 00 00 00 00"},
      {Bytes([](IFileStream& s) {
         std::string v;
         s.ReadOrWriteString(v);
       }),
       "00"},
      // These two hold the masking key: when it changes, no older file can be read.
      {Bytes([](IFileStream& s) {
         std::string v = "Hi";
         s.ReadOrWriteString(v);
       }),
       "02 1E 18"},
      {Bytes([](IFileStream& s) {
         // The length counts UTF-8 bytes, not characters, so this one syllable has length 3.
         std::string v = "\uD55C";
         s.ReadOrWriteString(v);
       }),
       "03 ED 94 8A"},
      {Bytes([](IFileStream& s) {
         std::vector<int> v{7, 3};
         s.ReadOrWriteListInt(v);
       }),
       "02 00 00 00 07 00 00 00 03 00 00 00"},
      {Bytes([](IFileStream& s) {
         // An empty map writes version -1 instead of the 1 of Day, then the count 0.
         OrderedMap<int, Day> v;
         s.ReadOrWriteDicIntObj(v);
       }),
       "FF FF FF FF 00 00 00 00"},
  };
  for (const auto& c : cases) EXPECT_EQ(Hex(c.bytes), c.expected);

  // The length goes out in groups of seven bits, lowest first, with the top bit set while more
  // follow. 127 is the largest length that fits one byte, so 128 needs two: 80, then 01.
  std::string longText(128, 'a');
  EXPECT_EQ(Hex(Bytes([&](IFileStream& s) { s.ReadOrWriteString(longText); }).substr(0, 2)), "80 01");
}

TEST(BinaryForm, WritesRecordsToTheByte) {
  // In groups of four bytes, the first text reads version 1, deckUnlockRx 2, page version 1, page
  // count 2, item count 2, items 7 and 3, item count 0. The version of the elements stands once
  // per container, not before each element. In the second text a day is a four-byte key, one byte
  // for the flag and four for the number.
  Player player;
  EXPECT_EQ(Hex(Bytes([&](IFileStream& s) { player.Decks(s); })),
            "01 00 00 00 02 00 00 00 01 00 00 00 02 00 00 00 02 00 00 00 07 00 00 00 03 00 00 00 00 00 00 00");
  EXPECT_EQ(Hex(Bytes([&](IFileStream& s) { player.Days(s); })),
            "01 00 00 00 02 00 00 00 01 00 00 00 01 01 00 00 00 02 00 00 00 00 02 00 00 00");
}

TEST(TextForm, WritesTheLinesOfTheCloudSave) {
  Player player;
  std::string text;
  FileStream_textWriter stream(text);
  player.Decks(stream);
  player.Days(stream);
  stream.ReadOrWriteObj(player.reward, "reward");
  EXPECT_EQ(
      text,
      "version=1\ndeckUnlockRx=2\ndecks[2]\n\tversion=1\n\tarrayElement_0\n\t\tdeckItems=[7,3]\n"
      "\tarrayElement_1\n\t\tdeckItems=[]\n"
      "attendances{2}\n\tversion=1\n\t1\n\t\tisClaimedRx=True\n\t\tdayRx=1\n\t2\n\t\tisClaimedRx=False\n\t\tdayRx=2\n"
      "reward\n\tversion=1\n\tisClaimedRx=False\n\tdayRx=3\n");
  int number = 1;
  EXPECT_THROW(stream.ReadOrWriteInt(number), std::exception) << "only this form needs names";
}

TEST(FileStreams, GiveBackEveryKindOfField) {
  Everything written, fromBytes, fromText;
  written.Fill();
  std::string bytes = Bytes([&](IFileStream& s) { s.ReadOrWriteObj(written, "all"); });
  FileStream_binaryReader binary(bytes);
  binary.ReadOrWriteObj(fromBytes);
  EXPECT_TRUE(fromBytes == written);
  EXPECT_TRUE(binary.Rest().empty());

  StringStream text;
  FileStream_textWriter writer(text.GetWriter());
  writer.ReadOrWriteObj(written, "all");
  FileStream_textReader reader(text.GetReader());
  reader.ReadOrWriteObj(fromText);
  EXPECT_TRUE(fromText == written) << text.GetString();
}

TEST(FileStreams, PutNewObservablesInPlace) {
  Player player;
  std::string bytes = Bytes([&](IFileStream& s) { player.Decks(s); });
  Subscriptions subs;
  int heard = 0;
  player.deckUnlockRx = 9;
  // The read puts a new Rx in the place of the old one, so this subscriber hears neither the read
  // that gives 2 nor the later change to 3.
  player.deckUnlockRx.OnChange(subs, [&] { ++heard; });
  FileStream_binaryReader stream(bytes);
  player.Decks(stream);
  EXPECT_EQ(player.deckUnlockRx.Get(), 2);
  player.deckUnlockRx = 3;
  EXPECT_EQ(heard, 0);
}

TEST(BinaryForm, RefusesDamagedData) {
  Everything all;
  all.Fill();
  std::string bytes = Bytes([&](IFileStream& s) { s.ReadOrWriteObj(all); });
  // Cuts the data at each length short of the full one, so the end falls between fields as well as
  // inside them.
  for (size_t length = 0; length < bytes.size(); ++length) {
    FileStream_binaryReader stream(std::string_view(bytes).substr(0, length));
    ASSERT_THROW(stream.ReadOrWriteObj(all), std::exception) << "cut after " << length;
  }

  auto read = [](std::string data, auto routine) {
    FileStream_binaryReader stream(data);
    routine(stream);
  };
  std::vector<int> list{1};
  OrderedMap<int, Day> map;
  std::string text;
  DateTime date;
  // As a count, huge is 2147483647 with the lowest byte first. The length of two is given because
  // a plain literal would end at its first zero byte.
  std::string huge = "\xFF\xFF\xFF\x7F", two("\2\0\0\0", 4), zero(4, '\0');
  EXPECT_THROW(read(huge + "abc", [&](auto& s) { s.ReadOrWriteListInt(list); }), std::exception);
  EXPECT_EQ(list, std::vector<int>{1}) << "a field that fails to read keeps what it had";
  EXPECT_THROW(read(two + two + zero + "\1" + zero + zero + "\1" + zero, [&](auto& s) { s.ReadOrWriteDicIntObj(map); }),
               std::exception)
      << "a key twice";
  // Five groups of seven bits already exceed a 32-bit length, and the fifth still announces
  // another.
  EXPECT_THROW(read("\xFF\xFF\xFF\xFF\xFF\1", [&](auto& s) { s.ReadOrWriteString(text); }), std::exception);
  EXPECT_THROW(read("\xFF\xFF\xFF\xFF\xFF\xFF\xFF\x7F", [&](auto& s) { s.ReadOrWriteDateTime(date); }), std::exception);
  read("\xFE\xFF\xFF\xFF", [&](auto& s) { s.ReadOrWriteListInt(list); });
  EXPECT_TRUE(list.empty()) << "a negative count is none";
}

TEST(TextForm, ReadsByOrderAndRefusesWhatDoesNotParse) {
  auto read = [](const std::string& text) {
    Player player;
    FileStream_textReader stream{LineReader(text)};
    player.Days(stream);
    return std::move(player.attendances);
  };
  // Only order and values count: the names are made up, the tabs are too many, the lines end in
  // \r\n, and true is in lower case.
  auto days = read("anything{1}\r\nversion=1\r\n\t\t\t\t5\r\nother name=true\r\n = 12 \r\n");
  ASSERT_TRUE(days.Contains(5));
  EXPECT_EQ(days.Find(5)->dayRx.Get(), 12);
  // Among these are braces in the wrong order, yes for a flag, a missing second field, a number
  // one above the largest int, and a key given twice.
  for (const char* text :
       {"", "a", "a{1}", "a{x}", "a}{", "a{1}\nversion=1\n1\na=yes\nb=1", "a{1}\nversion=1\n1\na=True",
        "a{1}\nversion=1\n1\na=True\nb=2147483648", "a{2}\nversion=1\n1\na=True\nb=2\n1\na=True\nb=2\n"})
    EXPECT_THROW(read(text), std::exception) << text;
}

TEST(TextForm, KeepsFieldsApartWhateverATextHolds) {
  // Each line-end character becomes a space, hence the two spaces in the expected name. If they
  // stayed, lines=1 would be a line of its own and would be read as the value of other.
  std::string name = "two\r\nlines=1", other = "x", text;
  FileStream_textWriter writer(text);
  writer.ReadOrWriteString(name, "name");
  writer.ReadOrWriteString(other, "other");
  FileStream_textReader reader{LineReader(text)};
  reader.ReadOrWriteString(name);
  reader.ReadOrWriteString(other);
  EXPECT_EQ(name, "two  lines=1");
  EXPECT_EQ(other, "x");
}
