/*
 * Checks what a Painter hands on for drawing, without any graphics card: the corners, colours and
 * order of its quads, and the batches with their clips. TestPainter sets up a small surface and
 * turns the finished vertices back into units, so tests can state areas as they were painted. A
 * quad is four vertices in a row. Painting has to be ended before the batches are read. The last
 * test puts letters on the shared pages directly.
 */
#include <gtest/gtest.h>

#include "engine/draw/Pages.h"
#include "engine/draw/Painter.h"

namespace {

/// Paints on 200 x 100 pixels, one for each unit, with the origin in the middle.
struct TestPainter : Painter {
  // Units go upwards from the middle, pixels downwards from the upper left corner. The point (10,
  // 12) becomes the pixel (110, 38).
  TestPainter() { Begin({{1, 0}, {0, -1}, {100, 50}}, {{0, 0}, {200, 100}}); }

  /// What the quads cover, in units.
  std::vector<Rect> Areas() {
    End();
    std::vector<Rect> areas;
    for (size_t i = 0; i < Vertices().size(); i += 4) {
      // The first and the third vertex are opposite corners. Taking 100 from x and y from 50
      // undoes the transform from above.
      const Vertex &from = Vertices()[i], &to = Vertices()[i + 2];
      areas.push_back({{from.x - 100, 50 - from.y}, {to.x - 100, 50 - to.y}});
    }
    return areas;
  }
};

Picture Square(const Picture::Slice& slice = {}) { return Picture::FromSvg("<rect/>", {{0, 0}, {40, 40}}, slice); }

}  // namespace

TEST(Painter, KeepsTheCornersOfASlicedPicture) {
  TestPainter painter;
  // The slices are left, top, right and bottom. The middle so reaches from 10 to 100 - 10 and from
  // 12 to 50 - 8.
  painter.Draw(Square({10, 8, 10, 12}), Rect{{0, 0}, {100, 50}});
  std::vector<Rect> areas = painter.Areas();
  ASSERT_EQ(areas.size(), 9u);
  EXPECT_EQ(areas[4], (Rect{{10, 12}, {90, 42}})) << "the middle takes what the corners leave";
  EXPECT_EQ(areas[0], (Rect{{-1, -1}, {10, 12}})) << "with the clear pixel around it";

  TestPainter small;
  // The corners want 10 + 10 but have only 10, so each is narrowed to 5. Two columns of three rows
  // are left.
  small.Draw(Square({10, 10, 10, 10}), Rect{{0, 0}, {10, 30}});
  areas = small.Areas();
  ASSERT_EQ(areas.size(), 6u) << "there is no room for a middle column";
  EXPECT_EQ(areas[0].max.x, 5);

  TestPainter ribbon;
  ribbon.Draw(Square({10, 0, 10, 0}), Rect{{0, 0}, {100, 80}});
  EXPECT_EQ(ribbon.Areas()[4], (Rect{{20, 0}, {80, 80}})) << "twice as high, so its ends are twice as wide";
}

TEST(Painter, DrawsAPartOfAPictureInItsPlace) {
  TestPainter painter;
  // The part is given in shares of the picture, here its left half. The clear pixel is added at
  // the outer edges but not at the cut, so the quad is 1 + 20 pixels wide, on the page too.
  painter.DrawPart(Square(), {{0, 0}, {40, 40}}, {{0, 0}, {0.5f, 1}});
  EXPECT_EQ(painter.Areas()[0], (Rect{{-1, -1}, {20, 41}}));
  float left = painter.Vertices()[0].u, right = painter.Vertices()[1].u;
  EXPECT_NEAR((right - left) * Pages::side, 21, 1e-3);
}

