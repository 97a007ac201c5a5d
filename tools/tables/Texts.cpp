/*
 * Gathers from the text sheets which languages have a text for each key, and tells which are
 * missing for a given one. The first column holds the key, the header the language codes; empty
 * cells don't count.
 */
#include "tools/tables/Texts.h"

#include "engine/base/Files.h"
#include "game/serialization/Csv.h"

TextSheets ReadTextSheets() {
  TextSheets languagesOfKey;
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

// A key with only "ko" gives "English, German", an unknown key names all three, and a complete one
// gives an empty string.
std::string LanguagesWithout(const TextSheets& sheets, const std::string& key) {
  auto found = sheets.find(key);
  std::string missing;
  for (const auto& [code, name] : {std::pair("en", "English"), std::pair("ko", "Korean"), std::pair("de", "German")})
    if (found == sheets.end() || !found->second.contains(code))
      missing += (missing.empty() ? "" : ", ") + std::string(name);
  return missing;
}
