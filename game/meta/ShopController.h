#pragma once
#include <string>

#include "game/meta/Rewards.h"

struct ShopConfigItem;

namespace ShopController {

/// What one purchase gives: a box gives what is in it.
Rewards GetListReward(const ShopConfigItem& shopCfg);
/// For what is paid here. The store charges before it asks for the goods, so its products are always given.
bool IsEnoughToBuy(const ShopConfigItem& cfg);
/// Charges, gives, saves and starts an upload. `logId` is that of the sale or the advert. Gives nothing when the price
/// isn't held.
Rewards BuyShop(int index_num, int count, const std::string& logId = "");

// Some entries have to wait between two purchases.
/// In seconds; 0 or less when it can be bought.
int64_t GetAdWaitTime(const ShopConfigItem& cfg);
/// It does wait, and the wait is over.
bool CanRecoveryBuyValue(const ShopConfigItem& cfg);
void ResetTimeRecovery(const ShopConfigItem& cfg);
bool CanWatchAd(const ShopConfigItem& cfg);
/// A purchase back for each wait that has passed.
void RecoveryBuyValue(const ShopConfigItem& cfg);

}  // namespace ShopController
