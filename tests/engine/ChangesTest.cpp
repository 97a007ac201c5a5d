#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Changes.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Frames of 256 x 128 pixels: eight tiles.
struct ChangesTest : testing::Test {
  /// A grey ground, and on it a white square of ten pixels within a clip.
  void Draw(Vec2 square, const Rect& clip = {{0, 0}, {256, 128}}) {
    Painter painter;
    painter.Begin({}, {{0, 0}, {256, 128}});
    painter.Fill({{0, 0}, {256, 128}}, Color::Hex(0x808080));
    painter.PushClip(clip);
    painter.Fill({square, square + Vec2{10, 10}}, Color::Hex(0xffffff));
    painter.PopClip();
    painter.End();
    changes.Find(painter, {256, 128});
  }
  Changes changes;
};

}  // namespace

TEST_F(ChangesTest, TheFirstFrameIsDrawnAsAWhole) {
  Draw({70, 10});
  EXPECT_THAT(changes.Areas(), ElementsAre(Rect{{0, 0}, {256, 128}}));
  EXPECT_EQ(changes.Vertices().size(), 8u);
}

TEST_F(ChangesTest, AnEqualFrameTakesNothing) {
  Draw({70, 10});
  Draw({70, 10});
  EXPECT_THAT(changes.Areas(), IsEmpty());
  EXPECT_THAT(changes.Batches(), IsEmpty());
}

TEST_F(ChangesTest, WhatMovesIsDrawnWhereItWasAndWhereItIs) {
  Draw({70, 10});
  Draw({200, 70});
  EXPECT_THAT(changes.Areas(), ElementsAre(Rect{{64, 0}, {128, 64}}, Rect{{192, 64}, {256, 128}}));
  EXPECT_EQ(changes.Vertices().size(), 12u) << "the ground in both places, the square in one";
}

TEST_F(ChangesTest, AClipThatMovesUncovers) {
  Draw({70, 10}, {{0, 0}, {75, 128}});
  Draw({70, 10}, {{0, 0}, {78, 128}});
  EXPECT_THAT(changes.Areas(), ElementsAre(Rect{{64, 0}, {128, 64}}));
}
