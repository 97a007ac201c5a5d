/*
 * Draws one quad with Brush onto a row of ten pixels and compares the lowest byte of each. The
 * page holds a known ramp, so the numbers tell which column was read and how strongly the vertex
 * colour dimmed it.
 */
#include <gtest/gtest.h>

#include "engine/draw/Brush.h"

namespace {

/// A page that becomes lighter from left to right, and what it looks like on ten pixels in a row.
struct BrushTest : testing::Test {
  BrushTest() {
    Pixels pixels{10, 10, {}};
    // The lowest byte is 20 times the column, from 0 to 180, and the highest byte keeps each pixel
    // opaque.
    for (uint32_t i = 0; i < 100; ++i) pixels.data.push_back(0xff000000 + 20 * (i % 10));
    page = Pages::PutAlone(10, 10, {}).page;
    brush.SheetOf(page).Put(0, 0, pixels);
  }
  // Pages outlive a Brush, so they are given up here.
  ~BrushTest() override { Pages::GiveUpAll(); }

  std::vector<uint32_t> Draw(const std::vector<Painter::Vertex>& quad) {
    Workers workers;
    Pixels shown{10, 1, std::vector<uint32_t>(10)};
    const Rect all{{0, 0}, {10, 1}};
    brush.Draw(quad, {{page, all, 0, 4}}, {{all, 0, 1}}, shown, workers);
    for (uint32_t& pixel : shown.data) pixel &= 255;
    return shown.data;
  }

  static constexpr uint32_t white = 0xffffffff;
  int page;
  Brush brush;
};

}  // namespace

TEST_F(BrushTest, APictureCanBeMirrored) {
  using Row = std::vector<uint32_t>;
  EXPECT_EQ(Draw({{0, 0, 0, 0, white}, {10, 0, 1, 0, white}, {10, 10, 1, 1, white}, {0, 10, 0, 1, white}}),
            (Row{0, 20, 40, 60, 80, 100, 120, 140, 160, 180}));
  // Only the x places are swapped. The left pixel now reads the last column, 180.
  EXPECT_EQ(Draw({{10, 0, 0, 0, white}, {0, 0, 1, 0, white}, {0, 10, 1, 1, white}, {10, 10, 0, 1, white}}),
            (Row{180, 160, 140, 120, 100, 80, 60, 40, 20, 0}));
}

TEST_F(BrushTest, ColoursRunFromCornerToCorner) {
  // 0.95 of ten columns is 9.5, the middle of the column that holds 180.
  const float light = 0.95f;  // the lightest pixels of the page
  const std::vector<uint32_t> row = Draw({{0, 0, light, 0, 0xff000000},
                                          {10, 0, light, 0, white},
                                          {10, 10, light, 1, white},
                                          {0, 10, light, 1, 0xff000000}});
  // Colour is taken at the middle of a pixel: 0.5 of 10 gives 0.05 * 180 = 9, and 9.5 of 10 gives
  // 171.
  EXPECT_EQ(row.front(), 9u);  // a twentieth of 180
  EXPECT_EQ(row.back(), 171u);
}
