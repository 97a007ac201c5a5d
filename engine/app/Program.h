#pragma once
#include <functional>
#include <string>

/// What a game tells the program that runs it.
struct ProgramSetup {
  std::string name;             // of the folder where saves live
  std::string title;            // of the window
  std::string icon;             // a picture's address
  std::function<void()> start;  // begins the first scene
  /// What a script's "shot NAME" does between two frames; a picture file when there is nothing here.
  std::function<void(const std::string& name)> look{};
};

/// The window, its input and the frames, from the arguments to the end.
namespace Program {

/// What `main` returns. The argument --help tells the others.
int Run(int count, const char* const* arguments, const ProgramSetup& setup);

/// After the current frame. Components hear it by OnQuit.
void Quit();
/// A script plays: the clocks step with the frames and begin at a fixed moment.
bool IsScripted();
/// Started with --developer. Without it no developers' tool is made and no key opens one.
bool HasDeveloperTools();

/// Also while the game runs. In a script only the size counts.
void SetWindowSize(int width, int height);
void SetFullScreen(bool full);
bool IsFullScreen();

}  // namespace Program
