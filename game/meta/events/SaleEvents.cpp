/*
 * Builds the events for sales, purchases, adverts and buffs and hands them to LogEvent. Name keys
 * of products and buffs go through NameIn and its tables, and what a missing entry leads to is up
 * to the caller. An advert takes two stages: AdSkip, AdFail or AdPaid, and SetReward where there
 * is one, fill an AdvertisementLog, then LogEventAdvertisement sends it. That last step depends on
 * consent; the other events here don't ask for it.
 */
#include <span>

#include "engine/base/Json.h"
#include "game/data/Match.h"
#include "game/data/ShopConfig.h"
#include "game/services/AdConsent.h"
#include "game/services/CloudServicesController.h"

// What players buy, and what they take for adverts and as boosters.

namespace {

using Name = std::pair<std::string_view, const char*>;
/// Reports call goods by one name, whatever the player's language and whatever the shop calls them today.
constexpr Name dicNameShopProduct[] = {
    {"name_text_shop_package_account_01", "Starter Package 1"},
    {"name_text_shop_package_account_02", "Starter Package 2"},
    {"name_text_shop_package_account_03", "Starter Package 3"},
    {"name_text_shop_launching_package_account_01", "Launching Treasure Package"},
    {"name_text_shop_launching_package_account_02", "Launching Summon Package"},
    {"name_text_shop_launching_package_account_03", "Launching Upgrade Package"},
    {"name_text_shop_daily_summon_package_01", "Daily Summon Ticket Package"},
    {"name_text_shop_daily_sweep_package_01", "Daily Sweep Ticket Package"},
    {"name_text_shop_weekly_summon_package_01", "Weekly Summon Ticket Package"},
    {"name_text_shop_weekly_sweep_package_01", "Weekly Sweep Ticket Package"},
    {"name_text_shop_monthly_summon_package_01", "Monthly Summon Ticket Package"},
    {"name_text_shop_monthly_sweep_package_01", "Monthly Sweep Ticket Package"},
    {"name_text_item_stage_part1_pass_ticket", "Part 1: Stage pass ticket"},
    {"name_text_item_stage_part2_pass_ticket", "Part 2: Stage pass ticket"},
    {"name_text_item_stage_part3_pass_ticket", "Part 3: Stage pass ticket"},
    {"name_text_item_stage_part4_pass_ticket", "Part 4: Stage pass ticket"},
    {"name_text_shop_account_rare_package_01", "Rare Summon Package"},
    {"name_text_shop_account_legend_package_01", "Legend Summon Package"},
    {"name_text_shop_account_superlegend_package_01", "Super Legend Summon Package"},
    {"name_text_shop_account_rare_package_02", "Rare Unit Package"},
    {"name_text_shop_account_legend_package_02", "Legend Unit Package"},
    {"name_text_shop_account_superlegend_package_02", "Super Legend Unit Package"},
};
// Searched by the name_text of a buff's attribute. A buff without an entry is reported with a null
// name, so a new one needs its line here.
constexpr Name dicNameBuff[] = {
    {"uitext_buff_shop_atk_spd_inc_per", "Increase Ally's Attack Speed"},
    {"uitext_buff_shop_mov_spd_inc_per", "Increase Ally's Movement Speed"},
    {"uitext_buff_shop_boss_atk_dmg_dec_per", "Weaken Boss"},
};

/// Null for one that the table doesn't have.
Json NameIn(std::span<const Name> table, const std::string& name_text) {
  // The whole key must match, number at the end included: a package ending in "_04" doesn't fall
  // back to the name of "_01".
  const auto* found = FirstWhere(table, [&](const Name& entry) { return entry.first == name_text; });
  // Null, unlike an empty text, lets LogEventSaleHistory tell that the entry is missing and put
  // the key in its place.
  return found ? Json(found->second) : Json();
}

// A weekly package gives "Weekly", a package whose limit isn't in the table gives "Special", and
// goods of any other category give an empty text.
const char* SubCategory(const ShopConfigItem& row) {
  using L = ShopBuyLimitType;
  if (row.category_type != ShopCategoryType::package) return "";
  return Match<L, const char*>(row.buy_limit_type,
                               {{L::daily, "Daily"},
                                {L::weekly, "Weekly"},
                                {L::monthly, "Monthly"},
                                {L::annual, "Annualy"}},  // so spelled in every report since the first
                               "Special");
}

}  // namespace

