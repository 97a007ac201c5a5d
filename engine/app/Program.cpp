#include "engine/app/Program.h"

#include <SDL.h>
#include <malloc.h>

#include <charconv>
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <random>
#include <thread>

#include "engine/app/Script.h"
#include "engine/app/Window.h"
#include "engine/audio/Audio.h"
#include "engine/base/Files.h"
#include "engine/base/FindContent.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/core/Loop.h"
#include "engine/core/Unfinished.h"
#include "engine/core/World.h"
#include "engine/draw/PixelCache.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Stage.h"
#include "engine/ui/Pointer.h"

namespace fs = std::filesystem;
using Seconds = std::chrono::duration<double>;

namespace {

constexpr double frameLength = 1.0 / 60;
bool isScripted = false, hasDeveloperTools = false, isQuitting = false;

// ---- Arguments and folders

constexpr const char* usage =
    "play [--size 1280x720] [--data DIR] [--seed N] [--developer] [--script FILE]\n"
    "  --size       of the window\n"
    "  --data       where the saves lie\n"
    "  --seed       the same luck each time\n"
    "  --developer  adds what helps to build the game, behind F1\n"
    "  --script     plays the file without a window, as tests/tours do\n";

struct Arguments {
  fs::path data, script;
  std::optional<uint64_t> seed;
  int width = 0, height = 0;
};

template <class T>
T Number(std::string_view text, const char* option) {
  T value{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size() || text[0] == '-')
    throw Error("{}: \"{}\" is no number", option, text);
  return value;
}

Arguments Read(int count, const char* const* words) {
  Arguments read;
  for (int i = 1; i < count; i += 2) {
    std::string_view option = words[i], value = i + 1 < count ? words[i + 1] : "";
    size_t x = value.find('x');
    if (option == "--data" && !value.empty())
      read.data = value;
    else if (option == "--script" && !value.empty())
      read.script = value;
    else if (option == "--seed")
      read.seed = Number<uint64_t>(value, "--seed");
    else if (option == "--size" && x != value.npos)
      read.width = Number<int>(value.substr(0, x), "--size"), read.height = Number<int>(value.substr(x + 1), "--size");
    else if (option == "--developer")
      hasDeveloperTools = true, --i;  // it stands alone
    else
      throw Error("\"{}\" isn't understood.\n{}", fmt::join(words + i, words + count, " "), usage);
  }
  return read;
}

fs::path UsualData(const std::string& name) {
  // Empty it means the usual place, but SDL would take the root folder.
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && !*data) unsetenv("XDG_DATA_HOME");
  char* found = SDL_GetPrefPath("", name.c_str());
  if (!found) throw Error("there is no folder for saves: {}", SDL_GetError());
  fs::path folder = found;
  SDL_free(found);
  return folder;
}

/// Of what can be made again at any time. Empty when the system has no place for that.
fs::path UsualCache(const std::string& name) {
  auto folder = [](const char* variable) {
    const char* path = std::getenv(variable);
    return path ? fs::path(path) : fs::path();
  };
  if (const fs::path cache = folder("XDG_CACHE_HOME"); cache.is_absolute()) return cache / name;
  const fs::path home = folder("HOME");
  return home.is_absolute() ? home / ".cache" / name : fs::path();
}

// ---- Frames

/// Steps of 1/60 s on average, whatever the screen's own rate.
class Pace {
  using Clock = std::chrono::steady_clock;

 public:
  /// Waits for the next frame. The seconds since the last one.
  double Next(double length) {
    auto step = std::chrono::duration_cast<Clock::duration>(Seconds(length));
    next_ = std::max(next_, Clock::now() - step) + step;
    // A screen that shows 60 pictures a second sets the beat itself.
    if (next_ - Clock::now() > std::chrono::milliseconds(5)) std::this_thread::sleep_until(next_);
    Clock::time_point now = Clock::now();
    return Seconds(now - std::exchange(last_, now)).count();
  }

 private:
  Clock::time_point last_ = Clock::now(), next_ = last_;
};

/// Where a processor draws, a menu that nobody touches would keep it busy all day: who only watches gets half as many
/// pictures.
class Watcher {
  using Clock = std::chrono::steady_clock;

 public:
  bool IsPictureDue(bool isTouched) {
    constexpr Seconds untilHeWatches{10}, enough{1.8 * frameLength};
    const Clock::time_point now = Clock::now();
    if (isTouched) touched_ = now;
    if (now - touched_ > untilHeWatches && now - drawn_ < enough && Screen::DrawsInSoftware()) return false;
    drawn_ = now;
    return true;
  }

 private:
  Clock::time_point touched_ = Clock::now(), drawn_;
};

