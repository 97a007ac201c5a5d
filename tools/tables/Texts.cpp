#include "tools/tables/Texts.h"

#include "engine/base/Files.h"
#include "game/serialization/Csv.h"

std::map<std::string, std::set<std::string>> ReadTextSheets() {
  std::map<std::string, std::set<std::string>> languagesOfKey;
  for (const std::string& file : Files::ContentNames("localization/texts", ".csv")) {
    std::string sheet = Files::ReadContent("localization/texts/" + file + ".csv");
    CsvReader reader{LineReader(sheet)};
    auto header = reader.ReadRecord();
    while (auto record = reader.ReadRecord())
      for (size_t i = 1; i < std::min(record->size(), header->size()); ++i)
        if (!(*record)[i].empty()) languagesOfKey[record->front()].insert((*header)[i]);
  }
  return languagesOfKey;
}
