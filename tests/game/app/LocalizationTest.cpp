/*
 * Tests how labels get their texts from the tables of a language, how they follow a change of
 * language, and what they show when a key, a parameter or a table is wrong. The fixture writes
 * small tables into a content folder of its own, where the texts of a language match the keys by
 * position. Load() starts a load and runs three frames, so the new texts are in use when it
 * returns.
 */
#include "engine/test/TestWorld.h"
#include "game/app/AssetManager.h"
#include "game/app/LocalizationController.h"
#include "tests/game/app/ContentFolder.h"

namespace {

/// A game with a few texts of its own.
class LocalizationTest : public testing::Test {
 protected:
  LocalizationTest() {
    Write("_key", {"greeting", "gold", "count", "braces", "empty", "late"});
    // One text more than there are keys does no harm; too few make the load fail.
    Write("English", {"Hello", "gold", "{0:N0} {1}, {{really}}", "{0}", "", "later", "more than keys"});
    Write("Korean", {"안녕", "골드", "{1} {0:N0}", "{0}", "", "나중에"});
    world.Add<AssetManager>();
  }
  // Each entry ends with a zero byte and one more ends the file, so "a" and "b" become a, 0, b, 0,
  // 0. An empty entry still takes its place.
  void Write(const std::string& name, const std::vector<std::string>& entries) {
    std::string text;
    for (const std::string& entry : entries) text += entry + '\0';
    content.Write("localization/text/" + name + ".txt", text + '\0');
  }
  void Load(Language language) {
    texts.LoadLocalizationData(language).Detach();
    world.RunFrames(3);
  }

  // Stands before the world, so the folder is there when the world is made and goes only after the
  // world has ended.
  ContentFolder content{{"assets", "localization/font"}};
  TestWorld world;
  LocalizationController& texts = world.Add<LocalizationController>();
};

}  // namespace

TEST_F(LocalizationTest, EveryLabelFollowsTheLanguage) {
  auto& early = world.Make<LocalizedText>("<label key='greeting' text='...'/>");
  EXPECT_EQ(early.label().Text(), "...") << "before the texts are there";
  Load(Language::English);
  EXPECT_EQ(early.label().Text(), "Hello");
  auto& nested = world.Make<LocalizedText>("<label/>");
  // The number is formatted by N0 as 12,500. The LocalizedParameter is itself a key, so it is
  // looked up again in each language, and the Korean text also swaps the order.
  nested.SetKeyAndParameters("count", {12500, LocalizedParameter{"gold"}});
  EXPECT_EQ(nested.label().Text(), "12,500 gold, {really}");
  auto& direct = world.Make<LocalizedText>("<label key='greeting'/>");
  direct.label().SetText("Rowan");

  Load(Language::Korean);
  EXPECT_EQ(early.label().Text(), "안녕");
  EXPECT_EQ(nested.label().Text(), "골드 12,500");
  EXPECT_EQ(direct.label().Text(), "Rowan") << "what was written directly stays until the next key";
  direct.SetKey("gold");
  EXPECT_EQ(direct.label().Text(), "골드");
}

TEST_F(LocalizationTest, AWrongKeyOrParameterLeavesTheRestIntact) {
  Load(Language::English);
  auto& label = world.Make<LocalizedText>("<label key='braces'/>");
  EXPECT_EQ(label.label().Text(), "{0}") << "without parameters braces are letters";
  // Errors are announced before the call that logs them. Each failure from here on leaves the
  // label with the text it had, which is why the last line still finds {0}.
  world.ExpectError("[Localization] there's no key gone");
  label.SetKey("gone");
  world.ExpectError("[localize] format string fail, str={0:N0} {1}, {{really}} nParams=1");
  label.SetKeyAndParameters("count", {1});
  world.ExpectError("str={0:N0} {1}, {{really}} nParams=2: [Localization] there's no key gone");
  label.SetKeyAndParameters("count", {1, LocalizedParameter{"gone"}});
  // The inner text gets one parameter where it needs two, so its error appears inside that of the
  // outer text, which has both of its own.
  world.ExpectError("nParams=2: [localize parameter] format string fail, str={0:N0} {1}, {{really}} nParams=1");
  label.SetKeyAndParameters("count", {1, LocalizedParameter{"count", {2}}});
  EXPECT_EQ(label.label().Text(), "{0}");
}

TEST_F(LocalizationTest, AFailedLoadKeepsTheOldTextsAndTheLastLoadWins) {
  Load(Language::English);
  Write("Korean", {"안녕", "골드"});
  // The table is refused as a whole: the greeting stays English although the short file has one.
  world.ExpectError("Korean has 2 texts for 6 keys");
  Load(Language::Korean);
  EXPECT_EQ(texts.GetLocalizationText("greeting"), "Hello");

  Write("Korean", {"안녕", "골드", "{1} {0:N0}", "{0}", "", "나중에"});
  // Both loads are started before a frame runs, and the one asked for last decides.
  texts.LoadLocalizationData(Language::Korean).Detach();
  texts.LoadLocalizationData(Language::English).Detach();
  world.RunFrames(3);
  EXPECT_EQ(texts.GetLocalizationText("greeting"), "Hello");
}