void CloudServicesController::LogEventSaleHistory(const ShopConfigItem& shopCfg, double priceUSD, bool firstPurchase,
                                                  const std::string& logId) {
  // A product that the table lacks is reported under its name_text key, so its sales can still be
  // told from others.
  const Json name = NameIn(dicNameShopProduct, shopCfg.name_text);
  LogEvent("saleshistory", {{"u_sale_id", IdOr(logId)},
                            {"product_id", shopCfg.productId()},
                            {"product_name", name.is_null() ? Json(shopCfg.name_text) : name},
                            {"category", EnumName(shopCfg.category_type)},
                            {"category_sub", SubCategory(shopCfg)},
                            {"revenue", priceUSD},
                            {"discount", 0},
                            {"first_conversion", firstPurchase ? "Y" : "N"},
                            {"place", "Shop"}});
}

// The transaction_id is made from logId in the same way as the u_sale_id of LogEventSaleHistory.
// The currency is fixed, so the price must already be in dollars.
void CloudServicesController::LogEventPurchase(double priceUSD, const std::string& logId) {
  LogEvent("purchase", {{"transaction_id", IdOr(logId)}, {"currency", "USD"}, {"value", priceUSD}});
}

using AdvertisementLog = CloudServicesController::AdvertisementLog;

// Sets the outcome and the type alone. Network, unit, error and revenue keep what they held, and
// LogEventAdvertisement sends them all, so use a fresh log for each advert.
void AdvertisementLog::AdSkip(std::string type) {
  tag = "Skip";
  adType = std::move(type);
}

// Leaves adRevenue as it was, since a failed advert brings no figure of its own.
void AdvertisementLog::AdFail(std::string type, std::string network, std::string unitId, std::string code,
                              std::string info) {
  tag = "Fail";
  adType = std::move(type);
  adNetwork = std::move(network);
  adUnitId = std::move(unitId);
  errorCode = std::move(code);
  errorInfo = std::move(info);
}

// The product with MICRO_NUMBER is what gets stored and reported, so pass microRevenue without
// scaling it beforehand.
void AdvertisementLog::AdPaid(std::string type, std::string network, std::string unitId, double microRevenue) {
  tag = "Impression";
  adType = std::move(type);
  adNetwork = std::move(network);
  adUnitId = std::move(unitId);
  adRevenue = microRevenue * MICRO_NUMBER;
}

/// Almost JSON: who reads it expects the last comma.
void AdvertisementLog::SetReward(const Rewards& rewards) {
  // Starts afresh, so a second call replaces the first. Items 101 and 102 with the amounts 5 and 1
  // give [{"101": 5,"102": 1,}], and no rewards at all give [{}].
  reward = "[{";
  for (const auto& [item, amount] : rewards) reward += fmt::format("\"{}\": {},", item, amount);
  reward += "}]";
}

void CloudServicesController::LogEventAdvertisement(WatchAdsLocation watchAdsLocation, const AdvertisementLog& log,
                                                    const std::string& logId) {
  // Without consent the whole event is dropped, whereas resource and money events still go out
  // with an empty advert id.
  if (!AdConsent::IsGiven()) return;
  LogEvent("advertisement", {{"tag", log.tag},
                             {"u_ad_id", logId},
                             {"ad_type", log.adType},
                             {"ad_placement", EnumName(watchAdsLocation)},
                             {"ad_network", log.adNetwork},
                             {"ad_unit_id", log.adUnitId},
                             {"ad_revenue", log.adRevenue},
                             {"reward", log.reward},
                             {"error_code", log.errorCode},
                             {"error_info", log.errorInfo}});
}

// Serves both the start and the end of a buff, told apart by the tag. The id comes from the config
// row, but category and name come from the attribute, so pass an attribute of that same row.
void CloudServicesController::LogEventBuff(bool isOn, const BuffShopConfigItem& buffCfg,
                                           const BuffShopConfigItem::Attribute& att, const std::string& reason,
                                           const std::string& reason_detail, int64_t buffTime,
                                           const std::string& u_buff_id) {
  LogEvent("buff", {{"tag", isOn ? "On" : "Off"},
                    {"u_buff_id", IdOr(u_buff_id)},
                    {"buff_category", att.GetReasonLog()},
                    {"buff_id", buffCfg.index_name},
                    {"buff_name", NameIn(dicNameBuff, att.name_text)},
                    {"reason", reason},
                    {"reason_detail", reason_detail},
                    {"bufftime", buffTime}});
}
