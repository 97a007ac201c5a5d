/*
 * Measures two costs of the interface in the real game: a frame while a list of unit cards
 * scrolls, and the search for the object under a point. The first starts the game with an
 * experienced player's saves in a temporary folder and opens the upgrade page; the second only
 * loads a scene.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/app/Script.h"
#include "engine/base/Files.h"
#include "engine/core/Loop.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Pointer.h"
#include "game/app/Game.h"
#include "game/devtools/ExperiencedPlayer.h"
#include "game/meta/UnitController.h"
#include "game/ui/menu/UIMainGeneral.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/ContentUpgrade.h"
#include "game/ui/units/ItemUpgradeCharacterPresenter.h"
#include "tools/sim/Simulation.h"

// A frame of rules while the player scrolls through 100 heroes: five real cards come in with each line.
static void ScrollThroughUnitCards(benchmark::State& state) {
  const std::filesystem::path before = Files::Data(),
                              saves = std::filesystem::temp_directory_path() / "cards-benchmark";
  Files::SetFolders(Files::Content(), saves);
  ExperiencedPlayer::isWanted = true;
  StartGame();
  while (!UIMainGeneral::isStoryMapInitialized) Loop::Frame();
  UseAccount("part_7");
  auto& menu = *MenuController::instance;
  // Set before the page is selected, so that it opens on the upgrade tab. The frame after that
  // lets the page appear, as front() below needs a shown one.
  menu.selectedSubTabIndexRx[MenuContentType::upgrade_and_deck] = static_cast<int>(SubTabUpgradeAndDeck::upgrade);
  menu.SelectContent(MenuContentType::upgrade_and_deck);
  Loop::Frame();

  ListView& list = *FindShown("ContentUpgrade").front()->Get<ContentUpgrade>()->adapterUpgrade;
  const auto units = UnitController::GetSortUnit(FilterType::all_unit);
  double cards = 0;
  list.SetCount(100, [&](Object& cell, int index) {
    // The hundred cells repeat the units there are: with 30 of them, cell 35 shows unit 5. An
    // empty list would divide by zero.
    cell.Get<ItemUpgradeCharacterPresenter>()->SetData(*units[static_cast<size_t>(index) % units.size()], 0);
    ++cards;
  });
  // The first cards are filled outside the timed loop, though `cards` counts them too.
  Loop::Frame();
  for (float at = 0; auto _ : state) {
    // Moves 20 a frame and jumps back to the top once the end is reached: with a range of 1010 it
    // goes 1000, 1020, 0.
    at = at < list.scroll->Range().y ? at + 20 : 0;
    list.scroll->ScrollTo(Vec2{0, at});
    Input::Step();
    Loop::Frame();
  }
  state.counters["cards_a_frame"] = cards / static_cast<double>(state.iterations());
  // Before the folders are set back, so that the game can't write into the former one while it
  // ends.
  EndEverything();
  Files::SetFolders(Files::Content(), before);
  std::filesystem::remove_all(saves);
}
BENCHMARK(ScrollThroughUnitCards)->Unit(benchmark::kMicrosecond);

static void FindWhatIsTouched(benchmark::State& state) {
  Instantiate(LoadSceneFile("kit"), World::Root(Lifetime::scene));
  Loop::Frame();
  for (auto _ : state) benchmark::DoNotOptimize(Input::HitAt({0, 0}));
  EndEverything();
}
BENCHMARK(FindWhatIsTouched)->Unit(benchmark::kMicrosecond);
