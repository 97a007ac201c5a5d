/*
 * Finds where the player's models keep an item, reads the amount there and takes from it. The
 * item's row decides the place: resources are in CurrencyModel, while Holding leads to the pieces
 * and cards in UnitModel and TowerModel. Reading, comparing and spending share this choice. Cost
 * doesn't check the amount itself, so IsEnoughItem or WhyNotPay has to be asked before it. Changed
 * models are handed to RewardController and not saved here.
 */
#include "game/meta/ItemController.h"

#include <algorithm>
#include <set>

#include "game/app/LocalizedHelper.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/meta/MissionController.h"
#include "game/meta/RewardController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"

namespace {

template <class Key>
const ItemConfigItem& Item(const Key& key) {
  return GetRow<ItemConfig>(key);
}

UnitModel& Units() { return GetPlayerModel<UnitModel>(); }
TowerModel& Tower() { return GetPlayerModel<TowerModel>(); }

/// Where a thing is held that is no currency; null for those that aren't held as amounts.
Rx<int>* Holding(const ItemConfigItem& item) {
  switch (item.item_type) {
    case ItemType::unitpiece:
      return &Units().GetUnitPiece(item.index_num).amountRx;
    case ItemType::share_unitpiece:
      // Shared pieces are kept by rank, so items of this type with the same rank draw on one
      // amount.
      return Units().GetShareUnitPiece(item.rank);
    case ItemType::towercard:
      return &Tower().GetAmountTowerCardRx(item.index_num);
    case ItemType::towerpiece:
      return &Tower().GetAmountTowerPieceRx(item.index_num);
    default:
      return nullptr;
  }
}

int64_t Amount(const ItemConfigItem& item) {
  if (item.item_type == ItemType::resource)
    return GetPlayerModel<CurrencyModel>().Get(CurrencyTypeExtension::ToCurrencyType(item.index_name));
  const Rx<int>* holding = Holding(item);
  return holding ? holding->Get() : 0;
}

// Tells an amount of 0 from no amount at all. Without this, IsEnoughItem would say yes to a price
// of 0 in a thing that can't be held.
bool IsHeld(const ItemConfigItem& item) { return item.item_type == ItemType::resource || Holding(item); }

void SpendCurrency(const ItemConfigItem& item, int64_t amount, const std::string& reason,
                   const std::string& reason_detail) {
  CurrencyType type = CurrencyTypeExtension::ToCurrencyType(item.index_name);
  auto& currencies = GetPlayerModel<CurrencyModel>();
  auto& statistics = GetPlayerModel<StatisticModel>();
  // Checked before the first change, so a refused currency leaves the models as they were.
  if (!currencies.GetRx(type)) throw Error("\"{}\" can't be spent here", item.index_name);
  // Asked before both subtractions, while the statistics still show the state before this
  // spending.
  auto [free, paid] = statistics.GetCurrencyUse(type, amount);
  currencies.Subtract(type, amount);
  statistics.SubtractCurrency(type, amount);
  RewardController::AddModelUsed(statistics);
  RewardController::AddModelUsed(currencies);
  // Comes before the look at `reason`, so gold spent without one still counts for missions. The
  // false leaves saving to the caller.
  if (type == CurrencyType::gold) MissionController::UpdateProgress(MissionType::spend_gold, amount, false);
  if (StaticUtils::IsBlank(reason)) return;
  if (amount == 0)  // what was free today is told too
    CloudServicesController::LogEventMoneyItem(
        {.isGet = false, .item = item.index_name, .reason = reason, .reason_detail = reason_detail});
  CloudServicesController::LogEventMoneyUse(type, free, paid, reason, reason_detail);
}

}  // namespace

int64_t ItemController::GetAmount(const std::string& itemRef) { return Amount(Item(itemRef)); }

Observable<int64_t> ItemController::GetAmountRx(const std::string& item_ref) {
  const ItemConfigItem& item = Item(item_ref);
  // A resource that has no observable falls through: Holding returns null for resources, and the
  // throw below ends it.
  if (item.item_type == ItemType::resource)
    if (auto* held = GetPlayerModel<CurrencyModel>().GetRx(CurrencyTypeExtension::ToCurrencyType(item_ref)))
      return *held;
  // Unit cards can be watched here but are not in Holding, so GetAmount gives 0 for them and
  // IsEnoughItem says no.
  const Rx<int>* held =
      item.item_type == ItemType::unitcard ? &Units().GetUnitGrowth(item.index_num).amountRx : Holding(item);
  if (!held) throw Error("Not implemented : {} -- {}", EnumName(item.item_type), item.index_name);
  return held->Map([](int amount) { return int64_t{amount}; });
}

bool ItemController::IsEnoughItem(const std::string& item_ref, int64_t valRequire) {
  const ItemConfigItem& item = Item(item_ref);
  return IsHeld(item) && Amount(item) >= valRequire;
}
bool ItemController::IsEnoughItem(int index_num, int64_t valRequire) {
  return IsEnoughItem(Item(index_num).index_name, valRequire);
}
bool ItemController::IsEnoughItem(const std::vector<std::string>& items, int64_t totalValRequire) {
  // Starts with "none" inside, so inserting that fails just as a repetition does: of {"a", "none",
  // "a"} with 5 of "a", the total is 5.
  std::set<std::string> counted{NONE_STR};
  int64_t total = 0;
  // The max keeps a negative amount from pulling the sum below zero: 0 and -1 make 0.
  for (const std::string& item : items)
    if (counted.insert(item).second) total = std::max<int64_t>(0, total + GetAmount(item));
  return total >= totalValRequire;
}

Refusal ItemController::Lacking(const std::string& item_ref) {
  return Refusal::Lacking(item_ref, LocalizedHelper::GetKeyNotEnoughResource(item_ref));
}
Refusal ItemController::WhyNotPay(const std::string& item_ref, int64_t price) {
  return IsEnoughItem(item_ref, price) ? Refusal() : Lacking(item_ref);
}

void ItemController::Cost(const std::string& item_ref, int64_t costVal, const std::string& reason,
                          const std::string& reason_detail) {
  const ItemConfigItem& item = Item(item_ref);
  if (item.item_type == ItemType::resource) return SpendCurrency(item, costVal, reason, reason_detail);
  Rx<int>* held = Holding(item);
  // What isn't held as an amount is passed over without an error, unlike in GetAmountRx.
  if (!held) return;
  *held -= static_cast<int>(costVal);
  // Has to agree with Holding: a type added there that lives in UnitModel must be named here too,
  // or the tower's model is handed on instead. The cast gives both branches a common type.
  const bool isUnits = item.item_type == ItemType::unitpiece || item.item_type == ItemType::share_unitpiece;
  RewardController::AddModelUsed(isUnits ? static_cast<BasePlayerModel&>(Units()) : Tower());
}
