#pragma once
#include <string>
#include <unordered_map>

#include "engine/core/Observable.h"
#include "game/app/LocalizedText.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

/// The texts of the current language.
class LocalizationController : public SceneSingleton<LocalizationController> {
 public:
  /// Makes a language current, texts and fonts together, when all of it is there; an error leaves the old one. Of two
  /// that overlap the one asked for last wins.
  Task<> LoadLocalizationData(Language language);

  /// Throws when there is no such key.
  const std::string& GetLocalizationText(const std::string& key) const;
  /// With its places filled.
  std::string GetLocalizationText(const std::string& key, const TextParameters& parameters) const;

  /// Tells after each load. False until the first one.
  const Observable<bool>& IsLoaded() const { return loaded_; }

 private:
  using Texts = std::unordered_map<std::string, std::string>;
  Task<std::vector<std::string>> ReadDataFile(std::string filename);

  Texts dicLocalizationText_;
  Rx<bool> loaded_;
  int loads_ = 0;
};
