/*
 * Plays the game's start against a pretended web host to find out when the more-games page comes
 * before the menu. House writes the service address, answers as the HTTP transport and counts the
 * requests; the fixture starts the game and names the scene it reached. What one start leaves
 * behind counts for the next, so the order of the starts within a test matters.
 */
#include <SDL_image.h>

#include "engine/app/Script.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/net/Http.h"
#include "game/services/ServerAPIConfig.h"
#include "tests/game/ui/MenuTest.h"

namespace {

// The stream writes into a fixed buffer of 1 MiB, and its position after saving is the length of
// the picture. The 0 in IMG_SavePNG_RW leaves it open for that question.
std::string Png(int width, int height) {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
  SDL_FillRect(surface, nullptr, SDL_MapRGB(surface->format, 240, 154, 50));
  std::string file(1 << 20, '\0');
  SDL_RWops* stream = SDL_RWFromMem(file.data(), static_cast<int>(file.size()));
  IMG_SavePNG_RW(surface, stream, 0);
  file.resize(static_cast<size_t>(SDL_RWtell(stream)));
  SDL_RWclose(stream);
  SDL_FreeSurface(surface);
  return file;
}

/// The house's host, with a catalogue of as many games as a test says.
struct House {
  explicit House(int games) {
    Files::Write(Files::Data() / "services.json", R"({"moreGames": "https://more.example/index"})");
    std::string list;
    for (int i = 0; i < games; ++i)
      list += fmt::format(
          R"({}{{"AOS_PACKAGE": "game.no_{}", "AOS_ALLOW_CONTRY_CODE": "all", "IMG_URL": "https://more.example/../../{}"}})",
          i ? "," : "", i, i);
    files["https://more.example/index"] =
        R"({"APPS": {"keepwarden": "castles"}, "CATEGORYS": {"castles": "https://more.example/castles"}})";
    files["https://more.example/castles"] =
        R"({"DENY_APPID": "empty", "RATE": 100, "BG_IMG_URL_ROW": "https://more.example/bg", "PACKAGE": [)" + list +
        "]}";
    SetHttpTransport([this](HttpRequest request) { return Answer(this, request.url); });
  }
  // The transport holds a pointer to this very house, so the destructor has to take the transport
  // away.
  House(const House&) = delete;
  ~House() { SetHttpTransport({}); }
  // Static and with its url by value: the coroutine's frame owns the address and needs nothing of
  // the lambda that called it.
  static Task<HttpAnswer> Answer(House* house, std::string url) {
    ++house->asked;
    if (url.ends_with(".png")) co_return HttpAnswer{.status = 200, .body = house->picture};
    auto found = house->files.find(url);
    co_return found == house->files.end() ? HttpAnswer{.status = 404, .error = "404"}
                                          : HttpAnswer{.status = 200, .body = found->second};
  }
  std::map<std::string, std::string> files;
  std::string picture = Png(64, 64);
  int asked = 0;
};

/// Starts the game until something else than the title is there.
class MoreManagerTest : public testing::Test {
 protected:
  std::string Start() {
    StartGame();
    // After five seconds the scene is returned whatever it is, so a start that hangs fails in the
    // caller's comparison.
    world.RunUntil([] { return CurrentScene() == "4-menu" || CurrentScene() == "more-games"; }, 5);
    return CurrentScene();
  }
  ~MoreManagerTest() override { ServerAPIConfig::Use({}); }
  TestPlayer player;
  TestWorld& world = player.world;
};

}  // namespace

TEST_F(MoreManagerTest, ThePageComesAfterTheFirstStartAndLeadsToTheMenu) {
  House house(12);
  EXPECT_EQ(Start(), "4-menu");
  EndEverything();
  const int asked = house.asked;
  EXPECT_EQ(Start(), "more-games");
  // The index and the list of castles make two requests; pictures loaded anew would make more.
  EXPECT_EQ(house.asked, asked + 2) << "the pictures were kept";
  ASSERT_TRUE(world.Play("wait 0.1\ntap btnGotIt"));
  EXPECT_TRUE(world.RunUntil([] { return CurrentScene() == "4-menu"; }));
  EndEverything();
  EXPECT_EQ(Start(), "4-menu") << "he wanted it no more";
}

TEST_F(MoreManagerTest, WhoeverPlayedBeforeThereWasACatalogueIsNoNewcomer) {
  EXPECT_EQ(Start(), "4-menu");
  EndEverything();
  House house(12);
  EXPECT_EQ(Start(), "more-games");
}

TEST_F(MoreManagerTest, NothingComesOfTooFewGamesOrOfWhatIsNoPicture) {
  Preferences::Set("MORE_FIRST_OPEN", 0);
  {
    // Eleven games are one too few, as the same catalogue with twelve brings the page in the other
    // tests.
    House house(11);
    EXPECT_EQ(Start(), "4-menu");
    EndEverything();
  }
  House house(12);
  // The answer still has status 200, so only the content tells that this is no picture.
  house.picture = "<html>";
  EXPECT_EQ(Start(), "4-menu");
  EXPECT_FALSE(std::filesystem::exists(Files::Data() / "more"));
}
