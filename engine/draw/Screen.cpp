#include "engine/draw/Screen.h"

#include <SDL.h>
#include <SDL_image.h>
#include <SDL_opengles2.h>

#include <cstring>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Stage.h"

namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
std::unique_ptr<Renderer> renderer;
int64_t lastFrame = 0;  // that was drawn to the window; 0: none

Painter& ThePainter() {
  static Painter painter;
  return painter;
}

constexpr int middle = SDL_WINDOWPOS_CENTERED;

/// Mesa also offers a context where the processor draws. It takes several times as long as a brush, and loading it
/// takes longer than all else at the start: without a card nobody asks for it.
bool HasCard() {
  std::error_code ignored;  // without a card there may be no folder, either
  for (const auto& device : std::filesystem::directory_iterator("/dev/dri", ignored))
    if (device.path().filename().string().starts_with("renderD")) return true;  // the first one is renderD128
  return false;
}
bool IsOfProcessor() {
  auto* text = reinterpret_cast<decltype(&glGetString)>(SDL_GL_GetProcAddress("glGetString"));
  return std::strstr(reinterpret_cast<const char*>(text(GL_RENDERER)), "llvmpipe");
}

void CloseWindow() {
  if (context) SDL_GL_DeleteContext(std::exchange(context, nullptr));
  if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
}

bool TryContext(const std::string& title, int width, int height, uint32_t flags, int profile, int version) {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, profile);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, version);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  window = SDL_CreateWindow(title.c_str(), middle, middle, width, height, flags | SDL_WINDOW_OPENGL);
  context = window ? SDL_GL_CreateContext(window) : nullptr;
  if (!context) CloseWindow();
  return context;
}

void Make(const std::string& title, int width, int height, uint32_t flags) {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw Error("no window can be opened: {}", SDL_GetError());
  // Some drivers only know the desktop's OpenGL, which has the same functions.
  const bool hasContext =
      HasCard() && (TryContext(title, width, height, flags, SDL_GL_CONTEXT_PROFILE_ES, 2) ||
                    TryContext(title, width, height, flags, SDL_GL_CONTEXT_PROFILE_COMPATIBILITY, 2));
  if (hasContext && IsOfProcessor()) CloseWindow();
  if (!window) window = SDL_CreateWindow(title.c_str(), middle, middle, width, height, flags);
  if (!window) throw Error("no window can be opened: {}", SDL_GetError());
  // Or SDL would take its pixels through such a context after all; on Wayland there is no other way.
  if (!context && SDL_GetCurrentVideoDriver() == std::string_view("x11"))
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  renderer = std::make_unique<Renderer>();
}

}  // namespace

void Screen::Open(const std::string& title, int width, int height) {
  Make(title, width, height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  SDL_SetWindowMinimumSize(window, 640, 360);
  SDL_GL_SetSwapInterval(1);
}

void Screen::OpenHidden() {
  SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  Make("", 16, 16, SDL_WINDOW_HIDDEN);
}

void Screen::Close() {
  lastFrame = 0;
  renderer.reset();
  CloseWindow();
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

SDL_Window* Screen::Window() { return window; }
bool Screen::IsSeen() { return lastFrame > 0 && Clock::Frame() - lastFrame < 5; }
bool Screen::DrawsInSoftware() { return window && !context; }
void Screen::DrawAnew() { renderer->DrawAnew(); }

// ---- What the stage shows

static Pages::PageSize WindowPixels() {
  Vec2 size = Stage::WindowSize();
  return {static_cast<int>(size.x), static_cast<int>(size.y)};
}

/// Pictures are made anew for another size of the window, once it has kept that for some frames.
static void FollowSize(int frames) {
  static Vec2 madeFor = Stage::WindowSize(), last;
  static int kept = 0;
  Vec2 now = Stage::WindowSize();
  kept = now == std::exchange(last, now) ? kept + 1 : 0;
  if (kept >= frames && std::exchange(madeFor, now) != now) Pages::GiveUpAll();
  Pages::Tidy(WindowPixels());
}

void Stage::Draw() {
  if (!renderer) return;
  lastFrame = Clock::Frame();
  FollowSize(15);
  Paint(ThePainter());
  renderer->Draw(ThePainter(), WindowPixels(), window);
}

void Stage::Shot(const std::string& file) {
  if (!renderer) Screen::OpenHidden();
  FollowSize(0);
  Picture::Data::impatient = true;
  Paint(ThePainter());
  Picture::Data::impatient = false;
  Pixels pixels = renderer->Shoot(ThePainter(), WindowPixels());
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data.data(), pixels.width, pixels.height, 32,
                                                            4 * pixels.width, SDL_PIXELFORMAT_RGBA32);
  std::error_code ignored;  // what can't be made is said below
  if (auto folder = std::filesystem::path(file).parent_path(); !folder.empty())
    std::filesystem::create_directories(folder, ignored);
  bool saved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
  SDL_FreeSurface(surface);
  if (!saved) throw Error("the picture {} can't be written: {}", file, SDL_GetError());
}
