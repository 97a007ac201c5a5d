#pragma once
#include <string>
#include <vector>

#include "game/app/Refusal.h"
#include "game/data/Rewards.h"
#include "game/data/ShopEnums.h"

struct ShopConfigItem;

namespace ShopController {

/// All but what costs money, while there is no store.
bool IsForSale(const ShopConfigItem& shopCfg);
/// In the order of the table. Without a store some categories are empty.
std::vector<const ShopConfigItem*> GetGoods(ShopCategoryType category);
/// Whether any of the goods there holds some of the item, also those that he can't buy yet.
bool Sells(ShopCategoryType category, const std::string& item);
/// What one purchase gives now: a box gives what is in it, and the card of a unit that the player has some pieces.
Rewards GetListReward(const ShopConfigItem& shopCfg);

/// An item and how many; "none" for what is free, what an advert pays for and what costs money.
std::pair<std::string, int64_t> GetPrice(const ShopConfigItem& cfg);
/// Nothing can be paid with mileage.
bool IsEnoughToBuy(const ShopConfigItem& cfg);
/// All purchases of its period, or of his whole time, are used up, or he has the pass already. A subscription never is.
bool IsSoldOut(const ShopConfigItem& cfg);
/// He hasn't played long enough or come far enough.
Refusal WhyLocked(const ShopConfigItem& cfg);
/// It is locked, there are no purchases left, the wait isn't over, or the price isn't held.
Refusal WhyNotBuy(const ShopConfigItem& cfg);
inline bool CanBuyShop(const ShopConfigItem& cfg) { return !WhyNotBuy(cfg); }
/// Charges, gives, saves and starts an upload. Gives nothing when it can't be bought, except what the store sells: that
/// has been charged already. `logId` is that of the sale or the advert.
Rewards BuyShop(int index_num, const std::string& logId = "");

// Some entries have to wait between two purchases.

/// In seconds; 0 or less when the wait is over.
int64_t GetAdWaitTime(const ShopConfigItem& cfg);
/// It is an entry that waits, and the wait is over.
bool CanRecoveryBuyValue(const ShopConfigItem& cfg);
/// A new wait begins, unless one runs.
void ResetTimeRecovery(const ShopConfigItem& cfg);

}  // namespace ShopController
