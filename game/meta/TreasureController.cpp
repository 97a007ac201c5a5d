/*
 * Works out which tiers of treasures are complete and what they add to the stats. Whether a tier
 * is complete isn't stored but derived from the collected treasures at each call; what is recorded
 * on claiming is that its reward was taken. For the sums, complete tiers are gathered from one set
 * or from all, filtered by target and, if asked, by group of stats, and added up for each stat.
 * Tiers are handed around as pointers into the config, not as copies.
 */
#include "game/meta/TreasureController.h"

#include <algorithm>

#include "engine/core/Loop.h"
#include "game/app/LocalizedHelper.h"
#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModel.h"
#include "game/state/TreasureModel.h"

namespace {

using TreasureController::StatValues;
using TreasureController::Tier;

const TreasureBuffConfig& Sets() { return GetConfig<TreasureBuffConfig>(); }

const TreasureBuffConfigItem& Set(const std::string& index) { return GetRow<TreasureBuffConfig>(index); }

const ItemConfigItem* Item(const std::string& reference) { return GetConfig<ItemConfig>().GetConfig(reference); }

// An empty slot isn't collected here. Those who want it to pass, such as IsBuffCollected, test for
// it themselves.
bool IsCollected(const TreasureBuffConfigItem::ItemAttribute& slot) {
  return slot.item_ref != NONE_STR && TreasureController::IsTreasureItemCollected(slot.item_ref);
}

// Null when the set has no tier of that rank; callers then treat the set as not activated.
const Tier* ActivatingTier(const std::string& index) {
  return FirstWhere(Set(index).buffAttributes,
                    [](const Tier& tier) { return tier.rankType == TreasureController::RANK_TO_ACTIVATE_BUFF; });
}

/// Hands over each stat that the tier raises, with by how much.
template <class F>
void ForEachStat(const Tier& tier, F f) {
  // The row only says which stats are raised. By how much comes from the tier's own slots, and
  // each stat gets the whole sum: slots of 1, 1 and 2 with two stats raise both by 4.
  const auto* stats = GetConfig<StatDetailConfig>().GetConfig(tier.stat_ref);
  if (!stats) throw Error("StatDetailConfig has no \"{}\", which treasures raise", tier.stat_ref);
  // The sum over all slots will do, because the callers pass complete tiers only.
  double value = TreasureController::GetTotalStatValueNoNeedCollected(tier);
  for (const auto& [type, unused] : stats->GetStats(0)) f(type, value);
}

template <class Passes>
StatValues Sum(const std::vector<const Tier*>& tiers, TreasureApplyTargetType target, Passes passes) {
  StatValues sum;
  for (const Tier* tier : tiers)
    if (tier->applyTargetType == target)
      ForEachStat(*tier, [&](StatType type, double value) {
        // A stat that isn't there yet starts at 0, so tiers that raise the same stat add up.
        if (passes(type)) sum[type] += value;
      });
  return sum;
}
StatValues Sum(const std::vector<const Tier*>& tiers, TreasureApplyTargetType target) {
  return Sum(tiers, target, [](StatType) { return true; });
}
StatValues Sum(const std::vector<const Tier*>& tiers, TreasureApplyTargetType target, GroupStatType group) {
  return Sum(tiers, target, [&](StatType type) { return GroupStatTypeExtension::ToGroupStatType(type) == group; });
}

// Keeps the order of the config, which GetIconBuff relies on to find the last complete tier.
void AddAvailable(std::vector<const Tier*>& tiers, const TreasureBuffConfigItem& set) {
  for (const Tier& tier : set.buffAttributes)
    if (TreasureController::IsBuffCollected(tier)) tiers.push_back(&tier);
}
std::vector<const Tier*> AllAvailable() {
  std::vector<const Tier*> tiers;
  for (const auto& set : Sets()) AddAvailable(tiers, set);
  return tiers;
}

template <class Test>
int CountTreasures(PartType partType, int part, int chapter, Test test) {
  // Counts reward entries, so a treasure that is listed twice counts twice. Other kinds of items
  // and references without a row are left out.
  auto rewards = StageController::GetRewardValidsFromChapter(partType, part, chapter);
  return static_cast<int>(std::count_if(rewards.begin(), rewards.end(), [&](const auto& reward) {
    const auto* item = Item(reward.rewardAtt->reward_item_ref);
    return item && item->item_type == ItemType::treasure_item && test(item->index_num);
  }));
}

// The list is a static and outlives a game, so it has to be emptied when one ends.
const AtGameEnd forget(TreasureController::ClearNotificationTreasure);

}  // namespace

