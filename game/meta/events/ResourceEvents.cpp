/*
 * Turns items and currency that a player gains or spends into the events "resource" and "money". A
 * change arrives as an ItemLog; LogEventResourceItem and LogEventMoneyItem add what the player
 * holds and pass a finished ResourceLog or MoneyLog to LogEventResource or LogEventMoney, which
 * build the event. LogGains offers every reward to both, and each drops what has no category on
 * its side. Balances are read from the player models while logging, so change the model first if
 * the event is to show the new balance.
 */
#include <cctype>

#include "engine/base/Json.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/LogEnums.h"
#include "game/data/Match.h"
#include "game/services/AdConsent.h"
#include "game/services/CloudServicesController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"

// What players gain and use up.

namespace {

// An empty string comes back empty: str[0] is then the terminator, and toupper leaves that zero as
// it is. The cast is needed because toupper is undefined for the negative values that a plain char
// can hold.
std::string FirstLetterUppcase(std::string str) {
  str[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(str[0])));
  return str;
}
std::string ClassText(ClassType type) { return type == ClassType::none ? "" : FirstLetterUppcase(EnumName(type)); }

// A rank outside the table gives an empty text, so a new rank needs its own line here to show up
// in reports.
const char* GradeText(RankType rank) {
  return Match<RankType, const char*>(rank,
                                      {{RankType::common, "Common"},
                                       {RankType::rare, "Rare"},
                                       {RankType::legend, "Legend"},
                                       {RankType::superlegend, "SuperLegend"}},
                                      "");
}

const char* Tag(bool isGet) { return isGet ? "Get" : "Use"; }
// The sign comes from isGet and not from the amount, so uses are passed as positive numbers: 30
// used gives "-30".
std::string Delta(bool isGet, int64_t amount) { return fmt::format("{}{}", isGet ? "" : "-", amount); }

/// Without the player's consent what he got for an advert is a gain like any other.
std::string AdvertOf(const std::string& u_ad_id) { return AdConsent::IsGiven() ? u_ad_id : ""; }

/// What an advert paid for says so, unless its caller did already.
std::pair<std::string, std::string> ReasonOf(const ItemLog& log) {
  // With an advert id, reason "Stage" and detail "Clear" become "SkipAdsReward" and "Stage_Clear".
  // AdvertOf gives an empty id without consent, and the pair then stays as it was.
  if (StaticUtils::IsBlank(AdvertOf(log.u_ad_id)) || log.isItemAds) return {log.reason, log.reason_detail};
  return {"SkipAdsReward", log.reason + "_" + log.reason_detail};
}

// Cards and treasures count as one without a look at the models. Shared pieces are looked up by
// rank, the other pieces by their index.
int64_t Held(const ItemConfigItem& item) {
  auto& units = GetPlayerModel<UnitModel>();
  switch (item.item_type) {
    case ItemType::unitcard:
    case ItemType::treasure_item:
      return 1;
    case ItemType::unitpiece:
      return units.GetUnitPieceValue(item.index_num);
    case ItemType::share_unitpiece:
      return units.GetShareUnitPieceValue(item.rank);
    case ItemType::towerpiece:
      return GetPlayerModel<TowerModel>().GetAmountTowerPieceValue(item.index_num);
    default:
      return 0;
  }
}

// The statistics keep the paid part of gold and gems, and the free part is the rest of the total:
// with 500 held and 120 of them paid, isPaid gives 120 and otherwise 380. Other currencies report
// the whole balance either way.
int64_t Held(CurrencyType currency, bool isPaid) {
  const auto& statistics = GetPlayerModel<StatisticModel>();
  const int64_t held = GetPlayerModel<CurrencyModel>().Get(currency);
  if (currency != CurrencyType::gold && currency != CurrencyType::gem) return held;
  const int64_t paid = (currency == CurrencyType::gold ? statistics.goldPaidRx : statistics.gemPaidRx).Get();
  return isPaid ? paid : held - paid;
}

}  // namespace

