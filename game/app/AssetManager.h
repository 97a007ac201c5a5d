#pragma once
#include <memory>
#include <set>
#include <string>

#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/draw/Picture.h"
#include "engine/particle/Emitter.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/text/Font.h"
#include "game/base/SceneSingleton.h"
#include "game/data/EffectEnums.h"
#include "game/data/Enums.h"
#include "game/data/GuideEnums.h"
#include "game/data/ShopEnums.h"
#include "game/data/StatEnums.h"

/// Loads assets and keeps them in memory until they are released together. Pictures and skeletons are there at once: a
/// missing picture is logged and empty, a missing skeleton throws. Files arrive in a later frame.
class AssetGroup {
 public:
  virtual ~AssetGroup() = default;
  virtual Picture LoadSprite(const std::string& folder, const std::string& name);
  Skeleton LoadSkeleton(const std::string& character);
  Task<Template> LoadTemplate(std::string address);
  Task<Template> LoadTemplate(std::string folder, std::string name) { return LoadTemplate(folder + "/" + name); }
  Task<std::string> LoadText(std::string folder, std::string name);
  /// A picture to be laid side by side.
  Picture LoadTile(const std::string& folder, const std::string& name) { return LoadSprite(folder, name); }
  /// Of a character set, for all labels at once. Fonts stay for good.
  void LoadRichTextFont(CharacterSetType set, const std::string& language) { Fonts::Use(EnumName(set), language); }

  void ReleaseGroup() { kept_.clear(); }

 private:
  std::set<std::shared_ptr<const void>> kept_;
};

/// The game's assets by family: it knows their folders and how their names are built.
class AssetManager : public SceneSingleton<AssetManager>, public AssetGroup {
 public:
  Task<Template> LoadMainContentGameTip(GameTipTabType type);
  Task<Template> LoadSubContentGameTip(GameTipSubTabType type);

  /// By the name of the type, or what battles show for it.
  Effect LoadParticleObject(VFXType type);
  /// The character itself, or the effects that belong to it.
  Skeleton LoadSkeletonUnit(const std::string& resource_char, bool isFx = false);

  /// The icon of any reward, cost or holding.
  Picture LoadSpriteResourceIcon(ItemType item_type, const std::string& resource_icon, RankType rankType,
                                 SubContentType subContentType);
  Picture LoadSpriteCurrency(CurrencyType currencyType);
  Picture LoadSpriteCurrency(const std::string& name);
  Picture LoadSpriteUnitCard(const std::string& name);
  Picture LoadSpriteUnitPiece(const std::string& name);
  Picture LoadSpriteShareUnitPiece(RankType rankType);
  Picture LoadSpriteTowerIcon(const std::string& name);
  Picture LoadSpriteTowerPiece(const std::string& name);
  Picture LoadSpriteTreasure(const std::string& name);
  Picture LoadSpriteBattlePassIcon(const std::string& name);

  Picture LoadSpriteFrameRarityTreasure(RankType type);
  Picture LoadSpriteFrameOutlineRarityUnit(RankType type);
  Picture LoadSpriteFrameBoardRarityUnit(RankType type);
  Picture LoadSpriteTitleRank(RankType type);
  Picture LoadSpriteBannerLevel(int level, bool forceMax = false);
  Picture LoadSpriteClassIcon(ClassType type);
  Picture LoadSpriteIconElement(ElementalType type);
  Picture LoadElementBossSprite(ElementalType type);
  Picture LoadSpriteStat(const std::string& statName);
  Picture LoadSpriteStat(GroupStatType statType);

  Picture LoadSpriteIconMenu(MenuContentType type, bool isOn);
  Picture LoadSpriteSubTabIcon(SubTabType type, bool isActive);
  Picture LoadSpriteTowerTypeIcon(ContentType type);
  Picture LoadSpriteNews(NotificationType type);
  Picture LoadSpritePassIcon(GroupGrowthPassType type, bool isOn);
  Picture LoadSpriteBackground(BannerType bannerType);
  Picture LoadSpriteBannerShop(ShopTagType type);
  Picture LoadSpriteShopIcon(const std::string& name);
  Picture LoadSpriteButtonCost(CurrencyType currencyType, bool isWatchAds, const std::string& nameExtra = {});
  Picture LoadSpriteButtonCostFromSummon(CurrencyType currencyType, bool isWatchAds);
  Picture LoadAttendanceIconSprite(AttendanceIndex index, bool isSelected);
  Picture LoadBannerSummon(const std::string& name);
  Picture LoadCharacterPickup(const std::string& name);
  Picture LoadInformationImage(const std::string& name);
  Picture LoadSpriteTutorialIcon(const std::string& name);
  Picture LoadSpriteFlag(const std::string& currencyCode);

  Picture LoadSpriteMonster(const std::string& name);
  Picture LoadSpriteBuffSkill(const std::string& name);
  Picture LoadSpriteResourceIconUnitSkill(const std::string& name);
  Picture LoadSpriteResourceBattleSkillIcon(const std::string& name);
  Picture LoadSpriteInfiniteIcon(const std::string& name);

  Picture LoadSpriteBackgroundMapChapter(int part, int chapter);
  Picture LoadSpriteBackgroundMapChapterInformation(const std::string& name);
  Picture LoadSpriteBackgroundMapChapterCollection(const std::string& name);
  Picture LoadBGPartStoryMode(int part);
  Picture LoadSpriteDot(const std::string& name_dot, bool isEmpty);

  // What fills the window takes long to draw: asked for a moment before, it is there in time. See Stage::Expect.
  bool ExpectMap(int part, int chapter);
  /// On the panel of a stage.
  void ExpectStage(const std::string& land);
  /// Behind a battle, at `scale` times its own size.
  bool ExpectLand(const std::string& name, float scale);
};