TEST(Painter, ClipsLieWithinEachOther) {
  TestPainter painter;
  painter.PushClip({{-50, -50}, {0, 50}});
  // What is left is the overlap, from -10 to 0 and from 0 to 50, which is 90 to 100 and 0 to 50 in
  // pixels.
  painter.PushClip({{-10, 0}, {50, 50}});
  painter.Fill({{-5, 5}, {5, 10}}, {});
  EXPECT_FALSE(painter.IsVisible({{1, 1}, {50, 50}}));
  painter.PopClip();
  painter.PopClip();
  painter.Fill({{-5, 5}, {5, 10}}, {});
  painter.End();
  ASSERT_EQ(painter.Batches().size(), 2u);
  EXPECT_EQ(painter.Batches()[0].clip, (Rect{{90, 0}, {100, 50}}));
  EXPECT_EQ(painter.Batches()[1].clip, (Rect{{0, 0}, {200, 100}}));
}

TEST(Painter, LooksMultiply) {
  TestPainter painter;
  painter.PushLook({.color = {0.5f, 1, 1, 0.5f}, .grey = 1});
  painter.Fill({{0, 0}, {1, 1}}, {1, 0, 1, 0.5f});
  painter.PopLook();
  painter.Fill({{0, 0}, {1, 1}}, {0, 0, 0, 1});
  painter.Fill({{0, 0}, {1, 1}}, {1, 1, 1, 0});
  painter.End();
  ASSERT_EQ(painter.Vertices().size(), 8u) << "what is fully clear isn't drawn";
  // Each channel is multiplied: red 0.5 * 1 gives 80, green 0, blue ff, and alpha 0.5 * 0.5 gives
  // 40. The order from the highest byte is alpha, blue, green, red.
  EXPECT_EQ(painter.Vertices()[0].color, 0x40ff0080u);
  // The grey of the look travels in the highest byte of the second colour, and it is 0 again after
  // the look is popped.
  EXPECT_EQ(painter.Vertices()[0].added >> 24, 127u);
  EXPECT_EQ(painter.Vertices()[4].color, 0xff000000u);
  EXPECT_EQ(painter.Vertices()[4].added, 0u);
}

TEST(Painter, BringsGroupsIntoTheirOrder) {
  TestPainter painter;
  // The mark is the left edge of the quad, by which it can be told apart after sorting.
  auto fill = [&](float mark) { painter.Fill({{mark, 0}, {mark + 1, 1}}, {}); };
  painter.PushGroup(2, 0);
  fill(5);
  painter.PushGroup(1, 7);  // inside the other, but for itself
  fill(2);
  painter.PopGroup();
  fill(6);
  painter.PopGroup();
  painter.PushGroup(1, -3);
  fill(1);
  painter.PopGroup();
  painter.PushGroup(1, 7);
  fill(3);
  painter.PopGroup();
  std::vector<float> marks;
  for (const Rect& area : painter.Areas()) marks.push_back(area.min.x);
  // Groups are sorted by their first number, then by the second. A group within another is sorted
  // for itself, and those with equal numbers keep the order in which they were painted.
  EXPECT_EQ(marks, (std::vector<float>{1, 2, 3, 5, 6}));
  EXPECT_EQ(painter.Batches().size(), 1u) << "one page, one clip: one call";
}

TEST(Pages, LettersTakePlacesThatDontOverlap) {
  Pages::GiveUpAll();  // all shall have room on the first one
  std::vector<Rect> places;
  // Widths and heights below run from 20 to 99, so this is enough for the largest letter.
  const std::vector<uint8_t> coverage(100 * 100, 255);
  for (int i = 0; i < 600; ++i) {
    TexturePart part = Pages::PutLetter(20 + i * 37 % 80, 20 + i * 53 % 80, coverage.data());
    // Places can be compared only within one page. The count at the end makes sure that most
    // letters did land on this one.
    if (part.page != 0) continue;
    for (const Rect& other : places) ASSERT_FALSE(part.uv.Overlaps(other));
    places.push_back(part.uv);
  }
  EXPECT_GT(places.size(), 500u);
}
