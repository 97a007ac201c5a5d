/*
 * Reads the country and the language from the first locale that SDL reports, and matches the
 * language with those the game supports.
 */
#include "game/services/Platform.h"

#include <SDL_locale.h>
#include <SDL_stdinc.h>

#include <memory>

#include "game/app/LocalizationConfig.h"

namespace {

/// The first one is the system's own; those behind it don't count.
std::unique_ptr<SDL_Locale, decltype(&SDL_free)> Wishes() { return {SDL_GetPreferredLocales(), SDL_free}; }

}  // namespace

std::string Platform::Country() {
  const auto wishes = Wishes();
  // There may be no list at all, or a locale without a country. The text is copied before the list
  // is freed.
  return wishes && wishes->country ? wishes->country : "";
}

Language Platform::SystemLanguage() {
  const auto wishes = Wishes();
  std::string code = wishes && wishes->language ? wishes->language : "", country = Country();
  // Chinese is told apart by script: "zh" with "TW" becomes "zh-Hant", with "CN" or no country
  // "zh-Hans".
  if (code == "zh") code += country == "TW" || country == "HK" || country == "MO" ? "-Hant" : "-Hans";
  for (Language language : LocalizationConfig::GetSupportedLanguages())
    if (LocalizationConfig::Get(language).code == code) return language;
  return Language::English;
}
