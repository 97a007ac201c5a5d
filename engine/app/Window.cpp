#include "engine/app/Window.h"

#include <SDL.h>

#include <algorithm>
#include <csignal>

#include "engine/app/Program.h"
#include "engine/audio/Audio.h"
#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/World.h"
#include "engine/draw/Pages.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Stage.h"
#include "engine/net/Http.h"
#include "engine/ui/Pointer.h"

namespace {

Vec2 pointer;
bool isHeld = false;

/// Its own units differ from pixels on fine screens.
Vec2 PixelsPerUnit() {
  int width = 1, height = 1;
  SDL_GetWindowSize(Screen::Window(), &width, &height);
  return Stage::WindowSize() / Vec2{static_cast<float>(width), static_cast<float>(height)};
}

void TakeSize() {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(Screen::Window(), &width, &height);
  // On a scaled Wayland desktop, older versions of SDL give a processor fewer pixels to fill.
  if (const SDL_Surface* surface = Screen::DrawsInSoftware() ? SDL_GetWindowSurface(Screen::Window()) : nullptr)
    width = surface->w, height = surface->h;
  Stage::SetWindowSize(width, height);
  Screen::DrawAnew();  // the window is empty now, even if it has come back to the size that it had
}

void SetHidden(bool hidden) {
  if (World::IsInBackground() == hidden) return;
  if (hidden && std::exchange(isHeld, false)) Input::FeedLoss();
  if (hidden)
    for (int button : {1, 2}) Input::FeedButton(button, false);
  World::TellBackground(hidden);
  Audio::PauseAll(hidden);
}

void TakeWindowEvent(uint8_t event) {
  if (event == SDL_WINDOWEVENT_SIZE_CHANGED) TakeSize();
  if (event == SDL_WINDOWEVENT_EXPOSED) Screen::DrawAnew();
  if (event == SDL_WINDOWEVENT_MINIMIZED || event == SDL_WINDOWEVENT_HIDDEN) SetHidden(true);
  if (event == SDL_WINDOWEVENT_RESTORED || event == SDL_WINDOWEVENT_SHOWN) SetHidden(false);
  if (event == SDL_WINDOWEVENT_FOCUS_GAINED) Window::KeepScreenOn();  // he is back, before he touches anything
}

void TakePointer(int x, int y, bool held) {
  pointer = Stage::ToCanvas(Vec2{static_cast<float>(x), static_cast<float>(y)} * PixelsPerUnit());
  isHeld = held;
  Input::Feed(pointer, isHeld);
}

void TakeButton(const SDL_MouseButtonEvent& button) {
  if (button.button == SDL_BUTTON_LEFT) return TakePointer(button.x, button.y, button.state == SDL_PRESSED);
  if (button.button == SDL_BUTTON_RIGHT) return Input::FeedButton(1, button.state == SDL_PRESSED);
  if (button.button == SDL_BUTTON_MIDDLE) return Input::FeedButton(2, button.state == SDL_PRESSED);
  if (button.button == SDL_BUTTON_X1 && button.state == SDL_PRESSED) Input::FeedBack();
}

/// What a text field has in common with all others of the desktop. False when the key means something else.
bool UseClipboard(SDL_Keycode code, const Writing& writing) {
  if (code == SDLK_v) {
    char* text = SDL_GetClipboardText();
    if (*text) Input::FeedText(text);
    SDL_free(text);
  } else if (code == SDLK_c || code == SDLK_x) {
    const std::string text = writing.MarkedText();
    if (!text.empty()) SDL_SetClipboardText(text.c_str());
    if (code == SDLK_x) Input::FeedText({});
  } else {
    return false;
  }
  return true;
}

/// Where a layout has no Latin letters, its keys are called as in one that has.
SDL_Keycode CodeOf(const SDL_Keysym& key) {
  constexpr SDL_Keycode firstOther = 0x370;  // Greek; then come Cyrillic and all others
  const bool isOther = key.sym >= firstOther && key.sym < SDLK_SCANCODE_MASK;
  const int letter = key.scancode - SDL_SCANCODE_A;
  return isOther && letter >= 0 && letter < 26 ? SDLK_a + letter : key.sym;
}

void TakeKey(const SDL_KeyboardEvent& key) {
  if (key.repeat && !Input::CurrentWriting()) return;
  SDL_Keycode code = CodeOf(key.keysym);
  uint16_t with = key.keysym.mod;
  if (code == SDLK_ESCAPE || code == SDLK_AC_BACK) return Input::FeedBack();
  if (code == SDLK_F11 || (code == SDLK_RETURN && (with & KMOD_ALT)))
    return Window::SetFullScreen(!Window::IsFullScreen());
  if (const Writing* writing = Input::CurrentWriting(); writing && (with & KMOD_CTRL) && UseClipboard(code, *writing))
    return;
  Input::FeedKey(SDL_GetKeyName(code), (with & KMOD_CTRL ? Input::control : 0) | (with & KMOD_ALT ? Input::alt : 0) |
                                           (with & KMOD_SHIFT ? Input::shift : 0));
}

void Take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      return Program::Quit();
    case SDL_WINDOWEVENT:
      return TakeWindowEvent(event.window.event);
    case SDL_MOUSEMOTION:
      return TakePointer(event.motion.x, event.motion.y, isHeld);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return TakeButton(event.button);
    case SDL_MOUSEWHEEL:
      return Input::Feed(pointer, isHeld, {event.wheel.preciseX, event.wheel.preciseY});
    case SDL_KEYDOWN:
      return TakeKey(event.key);
    case SDL_TEXTINPUT:
      // With Ctrl a key is no letter, except where Latin ones are missing. Ctrl and Alt together may write a sign.
      if (const int with = SDL_GetModState(); (with & KMOD_CTRL) && !(with & KMOD_ALT)) return;
      return Input::FeedText(event.text.text);
    case SDL_TEXTEDITING:
      return Input::FeedComposing(event.edit.text);
    case SDL_TEXTEDITING_EXT:
      Input::FeedComposing(event.editExt.text);
      return SDL_free(event.editExt.text);
    case SDL_AUDIODEVICEREMOVED:  // 0: one that wasn't in use
      if (event.adevice.which != 0) Audio::OpenAnew();
  }
}

