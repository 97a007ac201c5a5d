/*
 * Turns rows of the shop table into purchases. WhyNotBuy gathers the conditions (lock, purchases
 * left, wait, price), and BuyShop asks it before it works out the rewards, charges, counts the
 * purchase, gives the rewards and saves. What a row has used up is kept in its ShopModel record,
 * found by index_num: the purchases left, the start of their period and the start of the wait.
 * Cash rows go through BuyShop without those conditions.
 */
#include "game/meta/ShopController.h"

#include <algorithm>

#include "game/base/StaticUtilsConvert.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/RandomBoxConfig.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/meta/IAPController.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/TimeController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/ShopModel.h"
#include "game/state/StatisticModel.h"

namespace {

ShopModel& Shop() { return GetPlayerModel<ShopModel>(); }
bool HasLimit(const ShopConfigItem& row) { return row.buy_limit_type != ShopBuyLimitType::none; }
// The table gives the wait in minutes. The widening comes before the product, so a long wait can't
// overflow an int.
int64_t SecondsToWait(const ShopConfigItem& row) { return 60 * int64_t{row.purchase_waiting_time}; }

// GetPrice names no item for cash, adverts and free goods, so only gems and gold are taken here.
// For cash the rewards themselves are booked as paid currency instead.
void Charge(const ShopConfigItem& row, const Rewards& rewards) {
  const auto [item, price] = ShopController::GetPrice(row);
  if (item != NONE_STR) ItemController::Cost(item, price, "Shop");
  if (row.purchase_item != ShopPurchaseType::cash) return;
  auto& statistics = GetPlayerModel<StatisticModel>();
  for (const auto& [reward, amount] : rewards)
    statistics.AddPaidCurrency(CurrencyTypeExtension::ToCurrencyType(reward), amount);
  RewardController::AddModelUsed(statistics);
}

void CountPurchase(const ShopConfigItem& row) {
  auto& record = Shop().GetShopItem(row.index_num);
  DateTime now = TimeController::UtcNow();
  if (HasLimit(row)) {
    // The period starts with the first purchase out of a full count, so this is tested before the
    // count drops. With a limit of 3 the purchase that leaves 2 sets the time and the next two
    // keep it; an advert sets it anew with each purchase.
    if (row.isAdPurchase() || record.buyLeftRx.Get() == row.buy_limit_count) record.lastTimeReceiveBuyTurnRx = now;
    // Cash purchases arrive unchecked, so the count may be 0 already and must not go below it.
    record.buyLeftRx = std::max(0, record.buyLeftRx.Get() - 1);
  }
  record.lastTimeBuyRx = now;
  if (!Shop().firstPurchase.IsSet()) Shop().firstPurchase = now;
  Shop().lastPurchase = now;
}

void Log(const ShopConfigItem& row, const Rewards& rewards, const std::string& logId) {
  bool isCash = row.purchase_item == ShopPurchaseType::cash;
  if (!isCash && !row.isAdPurchase()) return;
  const char* reason = isCash ? "IAPShop" : "Shop";
  CloudServicesController::LogGains(rewards, {.resource_result = reason,
                                              .reason = reason,
                                              .reason_detail = isCash ? row.productId() : EnumName(row.index_name),
                                              .u_sale_id = isCash ? logId : "",
                                              .u_ad_id = isCash ? "" : logId,
                                              .isPaid = isCash});
}

}  // namespace

bool ShopController::IsForSale(const ShopConfigItem& shopCfg) {
  return shopCfg.purchase_item != ShopPurchaseType::cash || IAPController::HasStore();
}

std::vector<const ShopConfigItem*> ShopController::GetGoods(ShopCategoryType category) {
  auto goods = GetConfig<ShopConfig>().GetConfigs(category);
  std::erase_if(goods, [](const ShopConfigItem* row) { return !IsForSale(*row); });
  return goods;
}

bool ShopController::Sells(ShopCategoryType category, const std::string& item) {
  return std::ranges::any_of(GetGoods(category), [&](const ShopConfigItem* row) {
    return row->item_index_ref == item || GetListReward(*row).Contains(item);
  });
}

Rewards ShopController::GetListReward(const ShopConfigItem& shopCfg) {
  const auto* item = GetConfig<ItemConfig>().GetConfig(shopCfg.item_index_ref);
  if (!item) throw Error("ItemConfig has no \"{}\", which the shop sells", shopCfg.item_index_ref);
  Rewards rewards;
  // A box is opened up and item_count multiplies its contents: 3 boxes with 50 gold each add 150
  // gold.
  if (item->item_type != ItemType::random_box)
    RewardController::AddWorth(rewards, shopCfg.item_index_ref, shopCfg.item_count);
  else
    for (const auto& [content, amount] : GetConfig<RandomBoxConfig>().GetRewards(shopCfg.item_index_ref))
      RewardController::AddWorth(rewards, content, amount * shopCfg.item_count);
  return rewards;
}

