#include <cstdio>

#include "engine/base/Log.h"
#include "game/data/BaseConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "tools/tables/Columns.h"

namespace {

void PrintColumns(const std::string& table) {
  ConfigReadWriteManager tables;
  for (const auto& config : tables.listConfigs) {
    if (!table.empty() && config.name != table) continue;
    fmt::print("{}.csv\n", config.name);
    for (const SourceColumn& column : ColumnsOf(*config.table)) {
      std::string kind = column.kind;
      if (!column.members.empty()) {
        kind.clear();
        for (const EnumMember& member : column.members.first(std::min<size_t>(column.members.size(), 40)))
          kind += (kind.empty() ? "" : "|") + std::string(member.name);
        if (column.members.size() > 40) kind += "|...";
      }
      fmt::print("  {}{} = {} ({})\n", column.name, column.repeats ? " *" : "", column.usual, kind);
    }
  }
}

}  // namespace

int main(int count, char** arguments) try {
  std::string command = count > 1 ? arguments[1] : "";
  if (command == "columns") return PrintColumns(count > 2 ? arguments[2] : ""), 0;
  fmt::print(stderr, "tables columns [TABLE]   the columns of a table, * for those that every line repeats\n");
  return 2;
} catch (const std::exception& error) {
  fmt::print(stderr, "tables: {}\n", error.what());
  return 1;
}
