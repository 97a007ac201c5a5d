#pragma once
#include <string>

struct SDL_Window;

/// The program's one window with its graphics context.
namespace Screen {

/// Throws when the machine can't show one.
void Open(const std::string& title, int width, int height);
/// Nobody sees it: for picture files. Works without a display.
void OpenHidden();
void Close();
/// Null when there is none.
SDL_Window* Window();
/// Frames are drawn to it these days: it is there, no script plays, and nobody has minimised it.
bool IsSeen();
/// Each picture costs the machine's processor dearly.
bool DrawsInSoftware();
/// All of the next frame: another window had covered this one.
void DrawAnew();

}  // namespace Screen
