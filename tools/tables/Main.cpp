#include <cstdio>
#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/data/BaseConfig.h"
#include "tools/tables/Check.h"
#include "tools/tables/Source.h"

namespace {

constexpr const char* usage =
    "tables make CONTENT       makes the bundle that the game reads from CONTENT/tables/*.csv\n"
    "tables check CONTENT      says what is wrong with the bundle and how much there is of everything\n"
    "tables columns [TABLE]    lists the columns of a table, with what stands there when nothing is said;\n"
    "                          * marks those of a list, of which a row may have several lines\n";

void PrintColumns(const std::string& table) {
  ConfigReadWriteManager tables;
  for (const auto& config : tables.listConfigs) {
    if (!table.empty() && config.name != table) continue;
    fmt::print("{}\n", config.name);
    for (const SourceColumn& column : ColumnsOf(*config.table)) {
      std::string kind = column.kind;
      for (const EnumMember& member : column.members) kind += fmt::format(" {}", member.name);
      fmt::print("  {}{} = {} ({})\n", column.name, column.repeats ? " *" : "", column.usual, kind);
    }
  }
}

void MakeBundle(const std::filesystem::path& content) {
  ConfigReadWriteManager tables;
  for (const auto& config : tables.listConfigs) {
    std::string file = config.name + ".csv";
    auto source = Files::Read(content / "tables" / file);
    if (!source) continue;
    try {
      ReadSource(tables, config, *source);
    } catch (const std::exception& error) {
      throw Error("{}: {}", file, error.what());
    }
  }
  Files::Write(content / "GameConfig/all_config.bin", tables.WriteConfig_bundle());
}

int Check() {
  ConfigReadWriteManager tables;
  tables.ReadConfig_bundle(Files::ReadContent("GameConfig/all_config.bin"));
  SetCurrentConfigs(&tables);
  Report report = CheckContent(tables);
  for (const std::string& line : report.counts) fmt::print("{}\n", line);
  if (!report.undrawn.empty()) fmt::print("Still to be drawn: {}\n", fmt::join(report.undrawn, ", "));
  for (const std::string& line : report.wrong) fmt::print("{}\n", line);
  fmt::print("{} faults\n", report.wrong.size());
  return report.wrong.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char** arguments) try {
  std::string command = count > 1 ? arguments[1] : "", argument = count > 2 ? arguments[2] : "";
  if (command == "columns") return PrintColumns(argument), 0;
  if (command == "make" && !argument.empty()) return MakeBundle(argument), 0;
  if (command == "check" && !argument.empty()) return Files::SetFolders(argument, {}), Check();
  fmt::print(stderr, "{}", usage);
  return 2;
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
