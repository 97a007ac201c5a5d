#include "game/services/Platform.h"

#include <SDL_locale.h>
#include <SDL_stdinc.h>

#include <algorithm>
#include <memory>

#include "game/app/LocalizationConfig.h"

namespace {

/// The first one counts most.
std::unique_ptr<SDL_Locale, decltype(&SDL_free)> Wishes() { return {SDL_GetPreferredLocales(), SDL_free}; }

}  // namespace

std::string Platform::Country() {
  const auto wishes = Wishes();
  return wishes && wishes->country ? wishes->country : "";
}

Language Platform::SystemLanguage() {
  const auto wishes = Wishes();
  std::vector<Language> supported = LocalizationConfig::GetSupportedLanguages();
  for (const SDL_Locale* wish = wishes.get(); wish && wish->language; ++wish) {
    std::string code = wish->language, country = wish->country ? wish->country : "";
    if (code == "zh") code += country == "TW" || country == "HK" || country == "MO" ? "-Hant" : "-Hans";
    for (Language language : supported)
      if (LocalizationConfig::Get(language).code == code) return language;
  }
  return Language::English;
}
