// texts CONTENT: makes the language files that the game reads from the sheets that translators write. A language whose
// texts are not all there gets no file, and can't be chosen in the game.
#include <cstdio>
#include <map>
#include <set>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/app/LocalizationConfig.h"
#include "game/serialization/Csv.h"

namespace {

using TextOfLanguage = std::map<std::string, std::string>;  // by the language's code

struct Sheets {
  std::vector<std::string> keys;  // in the order of files and lines
  std::map<std::string, TextOfLanguage> texts;
  std::string complaints;

  void Complain(const std::string& file, const std::string& what) {
    complaints += fmt::format("localization/texts/{}.csv: {}\n", file, what);
  }
};

/// The places of a text: "{0}", "{1:0.0}" and "{0}" again are 0 and 1.
std::set<std::string> Places(const std::string& text) {
  std::set<std::string> places;
  for (size_t at = text.find('{'); at != std::string::npos; at = text.find('{', at + 1))
    places.insert(text.substr(at + 1, text.find_first_of(":}", at) - at - 1));
  return places;
}

void Add(Sheets& sheets, const std::string& file, const std::string& key, TextOfLanguage row) {
  if (row["en"].empty()) sheets.Complain(file, key + " has no English text");
  for (auto& [code, text] : row)
    if (!text.empty() && Places(text) != Places(row["en"]))
      sheets.Complain(file, fmt::format("{} has other places {{}} in \"{}\" than in English", key, code));
  if (!sheets.texts.emplace(key, std::move(row)).second) return sheets.Complain(file, key + " is there twice");
  sheets.keys.push_back(key);
}

void ReadSheet(Sheets& sheets, const std::string& file) {
  std::string text = Files::ReadContent("localization/texts/" + file + ".csv");
  CsvReader reader{LineReader(text)};
  auto head = reader.ReadRecord();
  if (!head || head->front() != "key") return sheets.Complain(file, "the first column must be \"key\"");
  std::set<std::string> known;
  for (const auto& language : LocalizationConfig::Languages()) known.insert(language.code);
  for (size_t i = 1; i < head->size(); ++i)
    if (!known.contains((*head)[i])) sheets.Complain(file, "there is no language \"" + (*head)[i] + "\"");
  while (auto record = reader.ReadRecord()) {
    if (record->size() != head->size())
      sheets.Complain(file, fmt::format("{} has {} cells, not {}", record->front(), record->size(), head->size()));
    TextOfLanguage row;
    for (size_t i = 1; i < std::min(record->size(), head->size()); ++i) row[(*head)[i]] = (*record)[i];
    Add(sheets, file, record->front(), std::move(row));
  }
  if (!reader.IsAtEnd()) sheets.Complain(file, "there is an empty line");
}

void WriteEntries(const std::string& name, const std::vector<std::string>& entries) {
  std::string text;
  for (const std::string& entry : entries) text.append(entry).push_back('\0');
  Files::Write(Files::Content() / "localization/text" / (name + ".txt"), text);
}

void WriteLanguage(const Sheets& sheets, const LocalizationConfig::Item& language) {
  std::vector<std::string> entries;
  for (const std::string& key : sheets.keys) {
    const TextOfLanguage& row = sheets.texts.at(key);
    if (auto text = row.find(language.code); text != row.end() && !text->second.empty())
      entries.push_back(text->second);
  }
  std::string name = EnumName(language.language);
  if (entries.size() == sheets.keys.size()) return WriteEntries(name, entries);
  std::filesystem::remove(Files::Content() / "localization/text" / (name + ".txt"));
  if (!entries.empty()) fmt::print("{} lacks {} texts\n", name, sheets.keys.size() - entries.size());
}

}  // namespace

int main(int count, char** arguments) try {
  if (count != 2) throw Error("usage: texts CONTENT");
  Files::SetFolders(arguments[1], {});
  Sheets sheets;
  for (const std::string& file : Files::ContentNames("localization/texts", ".csv")) ReadSheet(sheets, file);
  if (!sheets.complaints.empty()) throw Error("\n{}", sheets.complaints);
  for (const auto& language : LocalizationConfig::Languages()) WriteLanguage(sheets, language);
  WriteEntries("_key", sheets.keys);  // the last: its date tells the build that all is made
} catch (const std::exception& error) {
  fmt::print(stderr, "texts: {}\n", error.what());
  return 1;
}
