/*
 * Measures reading all game tables from their bundle and finding an item in them by its name.
 */
#include <benchmark/benchmark.h>

#include "engine/base/Files.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"

/// At most 20 ms.
static void LoadTables(benchmark::State& state) {
  // Read from disk once, so only the parsing is timed.
  std::string bytes = Files::ReadContent("GameConfig/all_config.bin");
  for (auto _ : state) {
    // A new set on each pass, so that building and freeing it count as well.
    ConfigReadWriteManager tables;
    tables.ReadConfig_bundle(bytes);
    benchmark::DoNotOptimize(tables);
  }
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond);

static void FindItemByName(benchmark::State& state) {
  ConfigReadWriteManager tables;
  tables.ReadConfig_bundle(Files::ReadContent("GameConfig/all_config.bin"));
  SetCurrentConfigs(&tables);
  // Copied out beforehand, so the loop times the lookup alone and goes around all names.
  std::vector<std::string> names;
  for (const ItemConfigItem& item : GetConfig<ItemConfig>()) names.push_back(item.index_name);
  size_t i = 0;
  for (auto _ : state) benchmark::DoNotOptimize(GetConfig<ItemConfig>().GetConfig(names[i++ % names.size()]));
  // The tables are local, and the shared pointer would otherwise outlive them.
  SetCurrentConfigs(nullptr);
}
BENCHMARK(FindItemByName);
