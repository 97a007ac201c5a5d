/*
 * Checks which parts of a frame Changes finds to draw again. Draw paints a ground and a square,
 * hands them to Find together with the frame before, which Changes remembers, and Places lists the
 * areas that came out. Areas are made of tiles of 32 pixels, so the expected places are multiples
 * of 32.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Changes.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Frames of 256 x 128 pixels: thirty-two tiles.
struct ChangesTest : testing::Test {
  // Gives the white page opaque pixels before the first frame is compared.
  ChangesTest() { brush.SheetOf(Pages::White(0).page).Put(0, 0, {8, 8, std::vector<uint32_t>(64, 0xffffffff)}); }

  /// A grey ground, and on it a white square of ten pixels within a clip. What `above` draws lies over them.
  void Draw(Vec2 square, const Rect& clip = all, const std::function<void(Painter&)>& above = [](Painter&) {}) {
    Painter painter;
    painter.Begin({}, all);
    painter.Fill(all, Color::Hex(0x808080));
    painter.PushClip(clip);
    painter.Fill({square, square + Vec2{10, 10}}, Color::Hex(0xffffff));
    painter.PopClip();
    above(painter);
    painter.End();
    changes.Find(painter, {256, 128}, brush);
  }
  /// Where the square is seen to move from the second tile to the fifth, both in the first row.
  std::vector<Rect> SeenBelow(const std::function<void(Painter&)>& above) {
    // This call only sets the frame to compare with; the places come from the second. The square
    // covers 40 to 50, in the tile from 32 to 64, then 140 to 150, in the tile from 128 to 160.
    Draw({40, 10}, all, above);
    Draw({140, 10}, all, above);
    return Places();
  }
  std::vector<Rect> Places() const {
    std::vector<Rect> places;
    for (const Brush::Area& area : changes.Areas()) places.push_back(area.place);
    return places;
  }

  static constexpr Rect all{{0, 0}, {256, 128}};
  Brush brush;
  Changes changes;
};

}  // namespace

TEST_F(ChangesTest, TheFirstFrameIsDrawnAsAWhole) {
  Draw({70, 10});
  EXPECT_THAT(Places(), ElementsAre(all));
  // Two quads of four vertices, the ground and the square.
  EXPECT_EQ(changes.Vertices().size(), 8u);
}

TEST_F(ChangesTest, AnEqualFrameTakesNothing) {
  Draw({70, 10});
  Draw({70, 10});
  EXPECT_THAT(Places(), IsEmpty());
  EXPECT_THAT(changes.Batches(), IsEmpty());
}

TEST_F(ChangesTest, WhatMovesIsDrawnWhereItWasAndWhereItIs) {
  Draw({70, 10});
  Draw({200, 70});
  EXPECT_THAT(Places(), ElementsAre(Rect{{64, 0}, {96, 32}}, Rect{{192, 64}, {224, 96}}));
  // Two grounds and one square are three quads, 3 * 4 = 12.
  EXPECT_EQ(changes.Vertices().size(), 12u) << "the ground in both places, the square in one";
}

TEST_F(ChangesTest, AClipThatMovesUncovers) {
  // The square from 70 to 80 stays where it is, but three more columns of it show, from 75 to 78.
  Draw({70, 10}, {{0, 0}, {75, 128}});
  Draw({70, 10}, {{0, 0}, {78, 128}});
  EXPECT_THAT(Places(), ElementsAre(Rect{{64, 0}, {96, 32}}));
}

TEST_F(ChangesTest, WhatIsHiddenTakesNothing) {
  const Rect second{{32, 0}, {64, 32}}, fifth{{128, 0}, {160, 32}};
  auto fill = [](const Rect& area, float alpha) {
    return [=](Painter& painter) { painter.Fill(area, Color::Hex(0xff0000, alpha)); };
  };
  EXPECT_THAT(SeenBelow(fill(all, 1)), IsEmpty());
  EXPECT_THAT(SeenBelow(fill(all, 0.9f)), ElementsAre(second, fifth));
  // The cover ends at 128, just where the fifth tile begins.
  EXPECT_THAT(SeenBelow(fill({{0, 0}, {128, 128}}, 1)), ElementsAre(fifth));
  // The square itself is hidden, but the cover ends half a pixel before the tile does at 160, and
  // a tile counts as hidden only when it is covered wholly.
  EXPECT_THAT(SeenBelow(fill({{0, 0}, {159.5f, 128}}, 1)), ElementsAre(fifth)) << "a line of it shows";

  Pixels pixels{256, 128, std::vector<uint32_t>(256 * 128, 0xff0000ff)};
  // Row 20, column 50 lies in the tile from 32 to 64. One clear pixel is enough for that tile to
  // be drawn.
  pixels.data[20 * 256 + 50] = 0;  // a hole above the second tile
  const TexturePart picture = Pages::PutAlone(256, 128, {});
  brush.SheetOf(picture.page).Put(0, 0, pixels);
  EXPECT_THAT(
      SeenBelow([&](Painter& painter) { painter.DrawQuad(picture, {Vec2{0, 128}, {256, 128}, {256, 0}, {0, 0}}); }),
      ElementsAre(second));
  Pages::GiveUpAll();
}
