/*
 * Checks how pictures are found by their address and how their drawings become pixels. RasterFor
 * gives the pixels for a wanted scale, but it may return ones of another scale while a size is
 * still changing or a page is not yet filled. The tests play the part of the renderer: they let
 * frames pass, take the waiting uploads and tell when a page is filled. Pages are shared, so what
 * is asked of them concerns the newest upload.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/draw/Catalogue.h"
#include "engine/draw/Picture.h"
#include "engine/draw/PictureData.h"

// Lets one frame pass. How long a size has stayed is told by the frames between the requests.
static void EndFrame() { Pages::Tidy({1920, 1080}); }

TEST(Picture, KnowsItsSizeWithoutARenderer) {
  Picture panel = Picture::Load("ui/panel");
  EXPECT_EQ(panel.Size(), (Vec2{180, 180}));
  EXPECT_EQ(panel.Slices().left, 56);
  // Loading the same address twice gives pictures that are equal.
  EXPECT_EQ(panel, Picture::Load("ui/panel"));
}

TEST(Picture, AMissingOneIsLoggedOnceAndEmpty) {
  std::vector<std::string> lines;
  LogSink before = SetLogSink([&](LogLevel, const std::string& line) { lines.push_back(line); });
  EXPECT_FALSE(Picture::Exists("ui/pannel"));
  // Six attempts at three addresses give three lines, as each address is logged at its first
  // failure only. Asking whether a picture exists logs nothing.
  for (int i = 0; i < 2; ++i) {
    EXPECT_FALSE(Picture::Load("ui/pannel"));
    EXPECT_FALSE(Picture::Load("../secret.png"));
    EXPECT_FALSE(Picture::Load("/etc/logo.svg"));
  }
  // Put back before the first ASSERT, which leaves the test when it fails. The sink writes into a
  // local list and must not outlive it.
  SetLogSink(before);
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_NE(lines[0].find("ui/pannel"), std::string::npos);
  EXPECT_NE(lines[1].find("is no name of a file"), std::string::npos);
}

TEST(Picture, EveryAddressOfTheCatalogueIsServed) {
  for (const std::string& address : Catalogue::Get().Addresses()) {
    Picture picture = Picture::Load(address);
    // Stops here, as an empty picture has no size worth asking for.
    ASSERT_TRUE(picture) << address;
    EXPECT_GT(picture.Size().x * picture.Size().y, 0) << address;
  }
}

TEST(Picture, LayersKeepTheirOwnColours) {
  const SvgDrawing& drawing =
      Picture::Load("sprite-ui/currency/resource_icon_item_resource_powerstone_def.png").GetData()->drawing;
  EXPECT_EQ(drawing.box.Size(), (Vec2{96, 96}));
  // Names within a layer get the number of the layer in front, so two layers that use the same
  // name don't take each other's colours.
  EXPECT_NE(drawing.content.find("url(#0.red)"), std::string::npos);
  EXPECT_NE(drawing.content.find("url(#1.sky-flat)"), std::string::npos);
  EXPECT_EQ(drawing.content.find("#e5433c"), std::string::npos) << "the stone took another colour than its own red";
}

TEST(Picture, IsDrawnAnewForASizeThatStays) {
  Picture icon = Picture::FromSvg("<rect/>", {{0, 0}, {96, 96}});
  auto made = [&](float scale) { return icon.GetData()->RasterFor(scale, 1).scale; };
  EXPECT_EQ(made(0.1f), 1) << "a popup opens small and will be large";
  // Each scale lasts for one frame only, so none counts as a size that stays.
  for (float scale = 0.2f; scale < 1.1f; scale += 0.1f, EndFrame())
    for (int copy = 0; copy < 10; ++copy) EXPECT_EQ(made(scale), 1) << "while they grow";
  // Both sizes are asked for in each of ten frames, so each gets pixels of its own and neither
  // pushes the other out.
  for (int i = 0; i < 10; ++i, EndFrame()) made(1.5f), made(0.3f);
  EXPECT_EQ(made(1.5f), 1.5f);
  EXPECT_EQ(made(0.3f), 0.3f) << "in two sizes at once";
  EXPECT_EQ(made(1), 1);
}

TEST(Picture, ALargeOneIsStretchedUntilItIsDrawnAnew) {
  Picture map = Picture::FromSvg("<rect/>", {{0, 0}, {1000, 1000}});
  auto made = [&] { return map.GetData()->RasterFor(2, 1).scale; };
  map.GetData()->RasterFor(1, 1);
  // The larger pixels are waiting to be uploaded. Until their page is filled, the ones of scale 1
  // are stretched, so that nothing empty is shown.
  for (int i = 0; i < 10; ++i, EndFrame()) EXPECT_EQ(made(), 1);
  // The newest upload is the one for scale 2. Telling that its page is filled stands for what a
  // renderer does.
  Pages::TellFilled(Pages::TakeUploads().back().page);
  EXPECT_EQ(made(), 2);
}

TEST(Picture, ALargeOneCanBeMadeBeforeItIsShown) {
  Picture map = Picture::FromSvg("<rect/>", {{0, 0}, {1000, 1000}});
  // At this scale the picture would be 5000 pixels wide, yet its page is no larger than any other.
  map.GetData()->MakeAhead(5);
  const int page = Pages::TakeUploads().back().page;
  EXPECT_EQ(Pages::SizeOf(page).width, Pages::side) << "not every graphics card takes more";
  Pages::TellFilled(page);
  EXPECT_EQ(map.GetData()->RasterFor(5, 1).part.page, page);
  // True means that the pixels are ready. After all pages are given up they aren't, and the same
  // call starts them again.
  EXPECT_TRUE(map.GetData()->MakeAhead(5));
  Pages::GiveUpAll();
  EXPECT_FALSE(map.GetData()->MakeAhead(5)) << "it is made anew";
}

TEST(Picture, KeepsItsEdgeClearWhereTheDrawingReachesOverIt) {
  // The box of 4 x 3 becomes 8 x 6 pixels with one more on each side, so 10 x 8. The red square
  // reaches far beyond the box and has to be cut off there, as the edge is drawn along with the
  // picture.
  Pixels pixels = Svg::Draw("<rect x='-9' y='-9' width='99' height='99' fill='#f00'/>", {{0, 0}, {4, 3}}, 8, 6, 1);
  ASSERT_EQ(pixels.data.size(), 10u * 8);
  for (int y = 0; y < 8; ++y)
    for (int x = 0; x < 10; ++x) {
      bool isEdge = x == 0 || x == 9 || y == 0 || y == 7;
      EXPECT_EQ(pixels.data[static_cast<size_t>(y * 10 + x)], isEdge ? 0 : 0xff0000ff) << x << " " << y;
    }
}
