/*
 * Builds the localization keys that a fixed pattern cannot give: some rest on a choice among
 * cases, some on a number, some on a row of the item or shop config. What comes back is a key, not
 * a text, and the caller has to look it up in the current language. The functions keep no state
 * between calls. A value without a case of its own yields a general key in some of them and an
 * empty string in others, so a caller must know which to expect.
 */
#include "game/app/LocalizedHelper.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GuideEnums.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/data/StatEnums.h"

namespace {

// A type other than water, fire and wind counts as normal, so the two endless mode keys built from
// this word are never left without an element.
const char* EndlessElement(ElementalType type) {
  switch (type) {
    case ElementalType::water:
      return "water";
    case ElementalType::fire:
      return "fire";
    case ElementalType::wind:
      return "wind";
    default:
      return "normal";
  }
}

// Null both for an unknown product and for a row that is no subscription, so the two callers below
// need a single test.
const ShopConfigItem* Subscription(const std::string& productId) {
  const ShopConfigItem* row = GetConfig<ShopConfig>().GetConfig(productId);
  return row && row->product_type == ProductType::subscription ? row : nullptr;
}

}  // namespace

namespace LocalizedHelper {

std::string GetKeyDifficultyMode(int stage) {
  return fmt::format("uitext_common_{}", stage == 3 ? "hard" : stage == 2 ? "normal" : "easy");
}
std::string GetKeyElementalEndlessMode(ElementalType type) {
  return fmt::format("uitext_endless_mode_elemental_{}", EndlessElement(type));
}
std::string GetKeyDescriptionEndlessMode(ElementalType type) {
  return fmt::format("uitext_endless_mode_elemental_select_{}_info", EndlessElement(type));
}
// The element is ignored here and in the next function: one key serves them all.
std::string GetKeyHighestWaveEndlessMode(ElementalType) { return "uitext_endless_mode_wave_weekly"; }
std::string GetKeyCurrentWaveEndlessMode(ElementalType) { return "uitext_endless_mode_wave_daily"; }
std::string GetKeyGrowthPassSubTabName(const std::string& index_type) { return "name_text_title_" + index_type; }
std::string GetShopTag(ShopTagType type) {
  const char* tag = type == ShopTagType::new_tag ? "new" : type == ShopTagType::hot ? "hot" : "sale";
  return fmt::format("uitext_shop_{}_common", tag);
}
std::string GetKeyTitlePartMode(PartType type, int part) {
  return fmt::format("name_text_part_{}_{}", EnumName(type), part);
}

std::string GetKeyGrowthPassRequirementType(GrowthPassRequirementType type) {
  switch (type) {
    case GrowthPassRequirementType::clear_storymode:
      return "name_text_common_stage";
    case GrowthPassRequirementType::user_attendance:
      return "name_text_day_common";
    case GrowthPassRequirementType::summon_gold_level:
    case GrowthPassRequirementType::summon_gem_level:
    case GrowthPassRequirementType::summon_level:
      return "name_text_summon_level_common";
    default:
      return {};
  }
}

std::string GetKeyNotEnoughResource(ItemType itemType) { return KeyOf<ItemType>{"uitext_not_enough_{}"}(itemType); }
// A resource item gets uitext_not_enough_resource_ and the name of the currency; for an item of
// another type the currency has no effect on the key.
std::string GetKeyNotEnoughResource(ItemType itemType, CurrencyType type) {
  std::string key = GetKeyNotEnoughResource(itemType);
  return itemType == ItemType::resource ? key + "_" + EnumName(type) : key;
}
// The currency is worked out for an item of whatever type, but the overload it goes to uses it for
// resources only.
std::string GetKeyNotEnoughResource(const std::string& item_index) {
  return GetKeyNotEnoughResource(GetRow<ItemConfig>(item_index).item_type,
                                 CurrencyTypeExtension::ToCurrencyType(item_index));
}
std::string GetKeyTreasureStat(const std::string& key) { return "name_text_" + key; }
std::string GetKeyTreasureStatCollection(const std::string& key_treasure) { return key_treasure + "_collection"; }

std::string GetKey3StarFilter(Filter3StarType filterType) {
  switch (filterType) {
    case Filter3StarType::all:
      return "name_text_common_all";
    case Filter3StarType::enough_3_star:
      return "name_text_common_3_star";
    case Filter3StarType::no_3_star:
      return "name_text_common_no_3_star";
    default:
      return {};
  }
}

// Three ranks have a title of their own; the others share the one of common, so no key is asked
// for that ends in another rank.
std::string GetKeySummonSelectTitle(RankType type) {
  bool isNamed = type == RankType::rare || type == RankType::legend || type == RankType::superlegend;
  return KeyOf<RankType>{"uitext_pick_one_character_{}"}(isNamed ? type : RankType::common);
}

std::string GetKeySubTabGameTip(GameTipSubTabType type) {
  struct Group {
    const char* name;
    GameTipSubTabType first;
  };
  // The tabs are numbered within their group.
  constexpr Group groups[] = {
      {"endless_mode", GameTipSubTabType::endless_waves}, {"summon", GameTipSubTabType::summon_unit_piece},
      {"reward", GameTipSubTabType::reward_achievement},  {"battle", GameTipSubTabType::battle_resource},
      {"tower", GameTipSubTabType::tower_upgrade},        {"class", GameTipSubTabType::class_swordman},
      {"unit", GameTipSubTabType::unit_formation},        {"deck", GameTipSubTabType::deck_unit_preparation},
  };
  // The first group whose first tab is not above `type` wins, so the array must run from the
  // highest first tab down to the lowest. In ascending order the lowest group would catch every
  // tab. The number counts from 1 and has two digits: tower_upgrade gives
  // uitext_game_tip_tower_tab_01, and the member two after it, if still in that group, gives
  // _tab_03.
  if (type <= GameTipSubTabType::endless_monster_boss)
    for (const Group& group : groups)
      if (type >= group.first)
        return fmt::format("uitext_game_tip_{}_tab_{:02}", group.name,
                           static_cast<int>(type) - static_cast<int>(group.first) + 1);
  // Reached by members above endless_monster_boss and by those below the first tab of the last
  // group: their own name is the whole key.
  return EnumName(type);
}

std::string GetKeyNameSubscriptionPayment(const std::string& productId) {
  const ShopConfigItem* row = Subscription(productId);
  return row ? row->name_text : "";
}
std::string GetKeyDesSubscriptionPayment(const std::string& productId) {
  const ShopConfigItem* row = Subscription(productId);
  return row ? row->tooltip_text : "";
}

}  // namespace LocalizedHelper
