/*
 * Measures drawing at three levels: filling a painter with turning parts, walking through a scene
 * that shows nothing, and starting the whole program up to its menu. The first two work on a
 * painter in memory. The last runs the program as a child process, steered by a script file, and
 * also reports its memory.
 */
#include <benchmark/benchmark.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Stage.h"

/// The quads of a battle's characters, each of 12 parts that turn.
static void BatchOfCharacters(benchmark::State& state) {
  std::vector<Picture> parts;
  // Widths run from 60 to 71, so the twelve parts are different pictures.
  for (int i = 0; i < 12; ++i)
    parts.push_back(Picture::FromSvg("<rect width='60' height='60'/>", {{0, 0}, {60.f + static_cast<float>(i), 60}}));
  Painter painter;
  for (float angle = 0; auto _ : state) {
    // Another angle on each pass, so no pass can reuse the corners of the one before.
    angle += 1;
    painter.Begin({{1, 0}, {0, -1}, {960, 540}}, {{0, 0}, {1920, 1080}});
    for (int character = 0; character < state.range(0); ++character) {
      // Forty to a row, 48 apart, with rows 20 lower each: character 41 stands at -912, -20.
      auto x = static_cast<float>(character % 40 * 48 - 960), y = static_cast<float>(character / 40 * -20);
      painter.PushGroup(1, -static_cast<int>(y));
      painter.PushTransform(Transform::Of({x, y}, 0, {0.64f, 0.64f}));
      for (const Picture& part : parts) painter.Draw(part, Transform::Of({0, 60}, angle, {1, 1}), {.grey = 0.5f});
      painter.PopTransform();
      painter.PopGroup();
    }
    painter.End();
    benchmark::DoNotOptimize(painter.Vertices().data());
  }
}
BENCHMARK(BatchOfCharacters)->Arg(200)->Arg(400)->Arg(800)->Unit(benchmark::kMicrosecond);

/// A screen of 1,000 objects without anything to draw: what the walk through the scene costs.
static void WalkThroughTheScene(benchmark::State& state) {
  Object& screen = Object::Make(World::Root(Lifetime::scene), "screen");
  for (int row = 0; row < 100; ++row) {
    Object& line = Object::Make(screen);
    line.SetPlace({.anchorMin = {0, 0}, .anchorMax = {1, 1}});
    for (int i = 0; i < 9; ++i) Object::Make(line).Add<Tint>();
  }
  World::RunStartSteps();
  Painter painter;
  for (auto _ : state) Stage::Paint(painter);
  // The benchmark may be called several times with more iterations each. Without clearing up,
  // another 1,001 objects would be in the scene each time.
  screen.Destroy();
  World::FreeDestroyed();
}
BENCHMARK(WalkThroughTheScene)->Unit(benchmark::kMicrosecond);

/// The real program from its start until the menu answers a press and is drawn, and the most memory it took.
static void StartToMenu(benchmark::State& state) {
  namespace fs = std::filesystem;
  fs::path folder = fs::temp_directory_path() / "keepwarden-bench", script = folder / "start.txt";
  fs::create_directories(folder);
  // The stream is a temporary, so the script is written and closed at the end of this statement,
  // before any child reads it.
  std::ofstream(script) << "key F3\nuntil btnStoryMode\nwait 0.2\ntap btnStoryMode\nshot "
                        << (folder / "start.png").string() << "\nquit\n";
  // The program is expected in the same folder as this benchmark.
  fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "keepwarden";
  int64_t most = 0;
  for (auto _ : state) {
    pid_t child = fork();
    if (child == 0) {
      execl(program.c_str(), program.c_str(), "--data", folder.c_str(), "--script", script.c_str(), nullptr);
      // Reached only if the program couldn't be started. _exit skips the exit handlers and
      // buffered output copied from the parent, and 127 makes the parent report the failure.
      _exit(127);
    }
    int status = 0;
    rusage usage{};
    // Unlike plain waitpid, it also returns the resources of this one child.
    wait4(child, &status, 0, &usage);
    if (status != 0) state.SkipWithError("the program failed");
    most = std::max<int64_t>(most, usage.ru_maxrss);
  }
  // Linux counts ru_maxrss in kilobytes: 204800 gives 200 MB.
  state.counters["peak_MB"] = static_cast<double>(most) / 1024;
  fs::remove_all(folder);
}
// Real time, because the child's work isn't processor time of this process.
BENCHMARK(StartToMenu)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(1);
