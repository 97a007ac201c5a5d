#include "game/app/LocalizationConfig.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace {

template <class E>
E Member(const std::string& name) {
  if (auto found = EnumFromName<E>(name)) return *found;
  throw Error("LocalizationConfig.json: {} has no member \"{}\"", EnumInfo<E>::name, name);
}

std::vector<LocalizationConfig::Item> ReadLanguages() {
  std::vector<LocalizationConfig::Item> languages;
  for (const auto& entry : nlohmann::json::parse(Files::ReadContent("assets/LocalizationConfig.json")))
    languages.push_back({Member<Language>(entry.at("language")), entry.at("name"),
                         Member<CharacterSetType>(entry.at("characters")), entry.at("code")});
  return languages;
}

}  // namespace

const std::vector<LocalizationConfig::Item>& LocalizationConfig::Languages() {
  static const std::vector<Item> languages = ReadLanguages();
  return languages;
}

const LocalizationConfig::Item& LocalizationConfig::Get(Language language) {
  for (const Item& item : Languages())
    if (item.language == language) return item;
  throw Error("the game has no language {}", EnumName(language));
}

std::vector<Language> LocalizationConfig::GetSupportedLanguages() {
  std::vector<Language> supported;
  for (const Item& item : Languages())
    if (std::filesystem::exists(Files::Content() / "localization/text" / (EnumName(item.language) + ".txt")))
      supported.push_back(item.language);
  return supported;
}

Language LocalizationConfig::SupportedOrEnglish(Language wanted) {
  std::vector<Language> supported = GetSupportedLanguages();
  return std::find(supported.begin(), supported.end(), wanted) == supported.end() ? Language::English : wanted;
}
