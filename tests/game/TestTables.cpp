/*
 * Fills a test's tables from a single setting, from source text or from the shipped bundle.
 */
#include "tests/game/TestTables.h"

#include "engine/base/Files.h"
#include "game/data/GeneralConfig.h"
#include "tools/tables/Source.h"

void TestTables::Set(const std::string& key, const std::string& value) {
  Add(KeyValueConfigItem{.key = key, .val = value});
}

// The name must match exactly; an unknown one throws, so a misspelt table can't pass as an empty
// one.
void TestTables::Read(const std::string& table, const std::string& source) {
  for (const auto& config : configs_.listConfigs)
    if (config.name == table) return ReadSource(configs_, config, source);
  throw Error("there is no table {}", table);
}

void TestTables::ReadShipped() { configs_.ReadConfig_bundle(Files::ReadContent("GameConfig/all_config.bin")); }
