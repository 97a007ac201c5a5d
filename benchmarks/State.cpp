/*
 * Measures the state of a player with nearly everything: saving and loading models, both file
 * formats, assembling a unit's stats and the spread of a change of gold. Player builds that state
 * from the real tables in a temporary folder and takes it down again. Tables, file folders and the
 * scene are shared by the whole program, so only one Player may exist at a time.
 */
#include <benchmark/benchmark.h>

#include "engine/base/Files.h"
#include "engine/core/World.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/meta/StageController.h"
#include "game/meta/StatController.h"
#include "game/meta/UnitController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/UnitModel.h"

namespace {

/// One who owns every unit with all its promotions and has every star, with files of his own.
class Player {
 public:
  Player() : folder_(std::filesystem::temp_directory_path() / "player-benchmark"), before_(Files::Data()) {
    tables_.ReadConfig_bundle(Files::ReadContent("GameConfig/all_config.bin"));
    // The tables must be current before OwnUnits and WinStages run, as they look up units and
    // stages.
    SetCurrentConfigs(&tables_);
    Files::SetFolders(Files::Content(), folder_);
    manager = &Object::Make(World::Root(Lifetime::scene), "player").Add<PlayerModelManager>();
    manager->LoadAllModels();
    OwnUnits();
    WinStages();
    // Writes the filled models out, so that LoadAllModels later reads them and not a beginner's.
    manager->WriteAllModel();
  }
  ~Player() {
    // The scene owns the manager, so it ends first, while tables and folder still stand. The
    // pointer to the tables is cleared before they die as a member, and the folder goes last, when
    // nothing writes to it any more.
    World::End(Lifetime::scene);
    SetCurrentConfigs(nullptr);
    Files::SetFolders(Files::Content(), before_);
    std::filesystem::remove_all(folder_);
  }
  BasePlayerModel& Largest() {
    // Size is measured by writing the model in binary, and each comparison writes anew. That is
    // slow, so callers ask before their timed loop. At least one model name must exist.
    auto size = [&](auto& name) { return PlayerModelFile_binary().WriteModel(manager->GetPlayerModel(name)).size(); };
    std::vector<std::string> names = manager->GetListModelNames();
    return manager->GetPlayerModel(*std::ranges::max_element(names, {}, size));
  }
  PlayerModelManager* manager;

 private:
  static void OwnUnits() {
    auto& units = GetPlayerModel<UnitModel>();
    for (const ItemConfigItem* item : GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard)) {
      // Units without a stat group are left out.
      if (!GetConfig<ItemStatGroupConfig>().GetConfig(item->index_name)) continue;
      units.UnlockUnit(item->index_num);
      // 20 promotions with 4 stats each, 80 levels for a unit.
      for (int level = 0; level < 20; ++level)
        for (int stat = 0; stat < 4; ++stat) units.GetUnitPromotion(item->index_num).GetPromoStar(level).GetLevel(stat);
    }
  }
  static void WinStages() {
    auto& story = GetPlayerModel<GameModeStoryModel>();
    // Follows the story from its first stage until TryGetNextStage has no further one, which ends
    // the loop with an empty optional.
    for (auto stage = std::optional(StageController::GetFirstLocation(PartType::mode_story)); stage;
         stage = StageController::TryGetNextStage(PartType::mode_story, *stage))
      for (int star : {0, 1, 2}) story.GetModeData(*stage).SetStageAchievementIndex(star);
  }

  ConfigReadWriteManager tables_;
  std::filesystem::path folder_, before_;
};

}  // namespace

/// At most 1 ms.
static void SaveLargestModel(benchmark::State& state) {
  Player player;
  BasePlayerModel& largest = player.Largest();
  // The same model in the same state each time, so the passes are alike.
  for (auto _ : state) largest.Save();
}
BENCHMARK(SaveLargestModel)->Unit(benchmark::kMillisecond);

/// At most 10 ms.
static void LoadAllModels(benchmark::State& state) {
  Player player;
  for (auto _ : state) player.manager->LoadAllModels();
}
BENCHMARK(LoadAllModels)->Unit(benchmark::kMillisecond);

// `Form` is one of the file formats. Each pass makes a new one, so its construction is part of the
// time. The summed sizes become the throughput in bytes.
template <class Form>
static void WriteFields(benchmark::State& state) {
  Player player;
  BasePlayerModel& largest = player.Largest();
  size_t bytes = 0;
  for (auto _ : state) bytes += Form().WriteModel(largest).size();
  state.SetBytesProcessed(static_cast<int64_t>(bytes));
}
BENCHMARK(WriteFields<PlayerModelFile_binary>);
BENCHMARK(WriteFields<PlayerModelFile_text>);

template <class Form>
static void ReadFields(benchmark::State& state) {
  Player player;
  BasePlayerModel& largest = player.Largest();
  // Written once by the same format that reads it back. Reading goes into the model it came from,
  // so each pass overwrites equal values.
  std::string bytes = Form().WriteModel(largest);
  for (auto _ : state) Form().ReadModel(bytes, largest);
  state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(bytes.size()));
}
BENCHMARK(ReadFields<PlayerModelFile_binary>);
BENCHMARK(ReadFields<PlayerModelFile_text>);

/// All that a unit's stats are put together from, as for the first one of its kind in a battle. At most 20 us.
static void AssembleUnitStats(benchmark::State& state) {
  Player player;
  const auto cards = UnitController::GetSortUnit(FilterType::all_unit);
  // Goes around all cards, so the result is an average over the units rather than the cost of one.
  size_t next = 0;
  for (auto _ : state)
    benchmark::DoNotOptimize(StatController::GetAllStat(*cards[next++ % cards.size()], TreasureApplyTargetType::unit,
                                                        {ApplyTargetType::all_ally_unit}));
}
BENCHMARK(AssembleUnitStats)->Unit(benchmark::kMicrosecond);

/// A change of gold reaches the badges of all units.
static void TellAllBadges(benchmark::State& state) {
  Player player;
  // Declared after the player and so destroyed before it: the subscriptions end while the values
  // they listen to still exist.
  Subscriptions badges;
  int told = 0;
  for (const auto* card : UnitController::GetSortUnit(FilterType::all_unit))
    UnitController::GetCanUpgradeRx(card->index_num).Subscribe(badges, [&](bool can) { told += can; });
  Rx<int64_t>& gold = *GetPlayerModel<CurrencyModel>().GetRx(CurrencyType::gold);
  // Another amount on each pass, so there is always a change to tell.
  for (auto _ : state) gold += 1;
  benchmark::DoNotOptimize(told);
}
BENCHMARK(TellAllBadges)->Unit(benchmark::kMicrosecond);
