/*
 * Draws whole frames, saves them as images and compares single pixels, to check how colours are
 * mixed and what happens to pictures when their texture pages grow or are emptied. The fixture
 * empties the pages, sets a window of half the usual size and puts Colours on the stage; a Shot
 * then takes the image, and At() reads it by places on the canvas. Pages and window size are
 * shared with other tests, so the first are emptied before each test and the second is set back
 * after it.
 */
#include <SDL_image.h>

#include <filesystem>

#include "engine/core/Clock.h"
#include "engine/draw/Pages.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Stage.h"
#include "engine/test/TestWorld.h"

namespace {

class Colours : public Component {
  // White, so that what is seen comes from the tint and the effects alone.
  Picture white = Picture::FromSvg("<rect width='10' height='10' fill='#ffffff'/>", {{0, 0}, {10, 10}});

 public:
  void OnDraw(Painter& painter) override {
    // In the window of 960 by 540 a square is only 5 pixels wide, so the tests look at its middle.
    auto square = [](float x) { return Rect{{x, 0}, {x + 10, 10}}; };
    painter.Fill({{-50, -50}, {50, 50}}, Color::Hex(0x404040));
    painter.Fill(square(-50), Color::Hex(0xff8000));
    painter.Fill(square(-40), Color::Hex(0xffffff, 0.5f));
    painter.Draw(white, square(-30), {.color = Color::Hex(0x0000ff), .grey = 1});
    painter.Draw(white, square(-20), {.color = Color::Hex(0x200000), .additive = true});
    painter.Draw(white, square(-10), {.color = Color::Hex(0x000000), .added = Color::Hex(0xffffff, 0.5f)});
    painter.PushClip(square(0));
    painter.Fill({{-50, -50}, {50, 50}}, Color::Hex(0x00ff00));
    painter.PopClip();
  }
};
COMPONENT(Colours);

/// Shows what lies on the first page where nothing was put.
class FreePlace : public Component {
 public:
  void OnDraw(Painter& painter) override {
    // Lies over the green square of Colours, which comes through where the page is empty.
    painter.DrawQuad(TexturePart{0, {{0.5f, 0.1f}, {0.6f, 0.2f}}}, {Vec2{0, 0}, {10, 0}, {10, 10}, {0, 10}});
  }
};
COMPONENT(FreePlace);

/// Fills the window.
class Map : public Component {
 public:
  Picture picture = Picture::FromSvg("<rect width='1920' height='1080' fill='#ff00ff'/>", {{0, 0}, {1920, 1080}});
  void OnDraw(Painter& painter) override { painter.Draw(picture, Rect{{-960, -540}, {960, 540}}); }
};
COMPONENT(Map);

/// A shot to look at, by places on the canvas.
class Shot {
 public:
  Shot() {
    // Other runs of the tests draw at the same time.
    std::string file = std::filesystem::temp_directory_path() / fmt::format("keepwarden-shot-{}.png", getpid());
    Stage::Shot(file);
    SDL_Surface* loaded = IMG_Load(file.c_str());
    // This format has its bytes in the order red, green, blue, alpha on every machine, as At()
    // needs them.
    surface_ = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(loaded);
    std::filesystem::remove(file);
  }
  // A copy would free the same surface a second time.
  Shot(const Shot&) = delete;
  ~Shot() { SDL_FreeSurface(surface_); }

  Vec2 Size() const { return {static_cast<float>(surface_->w), static_cast<float>(surface_->h)}; }
  std::string At(float x, float y) const {
    // The conversion goes by the current window, so a shot has to be read before the window
    // changes its size.
    Vec2 pixel = Stage::ToPixel({x, y});
    // Rows are `pitch` bytes apart, which may be more than four times the width.
    auto* row = static_cast<uint8_t*>(surface_->pixels) + static_cast<int>(pixel.y) * surface_->pitch;
    auto* bytes = row + static_cast<int>(pixel.x) * 4;
    return fmt::format("{:02x}{:02x}{:02x}", bytes[0], bytes[1], bytes[2]);
  }

