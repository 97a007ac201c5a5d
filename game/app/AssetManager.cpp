/*
 * Turns ranks, item types, chapters and other game terms into folder and file names, and loads
 * what lies there. The picture helpers all end in LoadSprite, which holds the loaded data in kept_
 * until ReleaseGroup drops the whole group; skeletons are held the same way. Templates and texts
 * come through tasks that wait a frame and aren't held. Many file names are built from enum names,
 * so renaming an enum value also changes which file is looked for. The Expect methods request
 * large pictures from Stage ahead of their use.
 */
#include "game/app/AssetManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/draw/Stage.h"
#include "game/data/EffectAssets.h"
#include "game/data/GuideEnums.h"
#include "game/data/ShopEnums.h"
#include "game/data/StatEnums.h"

COMPONENT(AssetManager);

Picture AssetGroup::LoadSprite(const std::string& folder, const std::string& name) {
  Picture picture = Picture::Load(folder + "/" + name + ".png");
  // An empty picture isn't held. The set compares pointers, so loading the same data again adds no
  // second entry.
  if (picture) kept_.insert(picture.GetData());
  return picture;
}

// The address is taken by value because the coroutine goes on a frame later, when a string the
// caller passed by reference might be gone.
Task<Template> AssetGroup::LoadTemplate(std::string address) {
  co_await Frames(1);
  // The leading :: picks the free function; without it the name would find this class's own
  // methods.
  co_return ::LoadTemplate(address);
}

// Both strings are copies for the same reason as in LoadTemplate: they are read after the wait.
Task<std::string> AssetGroup::LoadText(std::string folder, std::string name) {
  co_await Frames(1);
  co_return Files::ReadContent(folder + "/" + name + ".txt");
}

Skeleton AssetGroup::LoadSkeleton(const std::string& character) {
  Skeleton skeleton = Skeleton::Load(character);
  // Needs no check as pictures do, since a missing skeleton throws before this line.
  kept_.insert(skeleton.GetData());
  return skeleton;
}

// ---- Templates and characters

Task<Template> AssetManager::LoadMainContentGameTip(GameTipTabType type) {
  std::string tab = EnumName(type);
  // The enum value carries an underscore because class is a C++ keyword; the file name doesn't.
  // Apart from the two types handled here, names go into the address unchanged, underscores
  // included.
  if (type == GameTipTabType::class_) tab = "class";
  if (type == GameTipTabType::endless_mode) tab = "endless-mode";
  return LoadTemplate("ui/PopupItems/PopupGameTip/main-tab", "game-tip-main-content-" + tab);
}

Task<Template> AssetManager::LoadSubContentGameTip(GameTipSubTabType type) {
  std::string tab = EnumName(type);
  // Files use hyphens where the enum has underscores. The two types below have file names that
  // this rule can't produce, so they overwrite the result: deck_counter_deck would otherwise
  // become deck-counter-deck.
  std::replace(tab.begin(), tab.end(), '_', '-');
  if (type == GameTipSubTabType::deck_counter_deck) tab = "deck-unit-counter-deck";
  if (type == GameTipSubTabType::deck_add_more_deck) tab = "deck-unit-add-more-decks";
  return LoadTemplate("ui/PopupItems/PopupGameTip/sub-tab", "game-tip-sub-content-" + tab);
}

Effect AssetManager::LoadParticleObject(VFXType type) {
  const std::string name = EnumName(type);
  const auto* look = Asset<ScriptableEffectLooks>("battle-effects")->Find(name);
  // An entry in the battle-effects asset wins; without one, the effect is loaded under the enum's
  // own name.
  return look ? look->effect : Effect::Load(name);
}

Skeleton AssetManager::LoadSkeletonUnit(const std::string& resource_char, bool isFx) {
  // For a character named knight, the effects are looked up as knight_fx.
  return LoadSkeleton(isFx ? resource_char + "_fx" : resource_char);
}

// ---- What is won, paid and held

Picture AssetManager::LoadSpriteResourceIcon(ItemType item_type, const std::string& resource_icon, RankType rankType,
                                             SubContentType subContentType) {
  // Checked before the item type, because pass icons have a folder of their own whatever kind of
  // item they stand for.
  if (subContentType == SubContentType::pass) return LoadSpriteBattlePassIcon(resource_icon);
  switch (item_type) {
    case ItemType::resource:
      return LoadSpriteCurrency(resource_icon);
    case ItemType::unitcard:
      return LoadSpriteUnitCard(resource_icon);
    case ItemType::treasure_item:
      return LoadSpriteTreasure(resource_icon);
    case ItemType::unitpiece:
      return LoadSpriteUnitPiece(resource_icon);
    case ItemType::share_unitpiece:
      // Shared pieces have one picture per rank, so resource_icon is ignored here.
      return LoadSpriteShareUnitPiece(rankType);
    case ItemType::towercard:
      return LoadSpriteTowerIcon(resource_icon);
    case ItemType::towerpiece:
      return LoadSpriteTowerPiece(resource_icon);
    default:
      return LoadSprite("sprite-ui", "nodata");
  }
}