/// Only one of the two clocks goes on meanwhile.
double SecondsAsleep() {
  timespec all{}, awake{};
  clock_gettime(CLOCK_BOOTTIME, &all);
  clock_gettime(CLOCK_MONOTONIC, &awake);
  return static_cast<double>(all.tv_sec - awake.tv_sec) + static_cast<double>(all.tv_nsec - awake.tv_nsec) / 1e9;
}

void Play() {
  Watcher watcher;
  for (Pace pace; !isQuitting;) {
    Loop::Begin(pace.Next(Window::IsWatched() ? frameLength : 0.1));
    Window::FollowSleep(SecondsAsleep());
    const bool isTouched = Window::TakeInput();
    Input::Step();
    Loop::Run();
    if (!Window::IsHidden() && watcher.IsPictureDue(isTouched)) Stage::Draw();
    Loop::End();
  }
}

/// Of what is logged while it lives.
class ErrorCount {
 public:
  ErrorCount() : usual_(SetLogSink({})) {
    SetLogSink([this](LogLevel level, const std::string& line) {
      errors += level == LogLevel::error;
      usual_(level, line);
    });
  }
  ErrorCount(const ErrorCount&) = delete;
  ~ErrorCount() { SetLogSink(usual_); }
  int errors = 0;

 private:
  LogSink usual_;
};

/// Fails when a command does, and when an error was logged meanwhile.
void PlayScript(const fs::path& file, const ProgramSetup& setup) {
  auto text = Files::Read(file);
  if (!text) throw Error("there is no script {}", file.string());
  Script script(*text, file.filename().string());
  std::string shot;
  script.onShot = [&](const std::string& name) { shot = name; };
  ErrorCount count;
  for (bool goesOn = true; goesOn && !isQuitting;) {
    Loop::Begin(frameLength);
    goesOn = script.Step();
    Input::Step();
    Loop::Run();
    if (!shot.empty() && !setup.look) Stage::Shot(std::exchange(shot, {}));
    Loop::End();
    if (!shot.empty()) setup.look(std::exchange(shot, {}));
    // Otherwise the script's seconds would be over before any host has answered.
    if (Unfinished::count > 0) std::this_thread::sleep_for(Seconds(frameLength));
  }
  if (count.errors > 0) throw Error("{}: errors were logged", file.filename().string());
}

/// Started uploads may end; the player sees no window any more.
void WindDown() {
  World::TellQuit();
  Window::Hide();
  for (int i = 0; i < 180 && Unfinished::count > 0; ++i) {
    std::this_thread::sleep_for(Seconds(frameLength));
    Loop::Frame(frameLength);
  }
}

void RunAll(const Arguments& arguments, const ProgramSetup& setup) {
  mallopt(M_MMAP_THRESHOLD, 1 << 20);   // large pictures come and go, and between small things they would leave holes
  mallopt(M_TRIM_THRESHOLD, 16 << 20);  // or each frame gives back what the next one takes again
  Files::SetFolders(FindContent(), arguments.data.empty() ? UsualData(setup.name) : arguments.data);
  isScripted = !arguments.script.empty();
  uint64_t seed = arguments.seed ? *arguments.seed : isScripted ? 1 : std::random_device()();
  Chance().Seed(seed);
  ShownChance().Seed(seed + 1);
  if (isScripted) {
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // or a script that hangs couldn't be ended: nobody reads events
  } else {
    // Kept apart: whoever has one folder for caches and data has his saves there, too.
    PixelCache::SetFolder(UsualCache(setup.name + "/pictures"));
    Window::Open(setup.title, setup.icon, arguments.width, arguments.height);
  }
  Audio::Open();
  if (isScripted && arguments.width > 0) Stage::SetWindowSize(arguments.width, arguments.height);
  setup.start();
  isScripted ? PlayScript(arguments.script, setup) : Play();
  WindDown();
}

}  // namespace

int Program::Run(int count, const char* const* arguments, const ProgramSetup& setup) {
  if (count == 2 && std::string_view(arguments[1]) == "--help") {
    fmt::print("{}", usage);
    return 0;
  }
  int result = 0;
  try {
    RunAll(Read(count, arguments), setup);
  } catch (const std::exception& error) {
    LogError("{}", error.what());
    if (!isScripted) Window::ShowError(setup.title, error.what());
    result = 1;
  }
  EndEverything();
  Audio::Close();
  Screen::Close();
  SDL_Quit();
  return result;
}

void Program::Quit() { isQuitting = true; }
bool Program::IsScripted() { return isScripted; }
bool Program::HasDeveloperTools() { return hasDeveloperTools; }

void Program::SetWindowSize(int width, int height) {
  if (isScripted) return Stage::SetWindowSize(width, height);
  Window::SetFullScreen(false);
  Window::SetSize(width, height);
}
void Program::SetFullScreen(bool full) { Window::SetFullScreen(full); }
bool Program::IsFullScreen() { return Window::IsFullScreen(); }
