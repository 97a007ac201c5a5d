#pragma once
#include <functional>

/// The game without a window, for tools that play it.
namespace Headless {

/// Starts the game and goes on until its menu is there.
void OpenMenu();
/// Runs it with an empty folder of saves, which goes afterwards. The program's result: 1 after an error, which it says.
int Run(const std::function<void()>& play);

}  // namespace Headless