double lastSign = 0;  // frame time: when he touched something, or may have watched

/// Input methods are on only while a text field is in use, and open beside it.
void FollowWriting() {
  const Writing* writing = Input::CurrentWriting();
  if (!writing) {
    if (SDL_IsTextInputActive()) SDL_StopTextInput();
    return;
  }
  Rect area = writing->WritingArea();
  Vec2 unit = PixelsPerUnit();
  Vec2 from = Stage::ToPixel({area.min.x, area.max.y}) / unit, to = Stage::ToPixel({area.max.x, area.min.y}) / unit;
  SDL_Rect place{static_cast<int>(from.x), static_cast<int>(from.y), static_cast<int>(to.x - from.x),
                 static_cast<int>(to.y - from.y)};
  SDL_SetTextInputRect(&place);
  if (SDL_IsTextInputActive()) return;
  SDL_StartTextInput();
  // Only now would come what an input method said at the end of the last writing.
  SDL_PumpEvents();
  SDL_FlushEvents(SDL_TEXTEDITING, SDL_TEXTINPUT);
}

// Before full screen: neither every desktop nor every version of SDL finds the way back.
bool wasMaximised = false;
SDL_Point lastPlace{};

void EnterFullScreen(SDL_Window* window) {
  wasMaximised = SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
  SDL_GetWindowPosition(window, &lastPlace.x, &lastPlace.y);
  // What comes straight back to a maximised window on Wayland is higher than the screen, by the title bar. Some
  // desktops end the game for that.
  if (SDL_GetCurrentVideoDriver() == std::string_view("wayland")) SDL_RestoreWindow(window);
  SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void LeaveFullScreen(SDL_Window* window) {
  SDL_SetWindowFullscreen(window, 0);
  if (wasMaximised) return SDL_MaximizeWindow(window);
  SDL_PumpEvents();  // they tell how wide the frame is, or the window would end up beside its place
  SDL_SetWindowPosition(window, lastPlace.x, lastPlace.y);
}

void SetIcon(const Picture& picture) {
  if (!picture) return;
  constexpr int side = 128;  // sharp on a desktop that is scaled to 200 %, too
  const SvgDrawing& drawing = picture.GetData()->drawing;
  Pixels pixels = Svg::Draw(drawing.content, drawing.box, side, side, 0);
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.data.data(), side, side, 32, 4 * side, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(Screen::Window(), surface);
  SDL_FreeSurface(surface);
}

}  // namespace

