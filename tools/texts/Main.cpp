// texts CONTENT: makes the language files that the game reads from the texts that people write. What isn't translated
// yet stands there in English; `tables check` says what that is.
#include <cstdio>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/app/LocalizationConfig.h"
#include "tools/texts/WrittenTexts.h"

namespace {

void WriteEntries(const std::string& name, const std::vector<std::string>& entries) {
  std::string text;
  for (const std::string& entry : entries) text.append(entry).push_back('\0');
  Files::Write(Files::Content() / "localization/text" / (name + ".txt"), text);
}

void WriteLanguage(const WrittenTexts& written, const LocalizationConfig::Item& language) {
  std::vector<std::string> entries;
  bool isBegun = false;
  for (const auto& text : written.texts) {
    auto found = text.in.find(language.code);
    const bool isThere = found != text.in.end() && !found->second.empty();
    entries.push_back(isThere ? found->second : text.in.at("en"));
    isBegun |= isThere;
  }
  if (isBegun) return WriteEntries(EnumName(language.language), entries);
  std::filesystem::remove(Files::Content() / "localization/text" / (EnumName(language.language) + ".txt"));
}

}  // namespace

int main(int count, char** arguments) try {
  if (count != 2) throw Error("usage: texts CONTENT");
  Files::SetFolders(arguments[1], {});
  const WrittenTexts written = ReadWrittenTexts();
  if (!written.faults.empty()) throw Error("\n{}", fmt::join(written.faults, "\n"));
  for (const auto& language : LocalizationConfig::Languages()) WriteLanguage(written, language);
  std::vector<std::string> keys;
  for (const auto& text : written.texts) keys.push_back(text.key);
  WriteEntries("_key", keys);  // the last: its date tells the build that all is made
} catch (const std::exception& error) {
  fmt::print(stderr, "texts: {}\n", error.what());
  return 1;
}
