#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "game/app/LocalizedText.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"

/// The texts of the current language.
class LocalizationController : public SceneSingleton<LocalizationController> {
 public:
  /// Makes a language current, texts and fonts together, when all of it is there; an error leaves the old one. Of two
  /// loads that overlap the later one wins.
  Task<> LoadLocalizationData(Language language);
  bool IsLoaded() const { return !dicLocalizationText_.empty(); }
  Language CurrentLanguage() const { return language_; }

  /// Throws when there is no such key.
  const std::string& GetLocalizationText(const std::string& key) const;
  /// With its places filled. Without parameters braces stay as they are. An error names `user`.
  std::string GetLocalizationText(const std::string& key, const TextParameters& parameters,
                                  const char* user = "localize") const;

  /// After every load: labels write themselves anew.
  Event<> onLoaded;

 private:
  std::unordered_map<std::string, std::string> dicLocalizationText_;
  Language language_ = Language::English;
  int loads_ = 0;
};
