/*
 * Sells timed boosters and the chance to buy them again, with all state in BuffModel: end time,
 * level, option, purchases, free uses and the id of the current run. BuyBooster lengthens a run
 * and raises its level. Refresh clears the purchase counts and gives expired boosters a new
 * option. BuffLose only takes payment or a free use and leaves time and level alone.
 */
#include "game/meta/BuffController.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/base/StaticUtilsMath.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/meta/ItemController.h"
#include "game/meta/TimeController.h"
#include "game/services/AdConsent.h"
#include "game/services/CloudServicesController.h"
#include "game/state/BuffModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TimeModel.h"

namespace {

using Option = BuffShopConfigItem::Attribute;

BuffModel& Buffs() { return GetPlayerModel<BuffModel>(); }
BuffModel::AdBuffModel& Buff(int index_num) { return Buffs().GetBuff(index_num); }

const BuffShopConfigItem& Row(int index_num) { return GetRow<BuffShopConfig>(index_num); }

// Reads the id and the time left from the model, so a start is logged after both are set, and an
// end before the id is cleared.
void Log(bool isOn, const BuffShopConfigItem& row, int groupIndex, const std::string& reason) {
  CloudServicesController::LogEventBuff(isOn, row, row.GetAttribute(groupIndex), reason, isOn ? "Booster" : "",
                                        isOn ? BuffController::GetBuffTimeLeft(row.index_num) : 0,
                                        Buff(row.index_num).u_buff_id);
}

/// What it costs in items; nothing for one that an advert pays for.
int64_t Price(const Option& option, int purchased) {
  return option.IsAdWatch() ? 0 : StaticUtils::ToWhole(option.GetPurchaseCost(purchased));
}
// An empty refusal means that it can be paid; an advert option is never refused here.
Refusal WhyNotPay(const Option& option, int purchased) {
  if (option.IsAdWatch()) return {};
  return ItemController::WhyNotPay(option.purchase_item_ref, Price(option, purchased));
}

const std::string& Gem() { return CurrencyTypeExtension::ToItemIndex(CurrencyType::gem); }
int RefreshPrice() { return GetConfig<GeneralConfig>().buffshop_adshop_refresh_gem_count(); }

}  // namespace

// Despite its name, the field holds the moment at which the buff ends, not a length of time.
DateTime BuffController::GetBuffTimeExpired(int index_num) { return Buff(index_num).durationLeftTimeRx.Get(); }
// Falls below zero once the buff has ended.
int64_t BuffController::GetBuffTimeLeft(int indexNum) {
  return GetBuffTimeExpired(indexNum) - TimeController::UtcNow();
}
bool BuffController::IsExpired(int buff_index_num) { return GetBuffTimeLeft(buff_index_num) <= 0; }
bool BuffController::IsAllExpired(BuffType buffType) {
  // Also true when the type has no rows at all.
  return std::ranges::all_of(GetConfig<BuffShopConfig>().GetConfigs(buffType),
                             [](const auto* row) { return IsExpired(row->index_num); });
}

void BuffController::OnRunningChange(Subscriptions& group, std::function<void()> f) {
  auto running = [] {
    std::vector<const BuffShopConfigItem*> boosters = GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop);
    std::erase_if(boosters, [](const auto* row) { return IsExpired(row->index_num); });
    return boosters;
  };
  // A buff runs out merely because time passes, so the set of running boosters is compared once a
  // second. `f` isn't called at the start, nor when a running booster is only lengthened.
  Interval(group, 1, [f = std::move(f), running, shown = running()]() mutable {
    auto now = running();
    if (now == shown) return;
    shown = std::move(now);
    f();
  });
}

int64_t BuffController::GetLongestTime(const BuffShopConfigItem& cfg) {
  const auto& buff = Buff(cfg.index_num);
  const Option& option = cfg.GetAttribute(buff.groupIndexRx.Get());
  const int levels = std::max(buff.levelRx.Get(), 0);  // a save may say any number
  // Sum of an evenly growing series, first plus last times half the number. Three levels of 60, 90
  // and 120 give 3 * (60 + 120) / 2 = 270. At level 0 the factor makes it 0.
  return StaticUtils::ToWhole(levels * (option.GetDurationTime(0) + option.GetDurationTime(levels - 1)) / 2);
}
double BuffController::GetBuffDefaultDuration(const BuffShopConfigItem& cfg) {
  const auto& buff = Buff(cfg.index_num);
  // The length that the next purchase would add, since BuyBooster raises the level only after
  // adding the time.
  return cfg.GetAttribute(buff.groupIndexRx.Get()).GetDurationTime(buff.levelRx.Get());
}
double BuffController::GetProgressTimeLeft(const BuffShopConfigItem& cfg) {
  double whole = GetBuffDefaultDuration(cfg);
  // Not limited to 0..1: 90 left of 60 gives 1.5, and an ended buff gives a negative share. The
  // test avoids dividing by zero.
  return whole > 0 ? static_cast<double>(GetBuffTimeLeft(cfg.index_num)) / whole : 0;
}

int64_t BuffController::GetPurchaseCost(int index_num, int groupIndex) {
  return Price(Row(index_num).GetAttribute(groupIndex), Buff(index_num).purchasedCountRx.Get());
}

