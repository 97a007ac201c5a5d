/*
 * Turns the words of the command line into one battle and prints its outcome. The words are read
 * inside Headless::Run, before the menu opens, so a bad option ends as a printed error with the
 * result 1. The account is raised once the menu is there and before the battle's scene is asked
 * for.
 */
#include <cstdio>
#include <string_view>

#include "engine/base/Log.h"
#include "engine/core/Loop.h"
#include "game/base/StaticUtilsConvert.h"
#include "tools/sim/Headless.h"
#include "tools/sim/Simulation.h"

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
  // Words go in pairs. A last option without its value gets an empty one, so "--seed" alone throws
  // in std::stoull.
  for (int i = 1; i < count; i += 2) {
    std::string option = words[i], value = i + 1 < count ? words[i + 1] : "";
    if (option == "--mode") {
      auto mode = EnumFromName<PartType>(value);
      // A full name such as "event_normal" is taken as it is; "story" isn't one and becomes
      // "mode_story".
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

void Play(const Arguments& arguments) {
  Headless::OpenMenu();
  UseAccount(arguments.account);
  Simulation battle(arguments.setup);
  while (battle.GoesOn()) Loop::Frame();
  fmt::print("{}\n", ToJson(battle.GetOutcome()));
}

}  // namespace

int main(int count, char** words) {
  return Headless::Run([&] { Play(Read(count, words)); });
}
