/*
 * Loads JSON assets by address and checks what handles share, what missing entries turn into, and
 * what a save does to the file. Some tests write small files into a ContentFolder and read them
 * back through Asset handles; others go through the assets and sounds of the game. Since handles
 * of one address share an object, the fixture forgets all assets after each test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "game/battle/view/ScriptableImpact.h"
#include "game/data/AssetJson.h"
#include "game/data/AudioConfig.h"
#include "game/data/EffectAssets.h"
#include "game/data/ScriptableAssets.h"
#include "tests/game/app/ContentFolder.h"

namespace {

struct ScriptableAssets : testing::Test {
  // Without this, a test could meet an object that an earlier one loaded or changed under the same
  // address.
  ~ScriptableAssets() override { ForgetAssets(); }
};

}  // namespace

TEST_F(ScriptableAssets, EveryHandleOfAnAddressSharesOneObject) {
  ContentFolder content;
  content.Write("assets/map.json",
                R"({"chapterDatas": [{"chapter": 3, "stageDatas": [{"index": 5, "localPosition": [10, -20]}]}]})");
  Asset<ScriptablePathChapterMap> map("map"), again;
  // A handle filled from a JSON field must reach the same object as one built from the address.
  ReadField("map", again);
  EXPECT_EQ(map->GetLocalPositionStage(3, 5), (Vec2{10, -20}));
  // The reference is held while 48 more stages join the chapter. If growing moved the entries, as
  // it does in a plain vector, the write below would go to freed memory.
  Vec2& added = map->GetLocalPositionStage(7, 1);
  for (int stage = 2; stage < 50; ++stage) map->GetLocalPositionStage(7, stage);
  added = {1, 2};
  EXPECT_EQ(again->GetLocalPositionStage(7, 1), (Vec2{1, 2}))
      << "what was missing is there from now on, and stays in place";
  EXPECT_THROW(Asset<ScriptablePathChapterMap>("nowhere"), std::exception);
}

TEST_F(ScriptableAssets, MissingEntriesGetTheUsualValues) {
  ScriptableSkeletonPart skeletons;
  // Asking for the scale also enters "squire" with "skin_1", so the "skin_2" of the next call no
  // longer matters, and characters[0] is that entry.
  EXPECT_FLOAT_EQ(skeletons.GetScale("squire", "unit_squire"), 0.005f);
  EXPECT_EQ(skeletons.GetCharacter("squire", "skin_2").defaultSkin, "skin_1") << "it is known already";
  EXPECT_EQ(skeletons.characters[0].GetPart(CharacterPartType::head), nullptr);
  skeletons.characters[0].Add({.partType = CharacterPartType::head, .name = "skull"});
  EXPECT_EQ(skeletons.characters[0].GetPart(CharacterPartType::head)->name, "skull");
  EXPECT_EQ(ScriptableCurrencyColor().GetColor(CurrencyType::gem), Color());
  // A missing texture entry throws, unlike a missing colour, which gives a default one.
  EXPECT_THROW(ScriptableAssetTexture().GetSpriteUse("finger"), std::exception);
}

TEST_F(ScriptableAssets, ATypingErrorNamesTheFile) {
  ContentFolder content;
  content.Write("assets/colors.json", R"({"colours": ["#ffffff"]})");
  try {
    // The file is read while the handle is built, so the misspelt key must throw here. The message
    // has to name both the file and the key.
    Asset<ScriptableColor>("colors");
    ADD_FAILURE();
  } catch (const std::exception& error) {
    EXPECT_THAT(error.what(), testing::AllOf(testing::HasSubstr("colors.json"), testing::HasSubstr("colours")));
  }
}

TEST_F(ScriptableAssets, ASaveChangesTheLineOfItsEntryAlone) {
  ContentFolder content;
  content.Write("assets/sizes.json",
                R"({ "datas": [
  {"resource_char": "squire", "size": 1},
  {"resource_char": "brute", "size": 1.4}
] }
)");
  Asset<ScriptableDynamicSize> sizes("sizes");
  // Only looked at, never set: saving it further down must leave the file as it is.
  sizes->GetSize("looked_at");
  sizes->SetSize("squire", 0.95f);
  sizes->SetSize("new", 2);
  // Save writes the one entry it is given, so this change stays in memory.
  sizes->SetSize("not_saved", 3);
  sizes->Save("sizes", "squire");
  sizes->Save("sizes", "new");
  sizes->Save("sizes", "looked_at");
  // "squire" changes in place, and 0.95f is written as 0.95 without the digits of its float
  // rounding. "new" gets its own line at the end, for which the line of "brute" gains a comma.
  EXPECT_EQ(Files::ReadContent("assets/sizes.json"), R"({ "datas": [
  {"resource_char": "squire", "size": 0.95},
  {"resource_char": "brute", "size": 1.4},
  {"resource_char": "new", "size": 2}
] }
)");
}

TEST_F(ScriptableAssets, WhatToolsSaveUnchangedStaysAsItWas) {
  ContentFolder content({"assets"});
  // The list and its name field come as member pointers, so one lambda serves four asset types. It
  // saves every entry without a change and expects the text of the file to be the same, character
  // for character.
  auto saveAll = [](auto asset, const std::string& address, auto list, auto name) {
    const std::string before = Files::ReadContent("assets/" + address + ".json");
    for (auto& entry : (*asset).*list) asset->Save(address, entry.*name);
    EXPECT_EQ(Files::ReadContent("assets/" + address + ".json"), before) << address;
  };
  saveAll(Asset<ScriptableDynamicSize>("unit-effect-sizes"), "unit-effect-sizes", &ScriptableDynamicSize::datas,
          &ScriptableDynamicSize::DynamicSizeData::resource_char);
  saveAll(Asset<ScriptableAnimationFrame>("unit-hit-poses"), "unit-hit-poses", &ScriptableAnimationFrame::attributes,
          &ScriptableAnimationFrame::Attribute::resource_char);
  saveAll(Asset<ScriptableImpact>("unit-impacts"), "unit-impacts", &ScriptableImpact::datas,
          &ScriptableImpact::ScriptableImpactData::name);
  saveAll(Asset<ScriptableCustomizeVFX>("unit-effects"), "unit-effects", &ScriptableCustomizeVFX::datas,
          &ScriptableVFXData::resource_char);
}

TEST_F(ScriptableAssets, ThoseOfTheGameCanBeRead) {
  EXPECT_GE(Asset<ScriptablePathChapterMap>("chapter-map")->chapterDatas.size(), 5);
  EXPECT_FALSE(Asset<ScriptableDynamicSize>("unit-effect-sizes")->datas.empty());
  EXPECT_FALSE(Asset<ScriptableSizeUnitCharacter>("unit-picture-sizes")->attributes.empty());
  EXPECT_FALSE(Asset<ScriptableAnimationFrame>("unit-hit-poses")->attributes.empty());
}

TEST_F(ScriptableAssets, EverySoundHasItsClip) {
  Asset<AudioConfig> sounds("sounds");
  // Walking the enum itself makes a new key without a sound file fail here. The key none is the
  // exception: it has no clip, and asking for one throws.
  for (const EnumMember& member : EnumMembers<AudioKey>()) {
    const auto key = static_cast<AudioKey>(member.value);
    if (key == AudioKey::none)
      EXPECT_THROW(sounds->GetClip(key), std::exception);
    else
      EXPECT_TRUE(std::filesystem::exists(Files::Content() / "audio" / (sounds->GetClip(key) + ".ogg"))) << member.name;
  }
}
