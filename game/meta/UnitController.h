#pragma once
#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Observable.h"
#include "game/data/UnitLevelConfig.h"
#include "game/data/UnitSkillConfig.h"
#include "game/meta/GrowthPrice.h"
#include "game/state/UnitModel.h"

struct ItemConfigItem;
struct LocalizedParameter;

/// The player's units: what they cost and how they rise. A unit goes by the number or the name of its card. Who hits
/// whom in a battle is in game/battle/units.
///
/// What pays and grants asks its own `Can...` first and answers false when that says no.
namespace UnitController {

using Attribute = UnitLevelConfigItem::Attribute;

/// The band that holds for the unit now: its price, its stats and its looks. Before the unit is hired, what that costs.
const Attribute& GetAttribute(int index_num);
/// Its character and skin.
std::pair<std::string, std::string> GetResourceCharAlly(int indexNum);

bool IsUnitUnlock(int index_num);
bool AnyUnitEqualValue(const std::function<bool(const UnitModel::UnitGrowth&)>& test);

// Hiring, with pieces of the unit

Refusal WhyNotUnlock(int index_num);
inline bool CanUnlock(int index_num) { return !WhyNotUnlock(index_num); }
Observable<bool> GetCanUnlockRx(int index_num);
bool UnlockUnit(int index_num);

// Levels. At some of them the unit has to break through, for pieces; shared ones help out.

bool IsUnitMaxLevel(int index_num);
/// Of the item that isn't pieces.
double GetLevelCost(int index_num);
Refusal WhyNotUpgrade(int index_num);
inline bool CanUpgrade(int index_num) { return !WhyNotUpgrade(index_num); }
Observable<bool> GetCanUpgradeRx(int index_num);
/// The first item that is short, or an empty text.
inline std::string GetLackingResourceOnUpgrade(int index_num) { return WhyNotUpgrade(index_num).lacking; }
/// The next save writes it: one level may follow the other quickly.
bool UpgradeUnit(int index_num);

int GetTotalPieceCost(int index_num);
PieceNeed GetRemainingPieceToUpgrade(int index_num);
Observable<int> GetRemainingPieceToUpgradeRx(int index_num);

// Promotions. Each opens stats of its own, its stars: `slot` is the promotion, `statIndex` the place among its stats.

Refusal WhyNotPromote(int index_num);
inline bool IsCanPromoUnit(int index_num) { return !WhyNotPromote(index_num); }
/// Whether the price is there; the unit may still be too low.
Observable<bool> GetPromoteResourceRequireChangeRx(int index_num);
inline std::string GetLackingResourceOnPromoUnit(int index_num) { return WhyNotPromote(index_num).lacking; }
bool PromoteUnit(int index_num);

Refusal WhyNotUpgradePromoStar(int index_num, int slot, int statIndex);
inline bool IsCanUpgradePromoStar(int index_num, int slot, int statIndex) {
  return !WhyNotUpgradePromoStar(index_num, slot, statIndex);
}
Observable<bool> GetPromoStarResourceRequireChangeRx(int index_num, int slot, int statIndex);
bool UpgradePromoStar(int index_num, int slot, int statIndex);

// Lists and texts

/// The cards of all units, or those that the filter lets through; by level it sorts them, the highest first.
std::vector<const ItemConfigItem*> GetSortUnit(FilterType filterType);
std::vector<const ItemConfigItem*> GetSortUnit(FilterType filterType,
                                               const std::function<bool(const ItemConfigItem&)>& onCompareProperty);
/// What the skill does at that level, and how it grows with the next.
LocalizedParameter GetKeySkillDescription(const UnitSkillConfigItem& skCfg, int max_level, int lv);

// Food, before what the castle saves.
double GetBaseFoodCost(const std::string& index_name);
double GetBaseFoodCost(int index_num);
/// What the deck's units cost, the dearest first. An empty slot costs 0.
std::vector<double> GetDescendingCost(int deck);
/// The `rank` dearest of those that cost no more than `maximumFood`, counted from 1.
double GetHigherCost(int deck, double maximumFood, int rank);

/// What the castle saves, in per cent.
double GetFoodTowerBuff();
/// Who prices many units asks once for what the castle saves.
double GetFoodCost(const std::string& index_name, double towerBuff = GetFoodTowerBuff());

}  // namespace UnitController
