/*
 * Checks the translated texts against what the game can draw, and the choice of a language against
 * the system's settings. The first test reads each language file there is, with the fonts of that
 * language, and looks for missing letters, broken tags and missing pictures. Fonts and environment
 * variables are shared by the whole process, so both tests put them back.
 */
#include "engine/base/Files.h"
#include "engine/draw/Picture.h"
#include "engine/test/TestWorld.h"
#include "engine/text/Font.h"
#include "engine/text/Markup.h"
#include "game/app/LocalizationConfig.h"
#include "game/services/Platform.h"

namespace {

/// What a player would see of a tag with a typing error in it: "<colour=red>".
std::string BrokenTag(const MarkedText& text) {
  std::string letters;
  for (const MarkedText::Letter& letter : text.letters)
    letters += letter.code < 0x80 ? static_cast<char>(letter.code) : '?';
  // Tags that were understood are no longer among the letters. A "<" counts only before a slash or
  // a letter, so "a < b" and "<3" pass.
  for (size_t at = letters.find('<'); at != std::string::npos; at = letters.find('<', at + 1))
    if (at + 1 < letters.size() &&
        (letters[at + 1] == '/' || std::isalpha(static_cast<unsigned char>(letters[at + 1]))))
      return letters.substr(at, letters.find('>', at) + 1 - at);
  return {};
}

}  // namespace

TEST(Texts, CanAllBeShown) {
  TestWorld world;
  int languages = 0;
  for (const auto& language : LocalizationConfig::Languages()) {
    std::string name = "localization/text/" + EnumName(language.language) + ".txt";
    auto file = Files::Read(Files::Content() / name);
    // Not every language needs a file; the count at the end makes sure that at least two were
    // read.
    if (!file) continue;
    ++languages;
    Fonts::Use(EnumName(language.setType), language.code);
    MarkedText marked;
    // Each text ends with a zero byte, the last one too: without it find would give npos, and npos
    // + 1 is 0, the beginning again. "Yes" and "No" start at 0 and 4, and 7 ends the loop.
    for (size_t from = 0; from < file->size(); from = file->find('\0', from) + 1) {
      std::string text = file->c_str() + from;
      EXPECT_TRUE(Fonts::CanShow(text)) << name << " has letters that no font has: " << text;
      marked.Read(text, false);
      EXPECT_EQ(BrokenTag(marked), "") << name << ": " << text;
      for (const std::string& sprite : marked.sprites)
        EXPECT_TRUE(Picture::Exists("text/" + sprite) || Picture::Exists("ui/" + sprite)) << name << ": " << text;
    }
  }
  EXPECT_GE(languages, 2);
  Fonts::Use("Latin", "en");
}

TEST(Texts, AreThereInTheLanguageOfEveryDesktop) {
  const char* was = std::getenv("LANG");
  // Copied, because setenv may invalidate what getenv returned.
  const std::string before = was ? was : "";
  setenv("LANGUAGE", "de", 1);  // what he also speaks doesn't count
  // The region matters only for Chinese, where TW and HK mean the traditional script. Finnish
  // stands for a language the game doesn't have and gives English.
  const std::pair<const char*, Language> desktops[] = {
      {"en_GB", Language::English},    {"ko_KR", Language::Korean},
      {"ja_JP", Language::Japanese},   {"fr_CA", Language::French},
      {"de_AT", Language::German},     {"es_MX", Language::Spanish},
      {"vi_VN", Language::Vietnamese}, {"zh_CN", Language::ChineseSimplified},
      {"ru_RU", Language::Russian},    {"zh_TW", Language::ChineseTraditional},
      {"tr_TR", Language::Turkish},    {"zh_HK", Language::ChineseTraditional},
      {"id_ID", Language::Indonesian}, {"hi_IN", Language::Hindi},
      {"it_CH", Language::Italian},    {"pt_BR", Language::Portuguese},
      {"th_TH", Language::Thai},       {"fi_FI", Language::English}};
  for (const auto& [desktop, language] : desktops) {
    setenv("LANG", (std::string(desktop) + ".UTF-8").c_str(), 1);
    EXPECT_EQ(EnumName(Platform::SystemLanguage()), EnumName(language)) << desktop;
  }
  setenv("LANG", before.c_str(), 1);
  unsetenv("LANGUAGE");
}
