/*
 * Measures a frame of a crowded battle, once with the rules alone and once with painting. Melee
 * starts the whole game with saves in a temporary folder, enters a stage, adds units that hardly
 * lose any of their health and runs frames until the sides have met. All of that happens before
 * the timed loop, and its destructor takes the game down again.
 */
#include <benchmark/benchmark.h>

#include "engine/base/Files.h"
#include "engine/core/Loop.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Stage.h"
#include "game/app/Game.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/view/CameraController.h"
#include "game/data/StageConfig.h"
#include "game/data/StatEnums.h"
#include "game/devtools/ExperiencedPlayer.h"
#include "tools/sim/Simulation.h"

namespace {

namespace fs = std::filesystem;

/// A battle of the story with that many units in the midst of a fight that nobody can win.
class Melee {
 public:
  explicit Melee(int64_t units) : before_(Files::Data()), saves_(fs::temp_directory_path() / "battle-benchmark") {
    // Done before the game starts, so that it neither reads nor overwrites the saves in the folder
    // used before.
    Files::SetFolders(Files::Content(), saves_);
    ExperiencedPlayer::isWanted = true;
    StartGame();
    RunUntil([] { return CurrentScene() == "4-menu"; });
    Simulation battle({.stage = 101001, .seed = 1});
    Subscriptions watch;
    bool runs = false;
    // Has to be subscribed before the frames below run: if the event passed unheard, the loop
    // would never end, as RunUntil has no limit.
    GameController::OnEventStageLoaded.Subscribe(watch, [&] { runs = true; });
    RunUntil([&] { return runs; });
    // Half for each side: 200 units are 100 allies and 100 enemies.
    Fill(static_cast<int>(units / 2));
    for (int frame = 0; frame < 600; ++frame) Loop::Frame();  // until they have met
  }
  ~Melee() {
    // The game ends while the temporary folder is still set, so anything it writes on its way out
    // lands there and is removed.
    EndEverything();
    Files::SetFolders(Files::Content(), before_);
    fs::remove_all(saves_);
  }

 private:
  template <class F>
  static void RunUntil(F test) {
    while (!test()) Loop::Frame();
  }
  static void Fill(int ofEach) {
    constexpr const char* allies[] = {"human_sword", "elf_archer",   "furry_spear",  "dwarf_gunner",
                                      "elf_fairy",   "human_wizard", "dwarf_cannon", "dwarf_shield"};
    constexpr const char* enemies[] = {"goblin_0101", "wolf_0101", "goblin_0102", "bat_0102", "toadstool_0102"};
    const float width = static_cast<float>(GameController::stageCfg().enemy_ally_tower_distance);
    for (int i = 0; i < ofEach; ++i) {
      // Forty places on each side, 1.0 to 4.9 from the middle, then again from the start. Forty is
      // a multiple of both the eight ally and the five enemy kinds, so units on one place are of
      // the same kind.
      float away = 1 + static_cast<float>(i % 40) * 0.1f;
      std::string ally = fmt::format("item_unit_unitcard_{}_01", allies[i % std::size(allies)]);
      std::string enemy = fmt::format("item_enemy_{}", enemies[i % std::size(enemies)]);
      Harden(AllyController::instance->SpawnAlly({.item_index = ally, .pos = {width / 2 - away, 0}}));
      Harden(MonsterController::instance->SpawnMonster({.item_index = enemy, .posTower = {width / 2 + away, 0}}));
    }
  }
  static void Harden(UnitBase& unit) {
    // The maximum is raised first, so that the health set next doesn't exceed it.
    unit.stat.UpdateStat(StatType::stat_unit_hp_max, 1e9);
    unit.stat.SetHP(1e9);
  }

  fs::path before_, saves_;
};

/// A whole frame but for its drawing.
void BattleFrame(benchmark::State& state) {
  Melee melee(state.range(0));
  for (auto _ : state) Loop::Frame();
}
BENCHMARK(BattleFrame)->Arg(200)->Arg(400)->Unit(benchmark::kMicrosecond);

/// What a player's computer does for each frame, up to the driver, in the midst of the crowd.
void BattleFrameAndDrawing(benchmark::State& state) {
  Melee melee(state.range(0));
  // The middle between the towers, around which Fill places both sides.
  CameraController::instance->SetCameraPosition(
      {static_cast<float>(GameController::stageCfg().enemy_ally_tower_distance) / 2, 0});
  Painter painter;
  double calls = 0;
  for (auto _ : state) {
    Loop::Frame();
    Stage::Paint(painter);
    // The highest number of batches in any frame, while the quads below are those of the last
    // frame, at four vertices each.
    calls = std::max(calls, static_cast<double>(painter.Batches().size()));
  }
  state.counters["draw_calls"] = calls;
  state.counters["quads"] = static_cast<double>(painter.Vertices().size()) / 4;
}
BENCHMARK(BattleFrameAndDrawing)->Arg(200)->Arg(400)->Unit(benchmark::kMicrosecond);

}  // namespace
