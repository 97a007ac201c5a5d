/*
 * Asks AssetManager for the picture of each member of many enums, so a new member without a
 * picture fails here and not on some screen. ExpectAll() walks through an enum, leaves out the
 * members that IsEmpty() names, and reports each missing picture by enum and member. Pictures that
 * are asked for by a plain string are listed one by one.
 */
#include "engine/test/TestWorld.h"
#include "game/app/AssetManager.h"
#include "game/data/ShopEnums.h"
#include "game/data/StatEnums.h"

namespace {

/// Members that stand for no thing of their own.
bool IsEmpty(std::string_view name) {
  // The whole name has to match, so a longer name that merely contains one of these words is still
  // checked.
  return name == "undefined" || name == "none" || name == "count" || name == "all";
}

// The caller names the enum, and the function's type is deduced. What load returns is tested as a
// bool, so an empty picture counts as missing.
template <class E, class F>
void ExpectAll(F load) {
  for (const EnumMember& member : EnumMembers<E>())
    if (!IsEmpty(member.name)) {
      // A missing picture doesn't stop the loop, so one run names them all.
      EXPECT_TRUE(load(static_cast<E>(member.value))) << EnumInfo<E>::name << "." << member.name;
    }
}

}  // namespace

TEST(PictureNames, EveryMemberHasItsPicture) {
  TestWorld world;
  auto& assets = world.Add<AssetManager>();
  ExpectAll<CurrencyType>([&](CurrencyType type) { return assets.LoadSpriteCurrency(type); });
  ExpectAll<ElementalType>([&](ElementalType type) { return assets.LoadSpriteIconElement(type); });
  ExpectAll<ElementalType>([&](ElementalType type) { return assets.LoadElementBossSprite(type); });
  ExpectAll<ClassType>([&](ClassType type) { return assets.LoadSpriteClassIcon(type); });
  ExpectAll<GroupStatType>([&](GroupStatType type) { return assets.LoadSpriteStat(type); });
  // The ranks are walked through once for each loader, since having a picture from one of them
  // says nothing about the others.
  ExpectAll<RankType>([&](RankType type) { return assets.LoadSpriteTitleRank(type); });
  ExpectAll<RankType>([&](RankType type) { return assets.LoadSpriteShareUnitPiece(type); });
  ExpectAll<RankType>([&](RankType type) { return assets.LoadSpriteFrameBoardRarityUnit(type); });
  ExpectAll<RankType>([&](RankType type) { return assets.LoadSpriteFrameOutlineRarityUnit(type); });
  ExpectAll<RankType>([&](RankType type) { return assets.LoadSpriteFrameRarityTreasure(type); });
  ExpectAll<BannerType>([&](BannerType type) { return assets.LoadSpriteBackground(type); });
  ExpectAll<ShopTagType>([&](ShopTagType type) { return assets.LoadSpriteBannerShop(type); });
  // No enum stands behind these names, so a new summon banner is checked only once it is added to
  // this list.
  for (const char* summon : {"summon_gem", "summon_gold", "summon_event", "summon_unit", "summon_rank", "summon_change",
                             "summon_select", "summon_select_rank"})
    EXPECT_TRUE(assets.LoadBannerSummon(summon)) << summon;
  EXPECT_TRUE(assets.LoadSpriteBackgroundMapChapterCollection("bg_0102"));
  // These pictures come in two states, and a member needs both. The dot takes the flag reversed,
  // which changes only the order, as both values are tried.
  for (bool isOn : {false, true}) {
    EXPECT_TRUE(assets.LoadSpriteDot("path", !isOn));
    ExpectAll<MenuContentType>([&](MenuContentType type) { return assets.LoadSpriteIconMenu(type, isOn); });
    ExpectAll<SubTabType>([&](SubTabType type) { return assets.LoadSpriteSubTabIcon(type, isOn); });
    ExpectAll<GroupGrowthPassType>([&](GroupGrowthPassType type) { return assets.LoadSpritePassIcon(type, isOn); });
    ExpectAll<AttendanceIndex>([&](AttendanceIndex type) { return assets.LoadAttendanceIconSprite(type, isOn); });
  }
}