 private:
  SDL_Surface* surface_;
};

struct ScreenTest : testing::Test {
  ScreenTest() {
    Pages::GiveUpAll();  // other tests take uploads away
    Stage::SetWindowSize(960, 540);
    world.Make("<node><Colours/></node>");
    World::RunStartSteps();
  }
  ~ScreenTest() override { Stage::SetWindowSize(1920, 1080); }
  TestWorld world;
};

}  // namespace

TEST_F(ScreenTest, ShotsShowWhatIsDrawn) {
  Shot shot;
  EXPECT_EQ(shot.Size(), (Vec2{960, 540}));
  EXPECT_EQ(shot.At(0, 40), "404040");
  EXPECT_EQ(shot.At(-45, 5), "ff8000");
  // Half of 0x40 and half of 0xff are 32 and 127.5, together about 160, which is a0. The additive
  // square only sums: 40 and 20 make 60 in red, and the rest stays.
  EXPECT_EQ(shot.At(-35, 5), "a0a0a0") << "half white";
  EXPECT_EQ(shot.At(-25, 5), "171717") << "blue as grey";
  EXPECT_EQ(shot.At(-15, 5), "604040") << "light on top";
  // The tint turns the picture black, then half of white is added, which gives 128 or 80. The
  // picture is opaque, so the background has no part in it.
  EXPECT_EQ(shot.At(-5, 5), "808080") << "half a flash";
  EXPECT_EQ(shot.At(5, 5), "00ff00");
  EXPECT_EQ(shot.At(15, 5), "404040") << "clipped";
}

TEST_F(ScreenTest, PagesKeepTheirPicturesWhileTheyGrow) {
  {
    // Brings the picture of Colours onto a page before the letters make it grow.
    Shot first;
  }
  const std::vector<uint8_t> coverage(200 * 200, 255);
  int page = 0;
  // These are 6 million texels, and 1024 by 1024 has room for about one million.
  for (int i = 0; i < 150; ++i) page = Pages::PutLetter(200, 200, coverage.data()).page;
  EXPECT_GT(Pages::SizeOf(page).height, 1024);
  Shot second;
  EXPECT_EQ(second.At(-45, 5), "ff8000");
  EXPECT_EQ(second.At(-25, 5), "171717");
}

TEST_F(ScreenTest, PagesFilledAnewShowNothingOld) {
  {
    Shot first;  // another size of the window than before would empty them, too
  }
  const std::vector<uint8_t> coverage(1000 * 900, 255);
  // Full coverage gives white, also at the place where FreePlace looks.
  for (int i = 0; i < 4; ++i) Pages::PutLetter(1000, 900, coverage.data());
  world.Make("<node><FreePlace/></node>");
  World::RunStartSteps();
  EXPECT_EQ(Shot().At(5, 5), "ffffff");
  Pages::GiveUpAll();
  EXPECT_EQ(Shot().At(5, 5), "00ff00");
}

TEST_F(ScreenTest, WhatIsSeenBeforeItsTimeIsWholeAllTheSame) {
  Stage::SetWindowSize(1920, 1080);
  {
    Shot first;
  }
  Clock::Step(0.01);
  Stage::Draw();
  Object& object = world.Make("<node><Map/></node>");
  const Picture map = object.Get<Map>()->picture;
  EXPECT_FALSE(Stage::Expect(map)) << "it takes more than a moment";
  World::RunStartSteps();
  Stage::Draw();
  EXPECT_TRUE(Stage::Expect(map));
  // 10 units from the upper and from the lower edge, so a picture that is only partly there would
  // be noticed.
  EXPECT_EQ(Shot().At(0, 530), "ff00ff");
  EXPECT_EQ(Shot().At(0, -530), "ff00ff");
  // The clock goes on without a Draw() in between, and then Expect() says yes at once, even to a
  // picture made on the spot.
  for (int frame = 0; frame < 5; ++frame) Clock::Step(0.01);
  EXPECT_TRUE(Stage::Expect(Map().picture)) << "nobody waits where nothing is drawn";
}
