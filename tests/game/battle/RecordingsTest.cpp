/*
 * Replays recorded battles and compares them second by second. A recording names the mode, stage
 * and seed and lists the orders; the test enters that battle, obeys the orders of the second, lets
 * it run for one more and writes down a line of its state. The same seed and orders must give the
 * same battle, so the first line that differs fails the test. When a rewrite is asked for, the
 * result goes back into the file and nothing is compared.
 */
#include <cstdlib>
#include <sstream>

#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Stage.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/units/UnitBase.h"
#include "tests/game/battle/TestBattle.h"

// Each file in `recordings` is a battle: which one, the orders that it gets by the second of frame time, and after an
// empty line how it stood in every second. After a change that was meant to change battles:
//
//   REWRITE_RECORDINGS=1 build/play/tests --gtest_filter='*Recording*'

namespace {

// Relative, so the tests have to be started from the root of the project.
const std::filesystem::path folder = "tests/game/battle/recordings";

std::vector<std::string> Names() {
  std::vector<std::string> names;
  for (const auto& file : std::filesystem::directory_iterator(folder)) names.push_back(file.path().stem().string());
  // The directory comes in no fixed order.
  std::sort(names.begin(), names.end());
  return names;
}

std::vector<std::string> Lines(const std::string& text) {
  std::vector<std::string> lines;
  std::istringstream stream(text);
  for (std::string line; std::getline(stream, line);) lines.push_back(line);
  return lines;
}

std::string StateOf(const std::vector<UnitBase*>& units) {
  if (units.empty()) return "none";
  double x = 0, hp = 0;
  for (const UnitBase* unit : units) {
    x += unit->GetCharPosition().x;
    hp += unit->stat.hp();
  }
  return fmt::format("{} at {:.2f} with {:.1f}", units.size(), x / static_cast<double>(units.size()), hp);
}

std::string State() {
  const auto& towers = *TowerController::instance;
  return fmt::format("castles {:.1f} {:.1f}, food {:.1f}, allies {}, enemies {}", towers.towerAlly->stat.hp(),
                     towers.towerEnemy->stat.hp(), towers.towerAlly->stat.food_capacity(),
                     StateOf(AllyController::instance->GetAlliesAsBase()),
                     StateOf(MonsterController::instance->GetMonstersAsBase()));
}

class Recording : public testing::TestWithParam<std::string> {
 protected:
  void Enter(const std::string& line) {
    std::string mode;
    int stage = 0;
    uint64_t seed = 0;
    std::istringstream(line) >> mode >> stage >> seed;
    battle.Enter(stage, EnumFromName<PartType>(mode).value(), seed);
  }

  /// "25 skill battle_skill_sword_01", when it is that second.
  void Obey(const std::string& line, int now) {
    int second = 0;
    std::string order, value;
    std::istringstream(line) >> second >> order >> value;
    // Obey sees the whole list of orders every second, and a line acts only in its own.
    if (second != now) return;
    if (order == "auto")
      battle.SetAuto();
    else if (order == "speed")
      battle.game().SetGameSpeed(static_cast<GameSpeedType>(std::stoi(value)));
    else if (order == "skill")
      AbilityController::instance->UsePower(TeamType::team, value);
    else if (order == "unit")
      AllyController::instance->SpawnAlly({.item_index = "item_unit_unitcard_" + value});
    else
      throw Error("nobody knows the order \"{}\"", line);
  }

  TestBattle battle;
};

}  // namespace

TEST_P(Recording, IsPlayedTheSameWay) {
  const std::filesystem::path file = folder / (GetParam() + ".txt");
  const std::vector<std::string> recorded = Lines(*Files::Read(file));
  // The head, up to the empty line, is carried over, so a rewritten file keeps its orders. The
  // first line names the battle and must be there, because the orders start behind it.
  std::vector<std::string> played(recorded.begin(), std::find(recorded.begin(), recorded.end(), ""));
  const std::vector<std::string> orders(played.begin() + 1, played.end());
  played.push_back("");
  const bool rewrites = std::getenv("REWRITE_RECORDINGS");
  Enter(played[0]);
  // A recording is made without this seed and without painting, so a battle that depends on either
  // shows up here.
  if (!rewrites) ShownChance().Seed(99);  // what is only seen changes nothing
  for (int second = 0; second < 150 && !battle.game().IsOver(); ++second) {
    for (const std::string& order : orders) Obey(order, second);
    battle.RunSeconds(1);
    Painter painter;
    if (!rewrites) Stage::Paint(painter);
    played.push_back(fmt::format("{} {}", second, State()));
  }
  if (rewrites) return Files::Write(file, fmt::format("{}\n", fmt::join(played, "\n")));
  // Only the first difference tells where the battle turned.
  for (size_t i = 0; i < std::min(played.size(), recorded.size()); ++i)
    ASSERT_EQ(played[i], recorded[i]) << "The battle goes another way. If it should: see the head of this test.";
  EXPECT_EQ(played.size(), recorded.size()) << "it takes another time";
}
// The file names become test names, and GoogleTest takes only letters, digits and underscores
// there.
INSTANTIATE_TEST_SUITE_P(Battles, Recording, testing::ValuesIn(Names()), [](const auto& name) { return name.param; });