bool TreasureController::IsTreasureItemCollected(int indexNum) {
  return GetPlayerModel<TreasureModel>().IsCollected(indexNum);
}
bool TreasureController::IsTreasureItemCollected(const std::string& indexName) {
  const auto* item = Item(indexName);
  // A name that the config doesn't know counts as not collected.
  return item && IsTreasureItemCollected(item->index_num);
}

// Empty slots ask for nothing: with three slots, one of them empty, two treasures complete the
// tier. A tier without any treasure is therefore complete from the start.
bool TreasureController::IsBuffCollected(const Tier& tier) {
  return std::all_of(tier.items.begin(), tier.items.end(),
                     [](const auto& slot) { return slot.item_ref == NONE_STR || IsCollected(slot); });
}

bool TreasureController::IsEverythingCollected() {
  return std::ranges::all_of(Sets(),
                             [](const auto& set) { return std::ranges::all_of(set.buffAttributes, IsBuffCollected); });
}

std::vector<const Tier*> TreasureController::GetBuffAvailables(const std::string& buffIndex) {
  std::vector<const Tier*> tiers;
  AddAvailable(tiers, Set(buffIndex));
  return tiers;
}

const std::string& TreasureController::GetIconBuff(const std::string& indexName) {
  auto available = GetBuffAvailables(indexName);
  // Last means last in the config; the tiers before it needn't be complete. With none complete it
  // is the first tier's icon, and a set without tiers throws. The reference points into the config
  // and not into the local list, so it outlives this call.
  return (available.empty() ? Set(indexName).buffAttributes.at(0) : *available.back()).resource_icon;
}

bool TreasureController::IsBuffActivated(const std::string& index) {
  const Tier* tier = ActivatingTier(index);
  return tier && IsBuffCollected(*tier);
}

// Only slots that name a treasure count: two found of three give about 0.67.
float TreasureController::GetProgressBuffActivate(const std::string& index) {
  const Tier* tier = ActivatingTier(index);
  if (!tier) return 0;
  auto count = [&](auto test) {
    return static_cast<float>(std::count_if(tier->items.begin(), tier->items.end(), test));
  };
  float all = count([](const auto& slot) { return slot.item_ref != NONE_STR; });
  // Without any named slot the progress is full, which agrees with IsBuffCollected and avoids a
  // division by zero.
  return all > 0 ? count(IsCollected) / all : 1;
}

// Empty in three cases: the item is unknown, no tier uses it, or its tier still lacks a treasure.
std::optional<int> TreasureController::IsBuffActivatedByItem(int indexNum) {
  const auto* item = GetConfig<ItemConfig>().GetConfig(indexNum);
  const Tier* tier = item ? GetBuffAttributeByItem(item->index_name) : nullptr;
  return tier && IsBuffCollected(*tier) ? std::optional(tier->buff_index_num) : std::nullopt;
}

const Tier* TreasureController::GetBuffAttributeByItem(const std::string& indexItem) {
  // If several sets name the treasure, the first in the config wins.
  for (const auto& set : Sets())
    if (const Tier* tier = set.GetAttribute(indexItem)) return tier;
  return nullptr;
}
const Tier* TreasureController::GetBuffAttribute(int indexBuff) { return Sets().GetAttribute(indexBuff); }

// Counts what was found so far: slots of 1, 2 and 3 with the first two collected give 3, while
// GetTotalStatValueNoNeedCollected gives 6.
double TreasureController::GetTotalStatValue(const Tier& tier) {
  double sum = 0;
  for (const auto& slot : tier.items)
    if (slot.item_ref != NONE_STR && IsTreasureItemCollected(slot.item_ref)) sum += slot.item_stat_value;
  return sum;
}
double TreasureController::GetTotalStatValueNoNeedCollected(const Tier& tier) {
  double sum = 0;
  for (const auto& slot : tier.items) sum += slot.item_stat_value;
  return sum;
}
// Shows the full gain, even while the tier is incomplete.
LocalizedParameter TreasureController::GetGain(const Tier& tier) {
  const double value = GetTotalStatValueNoNeedCollected(tier);
  return {LocalizedHelper::GetKeyTreasureStatCollection(tier.name_text),
          {StringHelper::FormatRoundPreciseValue(value, "0.00", 2, true)}};
}

