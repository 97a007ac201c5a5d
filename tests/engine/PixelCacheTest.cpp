/*
 * Checks that a picture drawn once comes from the cache afterwards, and that a damaged file or a
 * folder that can't be used costs no more than another drawing. The tests go through IsDrawn(),
 * which asks for a picture and learns from its own callback whether it had to be made. The cache's
 * folder is static state, so the fixture points it at a folder of this process and away again
 * before deleting that.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/Files.h"
#include "engine/draw/PixelCache.h"

namespace fs = std::filesystem;

namespace {

struct PixelCacheTest : testing::Test {
  PixelCacheTest() { PixelCache::SetFolder(root); }
  ~PixelCacheTest() override {
    PixelCache::SetFolder({});
    fs::remove_all(root);
  }

  /// Whether it had to be drawn. Whatever happens, it must look as it should.
  bool IsDrawn(const std::string& text, int side = 100) {
    bool isDrawn = false;
    Pixels picture{side, side, {}};
    // The pattern depends on the size and the first letter, so "map" and "title" can't be taken
    // for each other unnoticed.
    for (int i = 0; i < side * side; ++i) picture.data.push_back(static_cast<uint32_t>(i / 7) * text.front());
    const Pixels got = PixelCache::Get(text, side, side, [&] { return isDrawn = true, picture; });
    EXPECT_EQ(got.width, side);
    EXPECT_EQ(got.data, picture.data) << text;
    return isDrawn;
  }
  std::vector<fs::path> Kept() const { return {fs::directory_iterator(root), fs::directory_iterator()}; }

  const fs::path root = fs::temp_directory_path() / fmt::format("pixels-{}", getpid());
};

}  // namespace

TEST_F(PixelCacheTest, ADrawingIsMadeOnceForEachSize) {
  EXPECT_TRUE(IsDrawn("map"));
  EXPECT_FALSE(IsDrawn("map"));
  EXPECT_TRUE(IsDrawn("map", 50));
  EXPECT_TRUE(IsDrawn("title"));
  EXPECT_FALSE(IsDrawn("map"));
}

TEST_F(PixelCacheTest, WhatIsNotWholeIsMadeAnew) {
  IsDrawn("map");
  const fs::path file = Kept().at(0);
  const std::string whole = *Files::Read(file);
  std::string changed = whole;
  changed[whole.size() / 2] ^= 1;
  // Empty, one byte short, and of the right length with one bit flipped: a check of the length
  // alone would miss the last.
  for (const std::string& damaged : {std::string(), whole.substr(0, whole.size() - 1), changed}) {
    Files::Write(file, damaged);
    EXPECT_TRUE(IsDrawn("map"));
    EXPECT_FALSE(IsDrawn("map")) << "the good one has taken its place";
  }
}

TEST_F(PixelCacheTest, NothingButTimeIsLostWhereNothingCanBeKept) {
  Files::Write(root, "a file in the folder's place");
  EXPECT_TRUE(IsDrawn("map"));
  EXPECT_TRUE(IsDrawn("map"));
}

TEST_F(PixelCacheTest, ADiskThatIsNearlyFullIsLeftToTheSaves) {
  // The limit is twice what the disk has free. The parent is asked because space() fails for a
  // path that doesn't exist.
  PixelCache::SetFolder(root, 2 * fs::space(root.parent_path()).available);
  EXPECT_TRUE(IsDrawn("map"));
  EXPECT_TRUE(IsDrawn("map"));
}

TEST_F(PixelCacheTest, TheLongestUnusedGoFirst) {
  for (const char* text : {"a", "b", "c"}) IsDrawn(text);
  uintmax_t bytes = 0;
  for (const fs::path& file : Kept()) {
    bytes += fs::file_size(file);
    // An hour back puts these uses clearly before the next ones, however coarse the file times
    // are.
    fs::last_write_time(file, fs::last_write_time(file) - std::chrono::hours(1));
  }
  fs::create_directory(root / "somebody else's");  // stays
  IsDrawn("a");
  PixelCache::SetFolder(root, bytes);
  IsDrawn("d");
  // The limit is what a, b and c took together. The foreign folder is one of the three entries
  // counted here, so at most two pictures are left: a, which was used again, and d.
  EXPECT_LE(Kept().size(), 3u);
  EXPECT_FALSE(IsDrawn("a"));
  EXPECT_FALSE(IsDrawn("d"));
}
