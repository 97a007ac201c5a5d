/*
 * Decides whether the player may summon by advert, ticket or price, and hands out the rewards of
 * summon levels. Offers and levels come from config tables, while the player's progress lies in
 * SummonModel: a record for each offer, and one count and one reward position that all offers
 * share. ResetPeriodAdvertisement and TakeLevelReward change that model and save it themselves.
 */
#include "game/meta/SummonController.h"

#include <algorithm>

#include "game/base/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/TimeController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SummonModel.h"

using SummonController::Offer;

namespace {

SummonModel& Summons() { return GetPlayerModel<SummonModel>(); }
SummonModelItem& Record(const Offer& offer) { return Summons().GetSummon(offer.index_num); }

/// Empty for an offer without tickets.
const std::string& TicketOf(const Offer& offer) {
  return CurrencyTypeExtension::ToItemIndex(SummonTypeExt::ToCurrencyType(offer.summon_type));
}

// With a limit of 5 minutes the wait ends 300 seconds after the last advert.
DateTime EndOfAdvertWait(const Offer& offer) {
  return Record(offer).lastTimeReceiveAdSummonRx.Get().AddSeconds(60 * int64_t{offer.summon_ad_limit_minute_value});
}

// The number left is checked before the wait, so a player who has no adverts left isn't told to
// wait for the next one.
Refusal WhyNoAdvert(const Offer& offer) {
  using namespace SummonController;
  if (!CanWatchAdvertisement(offer))
    return IsSummonInWaitingPeriodAdvertisement(offer) ? "uitext_summon_advertisement_empty" : "text_dialog_msg_no_ads";
  if (!IsSummonInWaitingAdvertisement(offer)) return {};
  // Adverts are left and the wait is running here, so the time shown is that of the wait and not
  // of the period.
  return {"uitext_summon_advertisement_waiting_time",
          {StringHelper::FormatTime(GetRemaniningTimeResetAdvertisement(offer))}};
}

}  // namespace

// Tickets are counted one for each summon: 10 at once need 10.
bool SummonController::IsSummonCanCostTicket(int index_num, int count) {
  const std::string& ticket = TicketOf(GetRow<SummonDetailConfig>(index_num));
  return !ticket.empty() && ItemController::IsEnoughItem(ticket, count);
}

// Silent refusals are for requests the offer doesn't have: an advert with another count than its
// own, a count below 1, or one without a price item.
Refusal SummonController::WhyNotSummon(int index_num, int count, bool isWatchAds) {
  const Offer& offer = GetRow<SummonDetailConfig>(index_num);
  if (isWatchAds) return count == offer.summon_ad_value ? WhyNoAdvert(offer) : Refusal::Silent();
  // The price is looked up even if tickets will do, so a count without a price item is refused
  // whatever tickets there are.
  auto [item, price] = offer.GetCost(count);
  if (count < 1 || item.empty()) return Refusal::Silent();
  // Tickets have to cover the whole count. With 9 tickets for 10 summons the full price is
  // checked; the two are not mixed.
  return IsSummonCanCostTicket(index_num, count) ? Refusal() : ItemController::WhyNotPay(item, price);
}

// The answer is worked out again when its sources change: for adverts the number left and the time
// of the last one, otherwise the held amounts of the price item and the ticket.
Observable<bool> SummonController::CanSummonRx(int index_num, int count, bool isWatchAds) {
  const Offer& offer = GetRow<SummonDetailConfig>(index_num);
  // Captures the three arguments by value, as it outlives this call.
  auto answer = [=] { return CanSummon(index_num, count, isWatchAds); };
  const auto& record = Record(offer);
  if (isWatchAds) return Combine(record.adSummonLeftRx, record.lastTimeReceiveAdSummonRx).Map(answer);
  std::vector<Observable<int64_t>> held;
  for (const std::string& item : {offer.GetCost(count).first, TicketOf(offer)})
    if (!item.empty() && item != NONE_STR) held.push_back(ItemController::GetAmountRx(item));
  return Combine(std::move(held)).Map(answer);
}

Refusal SummonController::WhyNotSummonGrade(const Offer& detailCfg, int indexCost) {
  auto option = static_cast<size_t>(indexCost);
  // An index outside the list throws, and so does -1, which turns into a huge number. The costs
  // are read at the same place without a check, so the table must hold as many of them.
  const std::string& item = detailCfg.attribute.summon_item_refs.at(option);
  if (item == NONE_STR) return Refusal::Silent();
  return ItemController::WhyNotPay(item, detailCfg.attribute.summon_item_cots[option]);
}

