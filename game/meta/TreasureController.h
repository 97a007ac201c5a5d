#pragma once
#include <optional>
#include <string>
#include <utility>

#include "engine/core/RxList.h"
#include "game/app/LocalizedText.h"
#include "game/data/Rewards.h"
#include "game/data/StatEnums.h"
#include "game/data/TreasureBuffConfig.h"

/// Treasures, which strengthen castle and units when those that belong together are found. A set has several tiers; a
/// tier is complete when all its treasures are there, and every complete one counts. Sets go by the name of their row,
/// tiers by their number.
namespace TreasureController {

using Tier = TreasureBuffConfigItem::BuffAttribute;
using StatValues = OrderedMap<StatType, double>;

/// The tier that makes a set work.
inline constexpr RankType RANK_TO_ACTIVATE_BUFF = RankType::common;

bool IsTreasureItemCollected(int indexNum);
bool IsTreasureItemCollected(const std::string& indexName);
bool IsBuffCollected(const Tier& tier);
/// All tiers of all sets.
bool IsEverythingCollected();
std::vector<const Tier*> GetBuffAvailables(const std::string& buffIndex);
/// That of the last complete tier.
const std::string& GetIconBuff(const std::string& indexName);
bool IsBuffActivated(const std::string& index);
/// From 0 to 1.
float GetProgressBuffActivate(const std::string& index);
/// The number of the tier that this treasure belongs to, when it is complete.
std::optional<int> IsBuffActivatedByItem(int indexNum);
/// Null for a treasure without one.
const Tier* GetBuffAttributeByItem(const std::string& indexItem);
const Tier* GetBuffAttribute(int indexBuff);

/// Of the treasures that were found, and of all.
double GetTotalStatValue(const Tier& tier);
double GetTotalStatValueNoNeedCollected(const Tier& tier);
/// "Units’ health +3%".
LocalizedParameter GetGain(const Tier& tier);

// Every complete tier has a reward, once.
bool IsTreasureItemCollectionRewarded(int buffIndexNum);
bool CanClaimTreasureReward(const Tier& tier);
Rewards ClaimTreasureReward(const Tier& tier);
/// The first tier of a set that has one to claim, or null.
const Tier* AnyTreasureItemCollectionCanClaimReward();

// What the complete tiers add to the castle or to units.
OrderedMap<StatType, std::pair<NumberType, double>> GetAllStatValue(const std::string& buffIndex);
StatValues GetStatValue(const std::string& buffIndex, TreasureApplyTargetType type);
StatValues GetStatValue(const std::string& buffIndex, GroupStatType groupStatType, TreasureApplyTargetType type);
StatValues GetAllStatValue(TreasureApplyTargetType type);
StatValues GetAllStatValue(GroupStatType groupStatType, TreasureApplyTargetType type);
OrderedMap<GroupStatType, double> GetGetAllGroupValue(TreasureApplyTargetType type);

/// Treasures that the chapter's stages can give.
int GetTotalTreasureItem(PartType partType, int part, int chapter);
int GetTotalTreasureItemCollected(PartType partType, int part, int chapter);

bool IsTreasureUnlocked();

/// Tiers that a battle completed and the menu hasn't announced yet.
RxList<int>& buffsCollected();
void ClearNotificationTreasure();

}  // namespace TreasureController
