#pragma once
#include <string>
#include <vector>

#include "game/data/Enums.h"

/// The languages of the game and how they are written: content/assets/LocalizationConfig.json.
struct LocalizationConfig {
  struct Item {
    Language language;
    std::string name;  // as its speakers call it
    CharacterSetType setType;
    std::string code;  // "en", "zh-Hans": the column of its texts, and the rules of its line breaks
  };

  /// In the order in which players see them.
  static const std::vector<Item>& Languages();
  /// Throws when the game doesn't know the language.
  static const Item& Get(Language language);
  static CharacterSetType GetCharSetByLanguage(Language language) { return Get(language).setType; }
  static CharacterSetType GetCharSetByLanguage(const std::string& language);  // "Korean"
  /// The languages that are written in it.
  static std::vector<Language> GetCharSetInfo(CharacterSetType setType);
  /// Those that can be chosen: all texts are translated.
  static std::vector<Language> GetSupportedLanguages();
  /// A save or a machine may name a language whose texts are not complete in this version.
  static Language SupportedOrEnglish(Language wanted);
};
