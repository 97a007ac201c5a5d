#pragma once
#include <functional>
#include <string>

/// One frame is Begin, the window's input, Run, drawing, End.
namespace Loop {

void Begin(double seconds);
/// Tasks that are due, start steps, OnUpdate, every-frame and interval subscriptions, tweens and other movement, then
/// start steps and layout for what these made.
void Run();
/// Frees what was destroyed and changes the scene when somebody asked for it.
void End();
/// All three, without a window.
void Frame(double seconds = 1.0 / 60);

/// Runs in Run after the subscriptions: tweens, skeletons, particles. Each module has one, beside what it moves.
struct Movement {
  explicit Movement(std::function<void()> run);
};

}  // namespace Loop

/// May be called anywhere, twice too: it happens once, at the frame's end, and the last name counts. The interface
/// takes no input from now on. When the new scene can't be made from its file, the old scene stays.
void LoadScene(std::string name);
bool IsSceneLoadPending();
const std::string& CurrentScene();

/// Ends everything of the Game lifetime together with the scene, at the frame's end, and begins both anew there.
void ReloadGame(std::string scene);
/// Makes the managers of the Game lifetime, now and after each reload.
void BeginGame(std::function<void()> makeManagers);
/// Class-wide values that belong to a player are set back when his game ends. It stands beside them:
///
///   const AtGameEnd forget([] { chosen = 0; });
struct AtGameEnd {
  explicit AtGameEnd(std::function<void()> reset);
};
/// As at the program's start: nothing of the world, of waiting tasks or requests is left. For the program's end and
/// between tests.
void EndEverything();
