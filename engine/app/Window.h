#pragma once
#include <string>

/// The player's window: its size, its input, and whether anyone sees it. Without one, nothing here does anything.
namespace Window {

/// 0 x 0: as large as the desktop suggests. `icon` is a picture's address. Throws where there is no display.
void Open(const std::string& title, const std::string& icon, int width, int height);
/// Feeds everything that happened since the last frame. False when nothing did.
bool TakeInput();
/// Whoever closes a laptop has left the window, too. `asleep`: for how many seconds the machine has slept in all.
void FollowSleep(double asleep);
/// Minimised or hidden.
bool IsHidden();
/// Neither that nor left alone for ten minutes, as behind another window or a locked screen.
bool IsWatched();
/// For ten minutes more, as after a touch: something goes on that he may just watch.
void KeepScreenOn();

void Hide();
void SetSize(int width, int height);
void SetFullScreen(bool full);
bool IsFullScreen();
/// For someone who started the program without a terminal.
void ShowError(const std::string& title, const std::string& text);

}  // namespace Window
