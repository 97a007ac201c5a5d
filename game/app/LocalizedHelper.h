#pragma once
#include <string>

#include "game/data/Enums.h"
#include "game/data/GuideEnums.h"
#include "game/data/ShopEnums.h"
#include "game/data/StatEnums.h"

/// Text keys that many screens share, and keys that are built from the names of enumeration members.
namespace LocalizedHelper {

inline const std::string Confirm = "name_text_common_confirm";
inline const std::string MAX = "text_max_common";
inline const std::string Chapter = "text_chapter_common";
inline const std::string Part = "text_part_common";
inline const std::string Notice = "name_text_common_notice";
inline const std::string Go = "name_text_common_go";
inline const std::string name_text_common_selected = "name_text_common_selected";
inline const std::string name_text_desc_unlock_deck_gold = "name_text_desc_unlock_deck_gold";
inline const std::string name_text_desc_unlock_deck_gem = "name_text_desc_unlock_deck_gem";
inline const std::string name_text_desc_sweep = "name_text_desc_sweep";
inline const std::string Stage = "name_text_stage";
inline const std::string Summon_level = "name_text_title_summon_level";
inline const std::string TEXT_PURCHASED_SUCCESS = "uitext_shop_purchase_complete";
inline const std::string TEXT_PURCHASED_FAIL = "uitext_shop_purchase_failed";

std::string GetKeyElementalEndlessMode(ElementalType type);
std::string GetKeyDescriptionEndlessMode(ElementalType type);
std::string GetKeyHighestWaveEndlessMode(ElementalType type);
std::string GetKeyCurrentWaveEndlessMode(ElementalType type);
std::string GetKeyShortStatInput(GroupStatType type);
std::string GetKeyPurchaseLimit(ShopBuyLimitType limitType);
std::string GetKeyFilterType(FilterType type);
std::string GetKeyApplyTargetType(ApplyTargetType type);
std::string GetKeyGrowthPassSubTabName(const std::string& index_type);
std::string GetKeyStat(GroupStatType type);
std::string GetKeyStat(const std::string& typeStr);
std::string GetKeyMenuContent(MenuContentType type);
std::string GetKeyPartMode(PartType type);
std::string GetKeyTitlePartMode(PartType type, int part);
std::string GetKeyRank(RankType type);
std::string GetKeyMissionType(MissionType type);
/// Empty for a type without a text of its own.
std::string GetKeyGrowthPassRequirementType(GrowthPassRequirementType type);
std::string GetKeyNotEnoughResource(ItemType itemType);
std::string GetKeyNotEnoughResource(ItemType itemType, CurrencyType type);
/// By the reference of an item.
std::string GetKeyNotEnoughResource(const std::string& item_index);
std::string GetKeyClassType(ClassType type);
std::string GetKeyTooltipContent(TooltipShortcutType type);
std::string GetKeyTitleInfomration(InformationIndexType index);
std::string GetKeyTreasureStatCollection(const std::string& key_treasure);
std::string GetKey3StarFilter(Filter3StarType filterType);
std::string GetKeySummonSelectTitle(RankType type);
std::string GetKeySubTabGameTip(GameTipSubTabType type);
/// Of a subscription, by its product in the store; empty for anything else.
std::string GetKeyNameSubscriptionPayment(const std::string& productId);
std::string GetKeyDesSubscriptionPayment(const std::string& productId);

}  // namespace LocalizedHelper
