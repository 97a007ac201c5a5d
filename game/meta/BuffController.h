#pragma once
#include <cstdint>
#include <functional>

#include "engine/base/DateTime.h"
#include "engine/core/Observable.h"
#include "game/app/Refusal.h"
#include "game/data/Enums.h"

struct BuffShopConfigItem;

/// Boosters, which run for a while after they were bought, and the buffs on offer after a lost battle. Both go by the
/// number of their row. Spans are in seconds.
namespace BuffController {

/// Also one that never ran.
bool IsExpired(int buff_index_num);
bool IsAllExpired(BuffType buffType);
/// Calls when one has begun or run out, for what shows stats.
void OnRunningChange(Subscriptions& group, std::function<void()> f);
DateTime GetBuffTimeExpired(int index_num);
int64_t GetBuffTimeLeft(int indexNum);
/// What all purchases since it last ran out have given.
int64_t GetLongestTime(const BuffShopConfigItem& cfg);
/// What the next purchase would add.
double GetBuffDefaultDuration(const BuffShopConfigItem& cfg);
/// The share of that which is left.
double GetProgressTimeLeft(const BuffShopConfigItem& cfg);

/// What the next purchase costs; 0 for an advert.
int64_t GetPurchaseCost(int index_num, int groupIndex);
Refusal WhyNotBuy(int index_num, int groupIndex);
inline bool CanBuy(int index_num, int groupIndex) { return !WhyNotBuy(index_num, groupIndex); }
bool IsBuyMaxed(int index_num, int groupIndex);
/// Free while there are trials. False when it can't be bought.
bool BuyBooster(int index_num, int groupIndex);
/// `purchased`: how many of them this battle has seen; they raise the price.
Refusal WhyNotBuffLose(int index_num, int group_index, int purchased);
bool BuffLose(int index_num, int group_index, int purchased);

// The shop's offers change by themselves, or for gems.
int64_t GetRefreshTimeLeft();
Refusal WhyNotRefresh();
inline bool CanBuyRefresh() { return !WhyNotRefresh(); }
Observable<bool> GetObservableCanBuyRefresh();
bool BuyRefreshTime();
void Refresh();
/// Tells the statistics of boosters that have run out. Doesn't save.
void UpdateTimeBuff(BuffType buffType);

}  // namespace BuffController
