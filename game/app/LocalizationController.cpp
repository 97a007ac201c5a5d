/*
 * Loads the texts of a language and finds them by key, with parameters filled in. The key file and
 * the language's file are parallel lists, joined by position into a new table. Font, counting
 * rules, table and language change only after the last wait and the checks, so a load that fails
 * before then leaves the old texts in use; onLoaded comes last, when listeners can already ask for
 * the new ones.
 */
#include "game/app/LocalizationController.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/text/Counting.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizationConfig.h"

COMPONENT(LocalizationController);

namespace {

/// The entries of a text file, which end with a zero byte each.
Task<std::vector<std::string>> ReadDataFile(std::string filename) {
  std::string text = co_await AssetManager::instance->LoadText("localization/text", filename);
  // The zero after the last entry would otherwise yield an empty one: "a", zero, "b", zero must
  // give 2 entries, not 3. Empty entries at the very end go with it.
  text.erase(text.find_last_not_of('\0') + 1);
  std::vector<std::string> entries;
  for (size_t from = 0, to = 0; to != std::string::npos; from = to + 1) {
    to = text.find('\0', from);
    entries.push_back(text.substr(from, to - from));
  }
  co_return entries;
}

}  // namespace

Task<> LocalizationController::LoadLocalizationData(Language language) {
  int load = ++loads_;
  const LocalizationConfig::Item& config = LocalizationConfig::Get(language);
  auto keys = co_await ReadDataFile("_key");
  auto texts = co_await ReadDataFile(EnumName(language));
  // Too few texts would leave keys without one. Surplus texts are let through and ignored.
  if (texts.size() < keys.size())
    throw Error("{} has {} texts for {} keys", EnumName(language), texts.size(), keys.size());
  std::unordered_map<std::string, std::string> table;
  for (size_t i = 0; i < keys.size(); ++i)
    if (!table.emplace(keys[i], std::move(texts[i])).second) throw Error("the text key {} is there twice", keys[i]);
  // Another call has raised loads_ while this one waited for its files. Its result is dropped, so
  // the language asked for last wins, whichever files arrive first.
  if (load != loads_) co_return;
  AssetManager::instance->LoadRichTextFont(config.setType, config.code);
  Counting::Use(config.code);
  dicLocalizationText_ = std::move(table);
  language_ = language;
  onLoaded.Raise();
}

const std::string& LocalizationController::GetLocalizationText(const std::string& key) const {
  auto found = dicLocalizationText_.find(key);
  if (found == dicLocalizationText_.end()) throw Error("[Localization] there's no key {}", key);
  return found->second;
}

std::string LocalizationController::GetLocalizationText(const std::string& key, const TextParameters& parameters,
                                                        const char* user) const {
  const std::string& text = GetLocalizationText(key);
  // Without parameters the text goes out as it stands and is never read as a format.
  if (parameters.empty()) return text;
  try {
    return FormatText(text, [&](size_t index, std::string_view pattern) {
      // Indexes count from 0: with two parameters, 2 is already an error.
      if (index >= parameters.size()) throw Error("there is no parameter {}", index);
      return parameters[index].Text(pattern);
    });
  } catch (const std::exception& error) {
    // `user` goes only into this message, to tell whose text failed.
    throw Error("[{}] format string fail, str={} nParams={}: {}", user, text, parameters.size(), error.what());
  }
}
