/*
 * The command line tool for the tables: it builds the bundle, checks the content, downloads
 * sources or lists columns. Making and checking share their first steps: read the sources into
 * fresh tables, make these the current ones, then check them. The exit code is 0 for success, 1
 * for faults or errors and 2 for a command that wasn't understood.
 */
#include <cstdio>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/data/BaseConfig.h"
#include "tools/tables/Check.h"
#include "tools/tables/Download.h"
#include "tools/tables/Source.h"

namespace {

constexpr const char* usage =
    "tables make CONTENT            makes the bundle that the game reads from CONTENT/tables/*.csv, unless something "
    "is "
    "wrong\n"
    "tables check CONTENT           says what is wrong, what is still to be drawn and how much there is of everything\n"
    "tables download CONTENT HOST   fetches the sources from HOST/GameConfig into CONTENT/tables\n"
    "tables columns [TABLE]         lists the columns of a table, with what stands there when nothing is said;\n"
    "                               * marks those of a list, of which a row may have several lines\n";

// An empty name lists the columns of each table.
void PrintColumns(const std::string& table) {
  ConfigReadWriteManager tables;
  for (const auto& config : tables.listConfigs) {
    if (!table.empty() && config.name != table) continue;
    fmt::print("{}\n", config.name);
    for (const SourceColumn& column : ColumnsOf(*config.table)) {
      std::string kind = column.kind;
      for (const EnumMember& member : column.choices.members) kind += fmt::format(" {}", member.name);
      fmt::print("  {}{} = {} ({})\n", column.name, column.repeats ? " *" : "", column.usual, kind);
    }
  }
}

// Stops at the first source that can't be read and puts its file name before the error, which
// itself knows only row and column.
void ReadSources(const ConfigReadWriteManager& tables) {
  for (const auto& config : tables.listConfigs) {
    std::string file = "tables/" + config.name + ".csv";
    try {
      ReadSource(tables, config, Files::ReadContent(file));
    } catch (const std::exception& error) {
      throw Error("{}: {}", file, error.what());
    }
  }
}

// Returns the exit code as well: 1 as soon as one line is wrong.
int PrintFaults(const Report& report) {
  for (const std::string& line : report.wrong) fmt::print("{}\n", line);
  return report.wrong.empty() ? 0 : 1;
}

int Make() {
  ConfigReadWriteManager tables;
  ReadSources(tables);
  // Has to come before the check, as code that uses GetConfig gets no tables as an argument.
  SetCurrentConfigs(&tables);
  // Ends before the write, so a bundle made earlier stays when something is wrong. Missing
  // drawings are not looked for here and don't hold up the bundle.
  if (PrintFaults(CheckContent(tables)) != 0) return 1;
  Files::Write(Files::Content() / "GameConfig/all_config.bin", tables.WriteConfig_bundle());
  return 0;
}

int Check() {
  ConfigReadWriteManager tables;
  ReadSources(tables);
  SetCurrentConfigs(&tables);
  Report report = CheckContent(tables);
  CheckDrawings(report);
  for (const std::string& line : report.counts) fmt::print("{}\n", line);
  for (const auto& [art, row] : report.undrawn) fmt::print("{}: still to be drawn is {}\n", row, art);
  for (const std::string& line : report.untranslated) fmt::print("{}\n", line);
  // Stricter than making: missing translations or drawings also give 1. PrintFaults stands first
  // because || would skip it, and its output, once another condition held.
  return PrintFaults(report) != 0 || !report.untranslated.empty() || !report.undrawn.empty() ? 1 : 0;
}

}  // namespace

int main(int count, char** arguments) try {
  std::string command = count > 1 ? arguments[1] : "", argument = count > 2 ? arguments[2] : "";
  // Comes before SetFolders, since the argument is here the name of a table and not a folder.
  if (command == "columns") return PrintColumns(argument), 0;
  Files::SetFolders(argument, {});
  if (command == "make" && !argument.empty()) return Make();
  if (command == "check" && !argument.empty()) return Check();
  // Needs the host as a third argument; without it, the usage is shown.
  if (command == "download" && count > 3) return DownloadSources(arguments[3]) ? 0 : 1;
  fmt::print(stderr, "{}", usage);
  return 2;
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