bool SummonController::CanWatchAdvertisement(const Offer& cfg) { return Record(cfg).adSummonLeftRx.Get() > 0; }
bool SummonController::IsSummonInWaitingAdvertisement(const Offer& cfg) {
  // At the very moment the wait ends it no longer counts as waiting.
  return EndOfAdvertWait(cfg) > TimeController::UtcNow();
}
bool SummonController::IsSummonInWaitingPeriodAdvertisement(const Offer& cfg) {
  return Record(cfg).periodTimeRx.Get() > TimeController::UtcNow();
}
// With adverts left, a wait of 300 seconds to go and a period of 3600, the answer is the 300. With
// none left it is the 3600, and 0 once the period is over.
int64_t SummonController::GetRemaniningTimeResetAdvertisement(const Offer& cfg) {
  if (IsSummonInWaitingAdvertisement(cfg) && CanWatchAdvertisement(cfg))
    return EndOfAdvertWait(cfg) - TimeController::UtcNow();
  return std::max<int64_t>(0, Record(cfg).periodTimeRx.Get() - TimeController::UtcNow());
}

bool SummonController::IsSummonCanResetPeriodAdvertisement(const Offer& cfg) {
  return cfg.summon_ad_total_period_type != SummonPeriodType::none && !IsSummonInWaitingPeriodAdvertisement(cfg);
}
// Just lists them: ResetPeriodAdvertisement is still to be called for each. The pointers lead into
// the config table.
std::vector<const Offer*> SummonController::GetSummonsCanResetPeriodAdvertisement() {
  std::vector<const Offer*> due;
  for (const Offer& offer : GetConfig<SummonDetailConfig>())
    if (IsSummonCanResetPeriodAdvertisement(offer)) due.push_back(&offer);
  return due;
}
// A limit value of 3 with type hour makes 10800 seconds.
int64_t SummonController::GetPeriodAdvertisement(const Offer& cfg) {
  int64_t seconds = Match<SummonPeriodType, int64_t>(
      cfg.summon_ad_total_period_type,
      {{SummonPeriodType::min, 60}, {SummonPeriodType::hour, 60 * 60}, {SummonPeriodType::daily, 24 * 60 * 60}}, 0);
  return seconds * cfg.summon_ad_total_period_limit_value;
}
// Doesn't ask whether the old period is over, so the caller has to. The new one runs from now, not
// from the end of the old one.
void SummonController::ResetPeriodAdvertisement(const Offer& cfg) {
  Record(cfg).SetPeriodTime(TimeController::UtcNow().AddSeconds(GetPeriodAdvertisement(cfg)));
  Record(cfg).SetAdvertisementReceive(cfg.summon_ad_limit_count);
  Summons().Save();
}

bool SummonController::CanClaimFixedReward(int index_num, int index) {
  return !Summons().GetSummon(index_num).IsRewardClaimed(index);
}

// Takes the key of an offer and finds its table of levels; -1 when either is missing.
int SummonController::GetSummonLevel(int index_num) {
  const Offer* offer = GetConfig<SummonDetailConfig>().GetConfig(index_num);
  const auto* levels = offer ? GetConfig<SummonLevelConfig>().GetConfig(offer->summon_level_ref) : nullptr;
  return levels ? levels->GetAttributeLevelByCount(Summons().countRx.Get()).level : -1;
}

// Takes the key of a table of levels, not of an offer. With 3 as the next reward and level 5
// reached, it is due; at level 3 it is not, unless that is the highest. If the levels before the
// highest took 900 summons and it lasts 100, its reward is due from 1000 on.
bool SummonController::IsCanTakeReward(int summon_index_num) {
  const auto& levels = GetRow<SummonLevelConfig>(summon_index_num);
  int count = Summons().countRx.Get(), next = Summons().rewardReceiveRx.Get();
  const auto& reached = levels.GetAttributeLevelByCount(count);
  if (next != reached.level) return next < reached.level;
  // Nothing comes after the highest level: its reward is due when it has lasted its own length.
  return next == levels.MAX_LEVEL() && count - levels.GetCountPrevLevel(next) >= reached.level_upgrade_count;
}

// Pays one level at a call, so a player who is several levels ahead needs several calls. Empty
// when nothing is due.
Rewards SummonController::TakeLevelReward(int summon_index_num) {
  if (!IsCanTakeReward(summon_index_num)) return {};
  // Read before ReceiveReward moves on, as the reward and the log are for this level.
  int taken = Summons().rewardReceiveRx.Get();
  const auto* level = GetRow<SummonLevelConfig>(summon_index_num).GetAttributeLevelByLevel(taken);
  Rewards rewards;
  // Items and counts are parallel lists. An item named twice adds up: 5 and 3 make 8.
  for (size_t i = 0; level && i < level->reward.summon_level_rewards.size(); ++i)
    if (const std::string& item = level->reward.summon_level_rewards[i]; item != NONE_STR)
      rewards[item] += level->reward.summon_level_reward_counts[i];
  // The level is marked as taken before the goods are given, and the save follows both.
  Summons().ReceiveReward();
  RewardController::Reward(rewards);
  Summons().Save();
  CloudServicesController::LogGains(
      rewards, {.resource_result = "SummonLevel", .reason = "SummonLevel", .reason_detail = std::to_string(taken)});
  return rewards;
}
