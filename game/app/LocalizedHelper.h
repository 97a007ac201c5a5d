/*
 * Offers localization keys in three forms: fixed strings, KeyOf objects that are called like
 * functions, and functions for keys that need a choice, a number or a config row. Nothing here
 * depends on the current language, as a key becomes a text only when LocalizationController looks
 * it up. Names of enumeration members go straight into many keys, so renaming a member changes the
 * key that is asked for, and the text tables have to change with it.
 */
#pragma once
#include <fmt/format.h>

#include <string>

#include "game/data/Enums.h"
#include "game/data/GuideEnums.h"
#include "game/data/ShopEnums.h"
#include "game/data/StatEnums.h"

/// Text keys that many screens share, and keys that are built from the names of enumeration members.
namespace LocalizedHelper {

// Being inline, each constant is one object for the whole program, however many files include the
// header. They are std::string rather than char pointers, so code that takes or returns a const
// std::string& can refer to them without making a temporary.
inline const std::string Select = "name_text_common_select";
inline const std::string Confirm = "name_text_common_confirm";
inline const std::string Cleared = "name_text_common_cleared";
inline const std::string Get = "name_text_common_get";
inline const std::string MAX = "text_max_common";
inline const std::string FREE = "uitext_common_free";
inline const std::string Lock = "name_text_common_lock";
inline const std::string Chapter = "text_chapter_common";
inline const std::string Part = "text_part_common";
inline const std::string Watch_Ad = "uitext_watch_ad";
inline const std::string Notice = "name_text_common_notice";
inline const std::string Go = "name_text_common_go";
inline const std::string Receive = "name_text_common_receive";
inline const std::string text_not_enough_resource = "text_not_enough_resource";
inline const std::string name_text_common_selected = "name_text_common_selected";
inline const std::string name_text_common_deck_slot = "name_text_common_deck_slot";
inline const std::string name_text_common_select_deck = "name_text_common_select_deck";
inline const std::string name_text_common_claim_amount = "name_text_common_claim_amount";
inline const std::string name_text_desc_unlock_deck_gold = "name_text_desc_unlock_deck_gold";
inline const std::string name_text_desc_unlock_deck_gem = "name_text_desc_unlock_deck_gem";
inline const std::string name_text_no_obtain_treasure_buff = "name_text_no_obtain_treasure_buff";
inline const std::string name_text_obtain_treasure_buff = "name_text_obtain_treasure_buff";
inline const std::string name_text_desc_sweep = "name_text_desc_sweep";
inline const std::string name_text_desc_exchange_total_amount = "name_text_desc_exchange_total_amount";
inline const std::string Rank = "name_text_common_rank_param";
inline const std::string Stage = "name_text_stage";
inline const std::string Summon_level = "name_text_title_summon_level";
inline const std::string name_text_desc_exchange_buy = "name_text_desc_exchange_buy";
inline const std::string name_text_desc_exchange_enough = "name_text_desc_exchange_enough";
inline const std::string uitext_watch_ad_to_claim = "uitext_watch_ad_to_claim";
inline const std::string TEXT_PURCHASED_SUCCESS = "uitext_shop_purchase_complete";
inline const std::string TEXT_PURCHASED_FAIL = "uitext_shop_purchase_failed";

/// A key for each member of an enumeration: its name takes the place of {}.
template <class E>
struct KeyOf {
  // A plain pointer keeps KeyOf a literal type, which lets the objects below be constexpr. The
  // characters must outlive the object, as string literals do.
  const char* pattern;
  // Turns the member into its name and leaves the rest to the overload for strings, so both ways
  // give the same key.
  std::string operator()(E member) const { return (*this)(EnumName(member)); }
  // The pattern is not a compile-time constant here, hence fmt::runtime: a malformed pattern shows
  // only when a key is built, as an exception from fmt. The name is not checked against the
  // enumeration, so a misspelt one gives a key that may have no text.
  std::string operator()(const std::string& name) const { return fmt::format(fmt::runtime(pattern), name); }
};
inline constexpr KeyOf<GroupStatType> GetKeyShortStatInput{"name_text_abb_stat_{}_input"};
// Differs from GetKeyStat only by the ending: for a stat named x this gives
// name_text_stat_x_input, the other name_text_stat_x.
inline constexpr KeyOf<GroupStatType> GetKeyStatInput{"name_text_stat_{}_input"};
inline constexpr KeyOf<GroupStatType> GetKeyStat{"name_text_stat_{}"};
inline constexpr KeyOf<ShopBuyLimitType> GetKeyPurchaseLimit{"uitext_common_{}_purchase_limit"};
inline constexpr KeyOf<FilterType> GetKeyFilterType{"uitext_filter_type_{}"};
inline constexpr KeyOf<ApplyTargetType> GetKeyApplyTargetType{"uitext_common_apply_target_{}"};
inline constexpr KeyOf<ContentIndex> GetKeyRequireContentLock{"name_text_condition_content_require_{}"};
inline constexpr KeyOf<ContentUpgradeType> GetKeyUpgradeTypeSubTab{"name_text_sub_tab_upgrade_type_{}"};
// Shares its prefix with GetKeyGrowthPassSubTabName, so a part type and a growth pass index of the
// same name would lead to the same text.
inline constexpr KeyOf<PartType> GetKeyPartMode{"name_text_title_{}"};
inline constexpr KeyOf<GroupGrowthPassType> GetKeyGrowthPassTabName{"name_text_growth_pass_{}"};
inline constexpr KeyOf<MenuContentType> GetKeyMenuContent{"name_text_tab_{}"};
inline constexpr KeyOf<RankType> GetKeyRank{"name_text_rank_{}"};
// The name may stand in the middle of a key too: rare gives name_text_rare_required_treasure here,
// and name_text_rank_rare from GetKeyRank.
inline constexpr KeyOf<RankType> GetKeyTreasureRequired{"name_text_{}_required_treasure"};
inline constexpr KeyOf<MissionType> GetKeyMissionType{"name_text_mission_type_{}"};
inline constexpr KeyOf<ClassType> GetKeyClassType{"name_text_class_{}"};
inline constexpr KeyOf<TooltipShortcutType> GetKeyTooltipContent{"uitext_tooltip_content_{}"};
inline constexpr KeyOf<LinkButtonType> GetKeyInformationLink{"uitext_information_button_link_{}"};
inline constexpr KeyOf<InformationIndexType> GetKeyTitleInfomration{"uitext_text_information_{}"};

/// 3 is hard, 2 normal, all else easy.
std::string GetKeyDifficultyMode(int stage);
std::string GetKeyElementalEndlessMode(ElementalType type);
std::string GetKeyDescriptionEndlessMode(ElementalType type);
// The type does not change the result, here or in GetKeyCurrentWaveEndlessMode.
std::string GetKeyHighestWaveEndlessMode(ElementalType type);
std::string GetKeyCurrentWaveEndlessMode(ElementalType type);
std::string GetKeyGrowthPassSubTabName(const std::string& index_type);
std::string GetShopTag(ShopTagType type);
// Carries the number of the part as well as its type, unlike GetKeyPartMode: part 2 of a type
// named x gives name_text_part_x_2.
std::string GetKeyTitlePartMode(PartType type, int part);
/// Empty for a type without a text of its own.
std::string GetKeyGrowthPassRequirementType(GrowthPassRequirementType type);
// Leaves out the currency even for a resource; the overload with a CurrencyType adds it.
std::string GetKeyNotEnoughResource(ItemType itemType);
std::string GetKeyNotEnoughResource(ItemType itemType, CurrencyType type);
/// By the reference of an item.
std::string GetKeyNotEnoughResource(const std::string& item_index);
std::string GetKeyTreasureStat(const std::string& key);
// Takes a finished key, such as GetKeyTreasureStat returns, and not the bare name: x becomes
// name_text_x there and name_text_x_collection here.
std::string GetKeyTreasureStatCollection(const std::string& key_treasure);
// Empty for a value outside the three filters.
std::string GetKey3StarFilter(Filter3StarType filterType);
std::string GetKeySummonSelectTitle(RankType type);
// A numbered key within the tab's group, or the bare name of the member where it belongs to no
// group.
std::string GetKeySubTabGameTip(GameTipSubTabType type);
/// Of a subscription, by its product in the store; empty for anything else.
std::string GetKeyNameSubscriptionPayment(const std::string& productId);
std::string GetKeyDesSubscriptionPayment(const std::string& productId);

}  // namespace LocalizedHelper