void Window::Open(const std::string& title, const std::string& icon, int width, int height) {
  SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());         // in the desktop's lists of who makes sound
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // or long ones come in pieces
  bool isAskedFor = SDL_getenv("SDL_VIDEODRIVER") != nullptr;
  bool isThere = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  // Without a display SDL quietly draws where nobody sees it.
  std::string driver = isThere ? SDL_GetCurrentVideoDriver() : "";
  if (!isThere || (!isAskedFor && (driver == "offscreen" || driver == "dummy")))
    throw Error("there is no display to play on; without one, only --script works");
  if (width == 0) {
    SDL_Rect room{0, 0, 1600, 900};
    SDL_GetDisplayUsableBounds(0, &room);
    width = std::clamp(std::min(room.w, room.h * 16 / 9) * 17 / 20, 640, 2560);
    height = width * 9 / 16;
  }
  Screen::Open(title, width, height);
  SetIcon(Picture::Load(icon));
  TakeSize();
}

bool Window::TakeInput() {
  FollowWriting();
  bool any = false;
  for (SDL_Event event; SDL_PollEvent(&event); any = true) {
    if (event.type >= SDL_KEYDOWN && event.type < SDL_CLIPBOARDUPDATE) KeepScreenOn();  // keys, mouse, fingers
    Take(event);
  }
  // A game that was left open must not keep the desktop from darkening and locking the screen.
  IsWatched() ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
  return any;
}

void Window::KeepScreenOn() { lastSign = Clock::Now(); }

void Window::FollowSleep(double asleep) {
  static double known = asleep;
  if (asleep - std::exchange(known, asleep) < 1) return;
  ForgetConnections();
  if (!Screen::DrawsInSoftware()) Pages::GiveUpAll();  // a graphics card may have lost what was drawn to its textures
  if (IsHidden()) return;
  SetHidden(true);  // he may still have to unlock the screen: a battle waits for him
  SetHidden(false);
}

bool Window::IsHidden() { return World::IsInBackground(); }

bool Window::IsWatched() {
  constexpr double untilHeHasLeft = 600;
  return !IsHidden() && Clock::Now() - lastSign < untilHeHasLeft;
}

void Window::Hide() {
  if (SDL_Window* window = Screen::Window()) SDL_HideWindow(window);
}
void Window::SetSize(int width, int height) {
  if (SDL_Window* window = Screen::Window()) SDL_SetWindowSize(window, width, height);
}
void Window::SetFullScreen(bool full) {
  SDL_Window* window = Screen::Window();
  if (!window || full == IsFullScreen()) return;
  full ? EnterFullScreen(window) : LeaveFullScreen(window);
  TakeSize();  // its event comes after the next frame, which would show parts of two sizes
}
bool Window::IsFullScreen() {
  SDL_Window* window = Screen::Window();
  return window && (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN);
}

void Window::ShowError(const std::string& title, const std::string& text) {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  for (int each : {SIGINT, SIGTERM}) std::signal(each, SIG_DFL);  // nobody takes events any more
  // Where no window could be opened, the box can stand alone.
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), Screen::Window());
}