Picture AssetManager::LoadSpriteCurrency(CurrencyType currencyType) {
  // The enum gives only the last part of the file name: gem becomes
  // resource_icon_item_resource_gem. The overload below takes a complete name.
  return LoadSpriteCurrency("resource_icon_item_resource_" + EnumName(currencyType));
}
Picture AssetManager::LoadSpriteCurrency(const std::string& name) { return LoadSprite("sprite-ui/currency", name); }
Picture AssetManager::LoadSpriteUnitCard(const std::string& name) { return LoadSprite("sprite-ui/unitcard", name); }
Picture AssetManager::LoadSpriteUnitPiece(const std::string& name) {
  return LoadSprite("sprite-ui/unit_piece_icon", name);
}
Picture AssetManager::LoadSpriteShareUnitPiece(RankType rankType) {
  return LoadSprite("sprite-ui/share_unit_piece_icon", EnumName(rankType));
}
Picture AssetManager::LoadSpriteTowerIcon(const std::string& name) { return LoadSprite("sprite-ui/tower_icon", name); }
Picture AssetManager::LoadSpriteTowerPiece(const std::string& name) {
  return LoadSprite("sprite-ui/tower_piece", name);
}
Picture AssetManager::LoadSpriteTreasure(const std::string& name) { return LoadSprite("sprite-ui/treasure", name); }
Picture AssetManager::LoadSpriteBattlePassIcon(const std::string& name) {
  return LoadSprite("sprite-ui/battle_pass", name);
}

// ---- Ranks, levels, classes, elements, stats

Picture AssetManager::LoadSpriteFrameRarityTreasure(RankType type) {
  // Ranks not named here get the blue frame, so a newly added rank would too.
  const char* color = type == RankType::rare          ? "green"
                      : type == RankType::legend      ? "yellow"
                      : type == RankType::superlegend ? "red"
                                                      : "blue";
  return LoadSprite("sprite-ui", std::string("frame_") + color);
}
Picture AssetManager::LoadSpriteFrameOutlineRarityUnit(RankType type) {
  return LoadSprite("sprite-ui/outline_rarity", EnumName(type));
}
Picture AssetManager::LoadSpriteFrameBoardRarityUnit(RankType type) {
  return LoadSprite("sprite-ui/board_rarity", EnumName(type));
}
Picture AssetManager::LoadSpriteTitleRank(RankType type) {
  return LoadSprite("sprite-ui/title_rank", "summon_title_" + EnumName(type));
}
Picture AssetManager::LoadSpriteBannerLevel(int level, bool forceMax) {
  // The bounds belong to the lower colour: up to 10 is blue, 11 to 20 green, 21 to 30 yellow, and
  // from 31 on red. forceMax gives red at any level.
  const char* color = forceMax || level > 30 ? "red" : level > 20 ? "yellow" : level > 10 ? "green" : "blue";
  return LoadSprite("sprite-ui/banner_level", color);
}
Picture AssetManager::LoadSpriteClassIcon(ClassType type) {
  return LoadSprite("sprite-ui/class", "boss_class_" + EnumName(type));
}
Picture AssetManager::LoadSpriteIconElement(ElementalType type) {
  return LoadSprite("sprite-ui/elemental", "element_" + EnumName(type));
}
Picture AssetManager::LoadElementBossSprite(ElementalType type) {
  return LoadSprite("sprite-ui/boss_elements", "boss-element-" + EnumName(type));
}
Picture AssetManager::LoadSpriteStat(const std::string& statName) { return LoadSprite("sprite-ui/stat", statName); }
Picture AssetManager::LoadSpriteStat(GroupStatType statType) { return LoadSpriteStat(EnumName(statType)); }

// ---- Menu and shop

