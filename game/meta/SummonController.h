#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Observable.h"
#include "game/app/Refusal.h"
#include "game/data/Rewards.h"
#include "game/data/SummonDetailConfig.h"
#include "game/data/SummonItemConfig.h"
#include "game/data/SummonLevelConfig.h"

struct ItemConfigItem;

/// Summons units: who can pay for it, what comes, and what is special today. All offers share one summon level, which
/// rises with every unit summoned. An offer goes by its row or the number of that.
namespace SummonController {

using Offer = SummonDetailConfigItem;
using Entry = SummonItemConfigItem::ItemAttribute;

struct SummonData {
  const Entry* attribute = nullptr;  // that gave it first; of a fixed reward only pieces have one
  int64_t value = 0;
};
/// By item, in the order in which they came. Without rewards nothing happened: the summon couldn't be paid.
struct SummonResult {
  OrderedMap<std::string, SummonData> rewards;
  bool useTicket = false;
};

// Paying: with the offer's tickets when they reach, else its price for that many, or with an advert.

Refusal WhyNotSummon(int index_num, int count, bool isWatchAds);
inline bool CanSummon(int index_num, int count, bool isWatchAds) { return !WhyNotSummon(index_num, count, isWatchAds); }
/// Follows what the player holds and the adverts that are left; that a wait is over shows at the next question.
Observable<bool> CanSummonRx(int index_num, int count, bool isWatchAds);
bool IsSummonCanCostTicket(int index_num, int count);
/// `indexCost`: which of the offer's prices; each draws from a pool of its own.
Refusal WhyNotSummonGrade(const Offer& detailCfg, int indexCost);
inline bool CanSummonGrade(const Offer& detailCfg, int indexCost) { return !WhyNotSummonGrade(detailCfg, indexCost); }

// They grant what came, and save.
SummonResult Summon(const Offer& detailCfg, int count, bool isWatchAds);
SummonResult SummonGrade(const Offer& detailCfg, int indexCost);
/// The card that the player chose from that price's pool; its pieces when he has the unit. Nobody draws.
SummonResult SummonSelected(const Offer& detailCfg, int indexCost, const Entry& chosen);
/// Tells the statistics what a press has brought.
void LogGains(const Offer& detailCfg, const SummonResult& result, const std::string& u_ad_id = "");

/// Some units come only once the story is at their place.
bool IsStoryFarEnough(const Entry& entry);

// Chances, from 0 to 1, by which the draws go. A level of -1 is that of the player.

/// Of getting a card, or else pieces.
double GetProbabilityOfGroup(const Offer& detailCfg, bool isCard, int customizeLevel = -1);
/// Of a rank, with what is special today.
double GetProbabilityOfRank(const Offer& detailCfg, RankType rankType, int customizeLevel = -1);
/// Of this card among all cards, or of these pieces among all pieces. `indexCost`: for an offer whose prices have pools
/// of their own.
double GetProbabilityPerItem(const Offer& detailCfg, const std::string& item_ref, int customizeLevel = -1,
                             int indexCost = -1);

// Adverts: a few in each period, with a wait between two of them

bool CanWatchAdvertisement(const Offer& cfg);
bool IsSummonInWaitingAdvertisement(const Offer& cfg);
bool IsSummonInWaitingPeriodAdvertisement(const Offer& cfg);
/// In seconds, until the next one.
int64_t GetRemaniningTimeResetAdvertisement(const Offer& cfg);
bool IsSummonCanResetPeriodAdvertisement(const Offer& cfg);
std::vector<const Offer*> GetSummonsCanResetPeriodAdvertisement();
/// How long one lasts, in seconds.
int64_t GetPeriodAdvertisement(const Offer& cfg);
/// Begins a new period, and saves.
void ResetPeriodAdvertisement(const Offer& cfg);

// The first units of some offers are fixed. `index` counts those rewards.

bool CanClaimFixedReward(int index_num, int index);

// The summon level

/// -1 for an unknown offer.
int GetSummonLevel(int index_num);
/// Each level that was left behind has a reward, the highest one when its length was summoned. By the number of the
/// table of levels.
bool IsCanTakeReward(int summon_index_num);
Rewards TakeLevelReward(int summon_index_num);

// What is special for a while: a unit or a rank that comes more often, or a unit that comes at another rank

/// Null when the offer has nothing special.
const Entry* GetPickupUnitToday(const Offer& detailCfg);
/// Only of an offer where a unit comes at another rank.
const Entry* GetAttributeByGradeChange(const Offer& detailCfg);
PickupGrade GetProbabilityGradeToday(const Offer& detailCfg);
inline bool ContainPickupUnit(const Offer& detailCfg) {
  return detailCfg.summon_type == SummonType::summon_unit_pickup;
}

void InitPickupResetTime(const Offer& cfg);
/// In seconds, until something else is special; below 0 when that is overdue.
int64_t GetRemainingTimePickupResetTime(const Offer& cfg);
/// When a step ends that begins today: no later one is right.
DateTime GetLatestPickupResetTime(const Offer& cfg);
/// Once a day, before the time of the next daily reset moves on.
void DailyResetPickupTime();

}  // namespace SummonController
