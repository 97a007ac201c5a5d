/*
 * Runs a tool's play function against a throwaway folder of saves named after the process, so that
 * two runs side by side don't share one, and turns an exception into the result 1.
 */
#include "tools/sim/Headless.h"

#include <unistd.h>

#include <cstdio>

#include "engine/base/Files.h"
#include "engine/base/FindContent.h"
#include "engine/base/Log.h"
#include "engine/core/Loop.h"
#include "game/app/Game.h"
#include "game/devtools/ExperiencedPlayer.h"

namespace fs = std::filesystem;

void Headless::OpenMenu() {
  ExperiencedPlayer::isWanted = true;
  StartGame();
  for (int frame = 0; CurrentScene() != "4-menu"; ++frame) {
    // Counts frames, not seconds; Run catches the error.
    if (frame > 3600) throw Error("the game doesn't reach its menu");
    Loop::Frame();
  }
}

int Headless::Run(const std::function<void()>& play) {
  const fs::path saves = fs::temp_directory_path() / fmt::format("headless-{}", getpid());
  int result = 0;
  try {
    Files::SetFolders(FindContent(), saves);
    play();
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    result = 1;
  }
  // Comes after the catch, so it also ends a failed run.
  EndEverything();
  fs::remove_all(saves);
  return result;
}
