#include <SDL.h>

#include "engine/app/Program.h"
#include "engine/app/Window.h"
#include "engine/draw/Pages.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Stage.h"
#include "engine/test/TestWorld.h"
#include "engine/ui/Pointer.h"

namespace {

class WindowListener : public Component {
 public:
  void OnBackground(bool hidden) override { heard += hidden ? "hidden " : "shown "; }
  std::string heard;
};
COMPONENT(WindowListener);

class WhiteWall : public Component {
 public:
  void OnDraw(Painter& painter) override { painter.Fill({{-960, -960}, {960, 960}}, Color::Hex(0xffffff)); }
};
COMPONENT(WhiteWall);

/// A window that nobody sees, 16 x 16 in size.
struct WindowTest : testing::Test {
  WindowTest() {
    if (!Screen::Window()) Screen::OpenHidden();
    Window::TakeInput();
    Input::Reset();
    Stage::SetWindowSize(1600, 900);
  }
  ~WindowTest() override {
    Input::Reset();
    Stage::SetWindowSize(1920, 1080);
  }

  static void Push(SDL_Event event) { SDL_PushEvent(&event); }
  static void Button(uint32_t type, int x, int y) {
    SDL_Event event{.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = x, .y = y}};
    event.button.state = type == SDL_MOUSEBUTTONDOWN ? SDL_PRESSED : SDL_RELEASED;
    Push(event);
  }
  static void Key(SDL_Keycode key, uint16_t with = 0) {
    SDL_Event event{.key = {.type = SDL_KEYDOWN, .state = SDL_PRESSED}};
    event.key.keysym.sym = key;
    event.key.keysym.mod = with;
    Push(event);
  }
  static void State(uint8_t state) {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = state}};
    Push(event);
  }
  static void Step() {
    Window::TakeInput();
    Input::Step();
  }
  TestWorld world;
};

}  // namespace

TEST_F(WindowTest, PointersArriveOnTheCanvas) {
  Button(SDL_MOUSEBUTTONDOWN, 0, 16);  // the lower left corner
  Step();
  EXPECT_TRUE(Input::IsDown());
  EXPECT_EQ(Input::Position(), (Vec2{-960, -540}));
  Button(SDL_MOUSEBUTTONUP, 8, 8);
  Step();
  EXPECT_TRUE(Input::IsUp());
  EXPECT_EQ(Input::Position(), (Vec2{0, 0}));
}

TEST_F(WindowTest, KeysArriveByName) {
  Key(SDLK_ESCAPE);
  Key(SDLK_a, KMOD_LCTRL);
  Step();
  EXPECT_TRUE(Input::IsBack());
  EXPECT_TRUE(Input::IsKeyDown("A"));
  EXPECT_TRUE(Input::HasControl());
  EXPECT_FALSE(Input::HasAlt());
}

TEST_F(WindowTest, AMinimisedWindowHoldsNothing) {
  std::string heard;
  PointerTarget& target = PointerOf(world.Make("<node size='100'/>"));
  target.onUp.Subscribe(target.subs, [&] { heard += "up "; });
  target.onClick.Subscribe(target.subs, [&] { heard += "click "; });
  world.RunFrames(1);
  Button(SDL_MOUSEBUTTONDOWN, 8, 8);
  Step();
  EXPECT_TRUE(target.IsPressed());
  State(SDL_WINDOWEVENT_MINIMIZED);  // somebody else hears of the release
  State(SDL_WINDOWEVENT_RESTORED);
  Step();
  EXPECT_FALSE(Input::IsHeld());
  EXPECT_EQ(heard, "up ");
}

TEST_F(WindowTest, TheDesktopMayLockTheScreenOnceThePlayerHasLeft) {
  auto mayLock = [] {
    Step();
    return SDL_IsScreenSaverEnabled() == SDL_TRUE;
  };
  Key(SDLK_a);
  EXPECT_FALSE(mayLock());
  world.RunFrames(6100, 0.1);
  EXPECT_TRUE(mayLock());
  Window::KeepScreenOn();
  EXPECT_FALSE(mayLock()) << "he watches a battle that plays itself";
  world.RunFrames(6100, 0.1);
  Button(SDL_MOUSEBUTTONUP, 8, 8);
  EXPECT_FALSE(mayLock());
  world.RunFrames(6100, 0.1);
  State(SDL_WINDOWEVENT_FOCUS_GAINED);
  EXPECT_FALSE(mayLock()) << "he came back from another window";
  State(SDL_WINDOWEVENT_MINIMIZED);
  EXPECT_TRUE(mayLock());
  State(SDL_WINDOWEVENT_RESTORED);
  EXPECT_FALSE(mayLock());
}

TEST_F(WindowTest, AMinimisedWindowIsTheBackground) {
  auto& listener = world.Add<WindowListener>();
  State(SDL_WINDOWEVENT_FOCUS_LOST);
  Step();
  EXPECT_EQ(listener.heard, "");
  State(SDL_WINDOWEVENT_MINIMIZED);
  State(SDL_WINDOWEVENT_HIDDEN);
  Step();
  EXPECT_TRUE(Window::IsHidden());
  State(SDL_WINDOWEVENT_RESTORED);
  Step();
  EXPECT_EQ(listener.heard, "hidden shown ");
}

TEST_F(WindowTest, WhoseMachineSleptHasBeenAway) {
  auto& listener = world.Add<WindowListener>();
  for (double asleep : {7.0, 7.0, 607.0, 607.0}) Window::FollowSleep(asleep);
  EXPECT_EQ(listener.heard, "hidden shown ");
  State(SDL_WINDOWEVENT_MINIMIZED);
  Step();
  Window::FollowSleep(1207);
  EXPECT_TRUE(Window::IsHidden());
  State(SDL_WINDOWEVENT_RESTORED);
  Step();
  EXPECT_EQ(listener.heard, "hidden shown hidden shown ");
}

TEST_F(WindowTest, AWindowThatChangedAndKeepsItsSizeIsDrawnAnew) {
  if (!Screen::DrawsInSoftware()) GTEST_SKIP() << "a card draws all of each picture";
  Pages::GiveUpAll();  // other tests take uploads away
  world.Add<WhiteWall>();
  world.RunFrames(1);
  for (const char* time : {"first", "second"}) {
    Window::SetSize(20, 20);
    Window::SetSize(16, 16);
    Window::TakeInput();
    SDL_Surface* shown = SDL_GetWindowSurface(Screen::Window());  // a new one
    SDL_FillRect(shown, nullptr, 0);
    Stage::Draw();
    const uint32_t middle = static_cast<const uint32_t*>(shown->pixels)[8 * 16 + 8] & 0xffffff;
    EXPECT_EQ(middle, 0xffffffu) << "the " << time << " time";
  }
}
