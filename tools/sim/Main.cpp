#include <unistd.h>

#include <cstdio>
#include <string_view>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/core/Loop.h"
#include "game/app/Game.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/devtools/ExperiencedPlayer.h"
#include "tools/sim/Simulation.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* usage =
    "sim [--mode story] [--stage 101001] [--seed 1] [--speed 1] [--account start] [--longest 600]\n"
    "Plays a battle by itself, without a window, and prints what became of it as one line of JSON: seconds of battle\n"
    "and of frame time, the last wave, stars, kills, food spent and units lost. The same words give the same line.\n"
    "Modes: story, infinite, endless, event_normal, event_frozen. Accounts: tools/sim/accounts.json.\n";

struct Arguments {
  Simulation::Setup setup;
  std::string account = "start";
};

Arguments Read(int count, char** words) {
  Arguments read;
  for (int i = 1; i < count; i += 2) {
    std::string option = words[i], value = i + 1 < count ? words[i + 1] : "";
    if (option == "--mode") {
      auto mode = EnumFromName<PartType>(value);
      read.setup.mode = mode ? *mode : StaticUtils::StringToEnum<PartType>("mode_" + value);
    } else if (option == "--stage") {
      read.setup.stage = std::stoi(value);
    } else if (option == "--seed") {
      read.setup.seed = std::stoull(value);
    } else if (option == "--speed") {
      read.setup.speed = static_cast<GameSpeedType>(std::stoi(value));
    } else if (option == "--longest") {
      read.setup.longest = std::stod(value);
    } else if (option == "--account") {
      read.account = value;
    } else {
      throw Error("{}", usage);
    }
  }
  return read;
}

void RunUntilMenu() {
  ExperiencedPlayer::isWanted = true;
  StartGame();
  for (int frame = 0; CurrentScene() != "4-menu"; ++frame) {
    if (frame > 3600) throw Error("the game doesn't reach its menu");
    Loop::Frame();
  }
}

void Play(const Arguments& arguments) {
  RunUntilMenu();
  UseAccount(arguments.account);
  Simulation battle(arguments.setup);
  while (battle.GoesOn()) Loop::Frame();
  fmt::print("{}\n", ToJson(battle.GetOutcome()));
}

/// Above the program, which lies in a build folder.
fs::path FindContent() {
  for (fs::path folder = fs::canonical("/proc/self/exe"); folder != folder.root_path(); folder = folder.parent_path())
    if (fs::exists(folder / "content/assets")) return folder / "content";
  throw Error("there is no folder \"content\" above the program");
}

}  // namespace

int main(int count, char** words) {
  const fs::path saves = fs::temp_directory_path() / fmt::format("sim-{}", getpid());
  int result = 0;
  try {
    Arguments arguments = Read(count, words);
    Files::SetFolders(FindContent(), saves);
    Play(arguments);
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    result = 1;
  }
  EndEverything();
  fs::remove_all(saves);
  return result;
}