bool TreasureController::IsTreasureItemCollectionRewarded(int buffIndexNum) {
  return GetPlayerModel<TreasureModel>().IsCollectedReward(buffIndexNum);
}
bool TreasureController::CanClaimTreasureReward(const Tier& tier) {
  return !IsTreasureItemCollectionRewarded(tier.buff_index_num) && IsBuffCollected(tier);
}

Rewards TreasureController::ClaimTreasureReward(const Tier& tier) {
  // An incomplete tier or a second claim gives empty rewards and changes nothing.
  if (!CanClaimTreasureReward(tier)) return {};
  // Marked before the reward is handed out, so that a claim made in the meantime already finds it
  // taken. The save follows when both are done.
  GetPlayerModel<TreasureModel>().CollectReward(tier.buff_index_num);
  Rewards rewards{{tier.gallery_reward_item_ref, tier.gallery_reward_item_value}};
  RewardController::Reward(rewards);
  GetPlayerModel<TreasureModel>().Save();
  CloudServicesController::LogEventMoneyItem({.item = tier.gallery_reward_item_ref,
                                              .amount = tier.gallery_reward_item_value,
                                              .reason = "TreasureBuff",
                                              .reason_detail = tier.stat_ref});
  return rewards;
}

const Tier* TreasureController::AnyTreasureItemCollectionCanClaimReward() {
  for (const auto& set : Sets())
    if (FirstWhere(set.buffAttributes, CanClaimTreasureReward)) return &set.buffAttributes[0];
  return nullptr;
}

// Unlike GetStatValue this doesn't ask for a target, so gains of castle and units for the same
// stat fall together. The number type is that of the last tier that raised the stat.
OrderedMap<StatType, std::pair<NumberType, double>> TreasureController::GetAllStatValue(const std::string& buffIndex) {
  OrderedMap<StatType, std::pair<NumberType, double>> sum;
  for (const Tier* tier : GetBuffAvailables(buffIndex))
    ForEachStat(*tier, [&](StatType type, double value) { sum[type] = {tier->numberType, sum[type].second + value}; });
  return sum;
}
StatValues TreasureController::GetStatValue(const std::string& buffIndex, TreasureApplyTargetType type) {
  return Sum(GetBuffAvailables(buffIndex), type);
}
StatValues TreasureController::GetStatValue(const std::string& buffIndex, GroupStatType groupStatType,
                                            TreasureApplyTargetType type) {
  return Sum(GetBuffAvailables(buffIndex), type, groupStatType);
}
StatValues TreasureController::GetAllStatValue(TreasureApplyTargetType type) { return Sum(AllAvailable(), type); }
StatValues TreasureController::GetAllStatValue(GroupStatType groupStatType, TreasureApplyTargetType type) {
  return Sum(AllAvailable(), type, groupStatType);
}
OrderedMap<GroupStatType, double> TreasureController::GetGetAllGroupValue(TreasureApplyTargetType type) {
  OrderedMap<GroupStatType, double> sum;
  // Stats of the same group are added: 3 and 2 make 5.
  for (const auto& [stat, value] : GetAllStatValue(type)) sum[GroupStatTypeExtension::ToGroupStatType(stat)] += value;
  return sum;
}

int TreasureController::GetTotalTreasureItem(PartType partType, int part, int chapter) {
  return CountTreasures(partType, part, chapter, [](int) { return true; });
}
int TreasureController::GetTotalTreasureItemCollected(PartType partType, int part, int chapter) {
  return CountTreasures(partType, part, chapter, [](int item) { return IsTreasureItemCollected(item); });
}

bool TreasureController::IsTreasureUnlocked() {
  const auto* content = GetConfig<ContentConfig>().GetConfig(ContentIndex::achive_reward_open);
  // The story has to be past the configured location; standing on it isn't enough. Without a
  // config row treasures stay locked.
  return content && StageController::GetLocationValue(PartType::mode_story) > content->GetLocation();
}

RxList<int>& TreasureController::buffsCollected() {
  // Made at the first call, so it is there even for code that runs while other statics are still
  // being set up.
  static RxList<int> tiers;
  return tiers;
}
void TreasureController::ClearNotificationTreasure() { buffsCollected().Clear(); }
