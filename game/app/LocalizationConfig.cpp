/*
 * Reads the list of languages from JSON on the first request and answers questions by walking
 * through it. Results keep the order of the file. A language counts as supported when its text
 * file exists in the content folder; SupportedOrEnglish turns the others into English.
 */
#include "game/app/LocalizationConfig.h"

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "game/data/Match.h"

namespace {

std::vector<LocalizationConfig::Item> ReadLanguages() {
  constexpr const char* file = "assets/LocalizationConfig.json";
  std::vector<LocalizationConfig::Item> languages;
  try {
    for (const auto& entry : nlohmann::json::parse(Files::ReadContent(file)))
      languages.push_back({entry.at("language"), entry.at("name"), entry.at("characters"), entry.at("code")});
  } catch (const std::exception& error) {
    // Names the file, which the parser's own message doesn't do. One bad entry fails the whole
    // list.
    throw Error("{}: {}", file, error.what());
  }
  return languages;
}

}  // namespace

const std::vector<LocalizationConfig::Item>& LocalizationConfig::Languages() {
  // Set up once, even when several threads arrive together. If reading throws, it stays unset and
  // the next call tries again.
  static const std::vector<Item> languages = ReadLanguages();
  return languages;
}

const LocalizationConfig::Item& LocalizationConfig::Get(Language language) {
  for (const Item& item : Languages())
    if (item.language == language) return item;
  throw Error("the game has no language {}", EnumName(language));
}

CharacterSetType LocalizationConfig::GetCharSetByLanguage(const std::string& language) {
  // Goes by the name of the enum value, not by the `name` or `code` of an item.
  if (auto known = EnumFromName<Language>(language)) return GetCharSetByLanguage(*known);
  throw Error("there is no language \"{}\"", language);
}

std::vector<Language> LocalizationConfig::GetCharSetInfo(CharacterSetType setType) {
  std::vector<Language> languages;
  for (const Item& item : Languages())
    if (item.setType == setType) languages.push_back(item.language);
  return languages;
}

std::vector<Language> LocalizationConfig::GetSupportedLanguages() {
  // Looks at the disk on each call, unlike Languages(), which keeps its result.
  std::vector<Language> supported;
  for (const Item& item : Languages())
    if (std::filesystem::exists(Files::Content() / "localization/text" / (EnumName(item.language) + ".txt")))
      supported.push_back(item.language);
  return supported;
}

Language LocalizationConfig::SupportedOrEnglish(Language wanted) {
  return Contains(GetSupportedLanguages(), wanted) ? wanted : Language::English;
}