Refusal BuffController::WhyNotBuy(int index_num, int groupIndex) {
  const auto& buff = Buff(index_num);
  // A free use comes before stock and price, so it works even when the purchases are used up.
  // BuyBooster checks in the same order.
  if (buff.freeUseRx.Get() > 0) return {};
  if (IsBuyMaxed(index_num, groupIndex)) return "name_text_claim_buff_booster_out_of_stock";
  return WhyNotPay(Row(index_num).GetAttribute(groupIndex), buff.purchasedCountRx.Get());
}
bool BuffController::IsBuyMaxed(int index_num, int groupIndex) {
  return Buff(index_num).purchasedCountRx.Get() >= Row(index_num).GetAttribute(groupIndex).purchase_max;
}

bool BuffController::BuyBooster(int index_num, int groupIndex) {
  if (!CanBuy(index_num, groupIndex)) return false;
  auto& buff = Buff(index_num);
  const BuffShopConfigItem& row = Row(index_num);
  const Option& option = row.GetAttribute(groupIndex);
  std::string reason;
  if (buff.freeUseRx.Get() > 0) {
    reason = "FreeTrial";
    // A free use doesn't count as a purchase, so neither price nor stock moves.
    buff.ClaimFreeBuff();
  } else {
    // Has to be taken before the count goes up, because the price depends on the count; otherwise
    // the next purchase's price would be charged.
    int64_t price = GetPurchaseCost(index_num, groupIndex);
    buff.AddPurchasedCount(1);
    if (option.IsAdWatch())
      reason = AdConsent::IsGiven() ? "SkipAdsReward" : "";
    else
      ItemController::Cost(option.purchase_item_ref, price, option.GetReasonLog());
  }
  // A run that has ended starts again from now with a new id. One still running is lengthened from
  // its present end and keeps its id.
  if (IsExpired(index_num)) {
    buff.SetDuration(TimeController::UtcNow());
    buff.u_buff_id = CloudServicesController::GenerateLogID();
  }
  // Uses the level from before this purchase: the first one adds the time of level 0.
  buff.AddDuration(StaticUtils::ToWhole<int>(option.GetDurationTime(buff.levelRx.Get())));
  buff.AddLevel(1);
  Buffs().Save();
  Log(true, row, groupIndex, reason);
  return true;
}

// The caller says how many purchases there were; the model's own count is neither read nor raised.
Refusal BuffController::WhyNotBuffLose(int index_num, int group_index, int purchased) {
  if (Buff(index_num).freeUseRx.Get() > 0) return {};
  return WhyNotPay(Row(index_num).GetAttribute(group_index), purchased);
}
bool BuffController::BuffLose(int index_num, int group_index, int purchased) {
  if (WhyNotBuffLose(index_num, group_index, purchased)) return false;
  auto& buff = Buff(index_num);
  const Option& option = Row(index_num).GetAttribute(group_index);
  bool isReady = FirstWhere(option.specifics, [](const auto& specific) {
    return specific.specific_type == SpecificType::reduce_tower_skill_start_cooldown_per;
  });
  if (buff.freeUseRx.Get() > 0)
    buff.ClaimFreeBuff();
  else if (!option.IsAdWatch())
    ItemController::Cost(option.purchase_item_ref, Price(option, purchased), isReady ? "ReduceSkillCooldown" : "",
                         "Stage");
  Buffs().Save();
  return true;
}

int64_t BuffController::GetRefreshTimeLeft() {
  return GetPlayerModel<TimeModel>().nextDayReset - TimeController::UtcNow();
}

Refusal BuffController::WhyNotRefresh() {
  if (Buffs().repeatCountRx.Get() < 1) return "uitext_common_empty_refresh_booster";
  return ItemController::WhyNotPay(Gem(), RefreshPrice());
}
Observable<bool> BuffController::GetObservableCanBuyRefresh() {
  // Watches both things WhyNotRefresh depends on that change in play: the refreshes left and the
  // gems.
  return Combine(Buffs().repeatCountRx, *GetPlayerModel<CurrencyModel>().GetRx(CurrencyType::gem)).Map(CanBuyRefresh);
}
bool BuffController::BuyRefreshTime() {
  if (!CanBuyRefresh()) return false;
  Buffs().repeatCountRx -= 1;
  ItemController::Cost(Gem(), RefreshPrice(), "ResetBoosterPurchaseCount");
  // Also saves the model, and with it the lowered repeat count.
  Refresh();
  return true;
}

void BuffController::Refresh() {
  // Must come before the loop, which replaces the option that the log of an ended run reports.
  UpdateTimeBuff(BuffType::buy_buff_adshop);
  Buffs().timeRefresh =
      TimeController::UtcNow().AddSeconds(60 * GetConfig<GeneralConfig>().buffshop_adshop_refresh_time_limit());
  for (auto& [index_num, buff] : Buffs().dBuffModels) {
    const auto* row = GetConfig<BuffShopConfig>().GetConfig(index_num);
    // The model may hold an index for which the table has no row.
    if (!row) continue;
    buff.SetPurchasedCount(0);
    // A booster still running gets its purchases back but keeps level, option and end.
    if (!IsExpired(index_num)) continue;
    buff.SetLevel(0);
    buff.SetGroupIndex(row->RandomAttribute().second);
    buff.SetDuration({});
  }
  Buffs().Save();
}

void BuffController::UpdateTimeBuff(BuffType buffType) {
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(buffType)) {
    auto& buff = Buff(row->index_num);
    // The id is there only between a start and its logged end, so each end is logged once however
    // often this is called. The cleared id is saved by the caller.
    if (buff.u_buff_id.empty() || !IsExpired(row->index_num)) continue;
    Log(false, *row, buff.groupIndexRx.Get(), "");
    buff.u_buff_id.clear();
  }
}