void CloudServicesController::LogEventResourceItem(const ItemLog& log) {
  const auto* item = GetConfig<ItemConfig>().GetConfig(log.item);
  if (!item || item->item_type == ItemType::resource) return;
  const ResourceCategoryType category = ItemTypeExtension::ToResourceCategory(item->item_type);
  if (category == ResourceCategoryType::none) return;
  // The level comes from the player's own unit. Other categories, and units that he doesn't have,
  // report 0.
  const auto* unit =
      category == ResourceCategoryType::Unit ? GetPlayerModel<UnitModel>().units.Find(item->index_num) : nullptr;
  const int level = unit ? unit->Level() : 0;
  auto [reason, detail] = ReasonOf(log);
  // A levelBefore of -1 means that the caller names no earlier level, so the current one fills
  // both fields: at level 5, -1 reports 5 and 5, while 4 reports 5 and 4. u_ad_id goes on
  // unchanged because LogEventResource applies AdvertOf to it.
  LogEventResource({.isGet = log.isGet,
                    .category = category,
                    .resource_name = item->index_name,
                    .resource_id = fmt::format("{}", item->index_num),
                    .resource_level = level,
                    .resource_level_before = log.levelBefore == -1 ? level : log.levelBefore,
                    .resource_result = log.resource_result,
                    .resource_delta = log.amount,
                    .resource_hold = Held(*item),
                    .reason = std::move(reason),
                    .reason_detail = std::move(detail),
                    .resource_grade = item->rank,
                    .resource_grade_before = item->rank,
                    .u_play_id = log.u_play_id,
                    .u_achv_id = log.u_achv_id,
                    .u_sale_id = log.u_sale_id,
                    .u_ad_id = log.u_ad_id});
}

void CloudServicesController::LogEventResource(const ResourceLog& log) {
  LogEvent("resource", {{"tag", Tag(log.isGet)},
                        {"u_play_id", log.u_play_id},
                        {"u_achv_id", log.u_achv_id},
                        {"u_sale_id", log.u_sale_id},
                        {"u_ad_id", AdvertOf(log.u_ad_id)},
                        {"resource_category", EnumName(log.category)},
                        {"resource_name", log.resource_name},
                        {"resource_id", log.resource_id},
                        {"resource_class", ClassText(log.resource_class)},
                        {"resource_grade", GradeText(log.resource_grade)},
                        {"resource_grade_before", GradeText(log.resource_grade_before)},
                        {"resource_level", log.resource_level},
                        {"resource_level_before", log.resource_level_before},
                        {"resource_result", log.resource_result},
                        {"resource_hold", log.resource_hold},
                        {"resource_delta", Delta(log.isGet, log.resource_delta)},
                        {"reason", log.reason},
                        {"reason_detail", log.reason_detail}});
}

// The log is a copy that serves as a template: item and amount change with every reward, the
// reason and the ids stay the same for all of them.
void CloudServicesController::LogGains(const Rewards& gains, ItemLog log) {
  for (const auto& [item, amount] : gains) {
    log.item = item;
    log.amount = amount;
    LogEventResourceItem(log);
    LogEventMoneyItem(log);
  }
}

void CloudServicesController::LogEventMoneyUse(CurrencyType currencyType, int64_t freeUse, int64_t paidUse,
                                               const std::string& reason, const std::string& reason_detail) {
  ItemLog log{.isGet = false,
              .item = CurrencyTypeExtension::ToItemIndex(currencyType),
              .reason = reason,
              .reason_detail = reason_detail};
  // Free and paid currency are reported apart, as the category and the balance depend on isPaid.
  // The order in the braces matters, since isPaid is set after the first pass. It is set even if
  // that pass sends nothing, so 0 free and 30 paid still report the 30 as paid.
  for (const int64_t amount : {freeUse, paidUse}) {
    log.amount = amount;
    if (amount > 0) LogEventMoneyItem(log);
    log.isPaid = true;
  }
}

void CloudServicesController::LogEventMoneyItem(const ItemLog& log) {
  const CurrencyType currency = CurrencyTypeExtension::ToCurrencyType(log.item);
  const ResourceCategoryType category = CurrencyTypeExtension::ToMoneyResource(currency, log.isPaid);
  // Ends quietly for whatever has no money category, which is why LogGains can pass rewards of
  // every kind.
  if (category == ResourceCategoryType::none) return;
  auto [reason, detail] = ReasonOf(log);
  LogEventMoney({.isGet = log.isGet,
                 .category = category,
                 .money_delta = log.amount,
                 .money_hold = Held(currency, log.isPaid),
                 .reason = std::move(reason),
                 .reason_detail = std::move(detail),
                 .u_play_id = log.u_play_id,
                 .u_achv_id = log.u_achv_id,
                 .u_sale_id = log.u_sale_id,
                 .u_ad_id = log.u_ad_id});
}

void CloudServicesController::LogEventMoney(const MoneyLog& log) {
  LogEvent("money", {{"tag", Tag(log.isGet)},
                     {"u_play_id", log.u_play_id},
                     {"u_achv_id", log.u_achv_id},
                     {"u_sale_id", log.u_sale_id},
                     {"u_ad_id", AdvertOf(log.u_ad_id)},
                     {"money_category", EnumName(log.category)},
                     {"money_hold", static_cast<int32_t>(log.money_hold)},  // who reads them expects 32 bits
                     {"money_delta", Delta(log.isGet, log.money_delta)},
                     {"reason", log.reason},
                     {"reason_detail", log.reason_detail}});
}
