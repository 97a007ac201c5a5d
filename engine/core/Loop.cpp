/*
 * Runs the steps of a frame and changes scenes between frames. LoadScene and ReloadGame only note
 * a wish; Loop::End carries it out once Run is over, so a scene isn't torn down while its own
 * components are being updated. Movements and resets are collected in lists by the constructors of
 * Movement and AtGameEnd, and called in the order they were added.
 */
#include "engine/core/Loop.h"

#include <optional>
#include <vector>

#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

namespace {

struct {
  std::optional<std::string> next;
  std::string current;
  bool reload = false;
  std::function<void()> makeManagers;
} scenes;

std::vector<std::function<void()>>& Movements() {
  static std::vector<std::function<void()>> movements;
  return movements;
}

std::vector<std::function<void()>>& Resets() {
  static std::vector<std::function<void()>> resets;
  return resets;
}

void EndGame() {
  EndTasks(true);
  World::End(Lifetime::game);
  World::FreeDestroyed();
  // Last, so that code running while the game's objects end still finds the state that the resets
  // clear.
  for (auto& reset : Resets()) reset();
}

void ChangeScene() {
  // Taken out before anything can fail, so a broken scene isn't tried again every frame. A
  // LoadScene call made while the new scene starts is kept for the end of the next frame.
  std::string name = *std::exchange(scenes.next, std::nullopt);
  bool reload = std::exchange(scenes.reload, false);
  Template file;
  try {
    file = LoadSceneFile(name);
    CheckTemplate(file);  // before the old scene has gone
  } catch (const std::exception& error) {
    // The old scene and its name stay, and a requested reload is dropped with it.
    return LogError("the scene {} can't be opened: {}", name, error.what());
  }
  if (reload) {
    EndGame();
    // The managers come before the scene, so its components can find them in OnCreate.
    if (scenes.makeManagers) scenes.makeManagers();
  } else {
    World::End(Lifetime::scene);
    World::FreeDestroyed();
  }
  // Set before the scene is made, so its components already see the new name in CurrentScene.
  scenes.current = name;
  Guarded(nullptr, "a scene's start", [&] { Instantiate(file, World::Root(Lifetime::scene)); });
}

}  // namespace

Loop::Movement::Movement(std::function<void()> run) { Movements().push_back(std::move(run)); }

void Loop::Begin(double seconds) { Clock::Step(seconds); }

void Loop::Run() {
  RunTasks();
  World::RunStartSteps();
  World::RunUpdates();
  RunEveryFrame();
  for (auto& move : Movements()) move();
  // A second time, for components made since the first: they get OnStart before they are drawn.
  // Layout follows, as those steps may still change sizes.
  World::RunStartSteps();
  World::LayOut();
}

void Loop::End() {
  World::FreeDestroyed();
  if (scenes.next) ChangeScene();
}

void Loop::Frame(double seconds) {
  Begin(seconds);
  Run();
  End();
}

// The last call in a frame wins.
void LoadScene(std::string name) { scenes.next = std::move(name); }
bool IsSceneLoadPending() { return scenes.next.has_value(); }
const std::string& CurrentScene() { return scenes.current; }

void ReloadGame(std::string scene) {
  // Stays set until the change, so a LoadScene call later in the same frame replaces the scene but
  // still restarts the game.
  scenes.reload = true;
  LoadScene(std::move(scene));
}

void BeginGame(std::function<void()> makeManagers) {
  // Kept because ReloadGame has to make the managers anew.
  scenes.makeManagers = std::move(makeManagers);
  if (scenes.makeManagers) scenes.makeManagers();
}

AtGameEnd::AtGameEnd(std::function<void()> reset) { Resets().push_back(std::move(reset)); }

void EndEverything() {
  // Drops a pending scene and the managers' function first, so nothing is left to start again. The
  // game then ends before the application's objects, which its components may still use while they
  // end.
  scenes = {};
  EndGame();
  EndTasks(false);
  World::End(Lifetime::application);
  World::FreeDestroyed();
}