Picture AssetManager::LoadSpriteIconMenu(MenuContentType type, bool isOn) {
  return LoadSprite("sprite-ui/menu", EnumName(type) + (isOn ? "_on" : "_off"));
}
Picture AssetManager::LoadSpriteSubTabIcon(SubTabType type, bool isActive) {
  // The suffixes differ from the _on and _off of the menu icons, and _deactive must be kept as
  // spelled to match the file names.
  return LoadSprite("sprite-ui/sub_tab_icon", EnumName(type) + (isActive ? "_active" : "_deactive"));
}
Picture AssetManager::LoadSpriteNews(NotificationType type) { return LoadSprite("sprite-ui/news", EnumName(type)); }
Picture AssetManager::LoadSpriteTowerTypeIcon(ContentType type) {
  return LoadSprite("sprite-ui/tower_type", EnumName(type));
}
Picture AssetManager::LoadSpritePassIcon(GroupGrowthPassType type, bool isOn) {
  return LoadSprite("sprite-ui/pass", EnumName(type) + (isOn ? "_on" : "_off"));
}
Picture AssetManager::LoadSpriteBackground(BannerType type) {
  return LoadSprite("sprite-ui", "banner_" + EnumName(type));
}
Picture AssetManager::LoadSpriteBannerShop(ShopTagType type) {
  return LoadSprite("sprite-ui/banner_shop", EnumName(type));
}
Picture AssetManager::LoadSpriteShopIcon(const std::string& name) { return LoadSprite("sprite-ui/shop_items", name); }
Picture AssetManager::LoadSpriteButtonCost(CurrencyType currencyType, bool isWatchAds, const std::string& nameExtra) {
  // Used for currencies other than gem and gold, whatever nameExtra holds.
  std::string name = "button-summon-gem";
  if (currencyType == CurrencyType::gem || currencyType == CurrencyType::gold)
    name = "button-" + (nameExtra.empty() ? "" : nameExtra + "-") + EnumName(currencyType);
  // Watching ads overrides the currency. Otherwise gold gives button-gold, or button-summon-gold
  // when nameExtra is summon.
  return LoadSprite("sprite-ui/buttons", isWatchAds ? "button-watch-ads" : name);
}
Picture AssetManager::LoadSpriteButtonCostFromSummon(CurrencyType currencyType, bool isWatchAds) {
  return LoadSpriteButtonCost(currencyType, isWatchAds, "summon");
}
Picture AssetManager::LoadAttendanceIconSprite(AttendanceIndex index, bool isSelected) {
  // Only the selected state has a suffix; the plain picture is the bare name.
  return LoadSprite("sprite-ui/attendance_icon", "attendance-" + EnumName(index) + (isSelected ? "-selected" : ""));
}
Picture AssetManager::LoadBannerSummon(const std::string& name) { return LoadSprite("sprite-ui/banner-summon", name); }
Picture AssetManager::LoadCharacterPickup(const std::string& name) {
  return LoadSprite("sprite-ui/summon/pickup_summon", name);
}
Picture AssetManager::LoadInformationImage(const std::string& name) {
  return LoadSprite("sprite-ui/information_image", name);
}
Picture AssetManager::LoadSpriteTutorialIcon(const std::string& name) {
  return LoadSprite("sprite-ui/tutorial_icon", name);
}
Picture AssetManager::LoadSpriteFlag(const std::string& currencyCode) {
  return LoadSprite("sprite-ui/flags", currencyCode);
}

// ---- Battle

Picture AssetManager::LoadSpriteMonster(const std::string& name) { return LoadSprite("sprite-ui/enemy", name); }
Picture AssetManager::LoadSpriteBuffSkill(const std::string& name) { return LoadSprite("sprite-ui/battle", name); }
Picture AssetManager::LoadSpriteResourceIconUnitSkill(const std::string& name) {
  return LoadSprite("sprite-ui/icon_skill", name);
}
Picture AssetManager::LoadSpriteResourceBattleSkillIcon(const std::string& name) {
  return LoadSprite("sprite-ui/batlle_skill", name);
}
Picture AssetManager::LoadSpriteInfiniteIcon(const std::string& name) {
  return LoadSprite("sprite-ui/infinite_card", name);
}

// ---- Maps

Picture AssetManager::LoadSpriteBackgroundMapChapter(int part, int chapter) {
  // Both numbers are padded to two digits: part 1, chapter 3 gives chapter_0103. Without the
  // padding, part 1, chapter 11 and part 11, chapter 1 would share a name.
  return LoadSprite("sprite-ui/map_chapter", fmt::format("chapter_{:02}{:02}", part, chapter));
}
Picture AssetManager::LoadSpriteBackgroundMapChapterInformation(const std::string& name) {
  return LoadSprite("sprite-ui/background_map_ui", name);
}
Picture AssetManager::LoadSpriteBackgroundMapChapterCollection(const std::string& name) {
  return LoadSprite("sprite-ui/background_map_collection", name);
}
// Unlike the chapter pictures, the part number isn't padded here: part 1 is simply 1.
Picture AssetManager::LoadBGPartStoryMode(int part) { return LoadSprite("sprite-ui/bg_part", fmt::format("{}", part)); }
Picture AssetManager::LoadSpriteDot(const std::string& name_dot, bool isEmpty) {
  return LoadSprite("sprite-ui/dot", name_dot + (isEmpty ? "_empty" : ""));
}

bool AssetManager::ExpectMap(int part, int chapter) {
  constexpr float scale = 1.03f;  // as the panels of the menu show them
  return Stage::Expect(LoadSpriteBackgroundMapChapter(part, chapter), scale);
}

// The answer of Stage::Expect is dropped, so unlike with ExpectMap the caller can't tell whether
// the picture is there yet.
void AssetManager::ExpectStage(const std::string& land) {
  constexpr float scale = 0.51f;
  Stage::Expect(LoadSpriteBackgroundMapChapterInformation(land), scale);
}

// A land consists of seven pictures, name_1 to name_7, and the result is true only when Stage
// reports each of them as there.
bool AssetManager::ExpectLand(const std::string& name, float scale) {
  constexpr int layers = 7;
  bool areThere = true;
  // The &= has no short circuit, so all seven layers are requested in one call even if the first
  // isn't there. With && the later ones would wait for the earlier.
  for (int layer = 1; layer <= layers; ++layer)
    areThere &= Stage::Expect(LoadSprite("sprite-ui/background_map", fmt::format("{}_{}", name, layer)), scale);
  return areThere;
}
