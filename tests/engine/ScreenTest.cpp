#include <SDL_image.h>

#include <filesystem>

#include "engine/draw/Pages.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Stage.h"
#include "engine/test/TestWorld.h"

namespace {

class Colours : public Component {
 public:
  void OnDraw(Painter& painter) override {
    auto square = [](float x) { return Rect{{x, 0}, {x + 10, 10}}; };
    painter.Fill({{-50, -50}, {50, 50}}, Color::Hex(0x404040));
    painter.Fill(square(-50), Color::Hex(0xff8000));
    painter.Fill(square(-40), Color::Hex(0xffffff, 0.5f));
    Picture white = Picture::FromSvg("<rect width='10' height='10' fill='#ffffff'/>", {{0, 0}, {10, 10}});
    painter.Draw(white, square(-30), {.color = Color::Hex(0x0000ff), .grey = 1});
    painter.Draw(white, square(-20), {.color = Color::Hex(0x200000), .additive = true});
    painter.Draw(white, square(-10), {.color = Color::Hex(0x000000), .added = Color::Hex(0xffffff, 0.5f)});
    painter.PushClip(square(0));
    painter.Fill({{-50, -50}, {50, 50}}, Color::Hex(0x00ff00));
    painter.PopClip();
  }
};
COMPONENT(Colours);

}  // namespace

TEST(Screen, ShotsShowWhatIsDrawn) {
  TestWorld world;
  Pages::Tidy(true);  // other tests take uploads away
  std::string file = std::filesystem::temp_directory_path() / "keepwarden-shot.png";
  Stage::SetWindowSize(960, 540);
  world.Make("<node><Colours/></node>");
  World::RunStartSteps();
  Stage::Shot(file);
  SDL_Surface* loaded = IMG_Load(file.c_str());
  SDL_Surface* surface = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0);
  SDL_FreeSurface(loaded);
  ASSERT_TRUE(surface);
  EXPECT_EQ(surface->w, 960);
  auto at = [&](int x, int y) {  // in canvas units, two for each pixel
    auto* bytes = static_cast<uint8_t*>(surface->pixels) + (270 - y / 2) * surface->pitch + (480 + x / 2) * 4;
    return fmt::format("{:02x}{:02x}{:02x}", bytes[0], bytes[1], bytes[2]);
  };
  EXPECT_EQ(at(0, 40), "404040");
  EXPECT_EQ(at(-45, 5), "ff8000");
  EXPECT_EQ(at(-35, 5), "a0a0a0") << "half white";
  EXPECT_EQ(at(-25, 5), "1c1c1c") << "blue as grey";
  EXPECT_EQ(at(-15, 5), "604040") << "light on top";
  EXPECT_EQ(at(-5, 5), "808080") << "half a flash";
  EXPECT_EQ(at(5, 5), "00ff00");
  EXPECT_EQ(at(15, 5), "404040") << "clipped";
  SDL_FreeSurface(surface);
  std::filesystem::remove(file);
  Stage::SetWindowSize(1920, 1080);
}