std::pair<std::string, int64_t> ShopController::GetPrice(const ShopConfigItem& cfg) {
  using Type = ShopPurchaseType;
  // The price is text and is parsed only for these two types. The type's own name serves as the
  // item's index, so renaming an enumerator would change what is charged.
  if (!IsOneOf(cfg.purchase_item, {Type::item_resource_gem, Type::item_resource_gold})) return {NONE_STR, 0};
  return {EnumName(cfg.purchase_item), StaticUtils::StringToLong(cfg.purchase_price)};
}

bool ShopController::IsEnoughToBuy(const ShopConfigItem& cfg) {
  const auto [item, price] = GetPrice(cfg);
  return cfg.purchase_item != ShopPurchaseType::item_resource_mileage &&
         (item == NONE_STR || ItemController::IsEnoughItem(item, price));
}

bool ShopController::IsSoldOut(const ShopConfigItem& cfg) {
  // A pass may have come as a present: a second one would be worth nothing.
  if (cfg.category_type == ShopCategoryType::pass && ItemController::GetAmount(cfg.item_index_ref) > 0) return true;
  return HasLimit(cfg) && cfg.product_type != ProductType::subscription &&
         Shop().GetShopItem(cfg.index_num).buyLeftRx.Get() <= 0;
}

Refusal ShopController::WhyLocked(const ShopConfigItem& cfg) {
  if (GetPlayerModel<StatisticModel>().minutePlayedRx.Get() < cfg.buy_time)
    return {"uitext_common_shop_lock_time_text", {cfg.buy_time}};
  // Reaching the stage is enough; it needn't be cleared.
  if (cfg.buy_stage == NONE_STR || StageController::GetLocationValue(PartType::mode_story) >= cfg.buy_stage_location())
    return {};
  const StagePoint stage = cfg.buy_stage_detail();
  return {"uitext_common_shop_lock_stage_text", {stage.part, stage.chapter, stage.stage}};
}

// The first reason found is the one shown, so the order matters: a locked row reports its lock
// even when it is sold out too.
Refusal ShopController::WhyNotBuy(const ShopConfigItem& cfg) {
  if (Refusal why = WhyLocked(cfg)) return why;
  if (IsSoldOut(cfg) || cfg.purchase_item == ShopPurchaseType::item_resource_mileage) return Refusal::Silent();
  if (const int64_t seconds = GetAdWaitTime(cfg); seconds > 0) return {"uitext_free_gem_waiting_time", {seconds}};
  return IsEnoughToBuy(cfg) ? Refusal() : ItemController::Lacking(GetPrice(cfg).first);
}

Rewards ShopController::BuyShop(int index_num, const std::string& logId) {
  const auto& row = GetRow<ShopConfig>(index_num);
  if (row.purchase_item != ShopPurchaseType::cash && !CanBuyShop(row)) return {};
  // Worked out once for charging, giving and logging: the worth depends on what the player owns,
  // so a second call after Reward could differ. An unknown item also throws here, before anything
  // is charged.
  Rewards rewards = GetListReward(row);
  ResetTimeRecovery(row);  // saves, so before anything is paid
  Charge(row, rewards);
  CountPurchase(row);
  RewardController::Reward(rewards);
  Shop().Save();
  if (row.purchase_item == ShopPurchaseType::cash) PlayerModelManager::instance->FlushModels();
  PlayerModelManager::instance->UploadPlayerData().Detach();
  Log(row, rewards, logId);
  return rewards;
}

// Start plus wait minus now: a wait of 5 minutes that began 120 seconds ago leaves 300 - 120 =
// 180.
int64_t ShopController::GetAdWaitTime(const ShopConfigItem& cfg) {
  DateTime begin = Shop().GetShopItem(cfg.index_num).resetTimeRecoveryRx.Get();
  return begin.AddSeconds(SecondsToWait(cfg)) - TimeController::UtcNow();
}

bool ShopController::CanRecoveryBuyValue(const ShopConfigItem& cfg) {
  return cfg.purchase_waiting_time >= 1 && GetAdWaitTime(cfg) <= 0;
}

void ShopController::ResetTimeRecovery(const ShopConfigItem& cfg) {
  // A cash purchase can come in the middle of a wait; returning here keeps the old start instead
  // of prolonging it.
  if (!CanRecoveryBuyValue(cfg)) return;
  Shop().GetShopItem(cfg.index_num).resetTimeRecoveryRx = TimeController::UtcNow();
  Shop().Save();
}
