/*
 * Gives the time that the game's rules use and runs the work that depends on it. Once the saves
 * are loaded, it remembers how far they had been played and lets the trusted clock go on from
 * there. A timer of one second, held back until the time is known, first shortens waits that reach
 * too far ahead, then gives shop purchases back and renews adverts for summons. A second timer
 * counts minutes of play and needs the saves alone.
 */
#include "game/meta/TimeController.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/meta/BuffController.h"
#include "game/meta/SettingController.h"
#include "game/meta/SummonController.h"
#include "game/services/CloudServicesController.h"
#include "game/services/TrustedClock.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/ShopModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/SummonModel.h"
#include "game/state/TimeModel.h"

COMPONENT(TimeController);

namespace {

/// When the saves were loaded, and until when he had played with them.
double loaded = 0;
DateTime playedBefore;

const AfterLoading goesOn([] {
  loaded = Clock::Now();
  // Kept apart from the model, so that LastPlayed still has the loaded value when the model moves
  // on.
  playedBefore = GetPlayerModel<TimeModel>().nextMinuteReset;
  TrustedClock::GoOnFrom(playedBefore);
});

}  // namespace

void TimeController::OnStart() {
  Interval(subs, 1, [] {
    if (!IsTimeKnown()) return;
    // Has to come first: a start that lies in the future would give the shop a negative number of
    // intervals, and nothing would come back until the clock had caught up.
    ShortenWaits();
    for (auto limit : {ShopBuyLimitType::min, ShopBuyLimitType::hour}) ShopResetBuyLimit(limit);
    CoolDownSummonSeconds();
  });
  Interval(subs, 60, [] {
    if (PlayerModelManager::AreModelsLoaded()) UpdateMinutePlayTime(1);
  });
}

DateTime TimeController::UtcNow() {
  // The shift is kept in minutes: 90 moves the time by 5400 seconds.
  return UtcNowNoCheat().AddSeconds(60 * GetPlayerModel<TimeModel>().cheatMinuteRx.Get());
}

DateTime TimeController::UtcNowNoCheat() { return TrustedClock::UtcNow(); }

bool TimeController::IsTimeKnown() {
  const auto& services = CloudServicesController::instance;
  // Without cloud services there is no answer to wait for, and loaded saves are enough.
  return PlayerModelManager::AreModelsLoaded() && (!services || services->isRemoteConfigAvailable);
}

DateTime TimeController::LastPlayed() {
  constexpr double aLookAround = 300;
  // For the first 300 seconds after loading, the time from the saves is given, or now if that is
  // earlier. After that, or when the saves hold no time, it is now.
  const bool hasPlayed = !playedBefore.IsSet() || Clock::Now() - loaded > aLookAround;
  return hasPlayed ? UtcNow() : std::min(playedBefore, UtcNow());
}

void TimeController::ShopResetBuyLimit(ShopBuyLimitType limitType) {
  int interval = ShopBuyLimitTypeExtensions::GetTotalSecondToReset(limitType);
  DateTime now = UtcNow();
  bool changed = false;
  for (const auto* row : GetConfig<ShopConfig>().GetConfigs(limitType)) {
    auto& item = GetPlayerModel<ShopModel>().GetShopItem(row->index_num);
    // Full intervals only: 150 seconds at an interval of 60 make 2, so 1 purchase left becomes 3,
    // if the limit allows it.
    int64_t intervals = (now - item.lastTimeReceiveBuyTurnRx.Get()) / interval;
    int left = item.buyLeftRx.Get();
    if (left >= row->buy_limit_count || intervals < 1) continue;
    item.lastTimeReceiveBuyTurnRx = now;
    // Added and capped in 64 bits, so that a very long absence can't overflow the int.
    item.buyLeftRx = static_cast<int>(std::min<int64_t>(row->buy_limit_count, left + intervals));
    changed = true;
  }
  if (changed) GetPlayerModel<ShopModel>().Save();
}

void TimeController::ShortenWaits() {
  DateTime now = UtcNow();
  // Only ever moves a time back, never forward, and tells whether it did, so that untouched models
  // aren't saved each second.
  auto hold = [](Rx<DateTime>& time, DateTime latest) {
    if (time.Get() <= latest) return false;
    time = latest;
    return true;
  };
  bool shopChanged = false, summonsChanged = false, buffsChanged = false;
  // These are beginnings and can't be later than now. Ends, further below, may lie ahead by their
  // full length: a booster of 600 seconds that would end tomorrow ends in 600 seconds. With |=
  // hold is called even when the flag is already set; || would skip the rest.
  for (auto& [index_num, item] : GetPlayerModel<ShopModel>().dicShopItem)
    for (auto* begin : {&item.lastTimeReceiveBuyTurnRx, &item.resetTimeRecoveryRx}) shopChanged |= hold(*begin, now);
  for (const auto& offer : GetConfig<SummonDetailConfig>()) {
    auto& record = GetPlayerModel<SummonModel>().GetSummon(offer.index_num);
    summonsChanged |= hold(record.lastTimeReceiveAdSummonRx, now);
    summonsChanged |= hold(record.periodTimeRx, now.AddSeconds(SummonController::GetPeriodAdvertisement(offer)));
    summonsChanged |= hold(record.pickUpDayResetRx, SummonController::GetLatestPickupResetTime(offer));
  }
  for (const auto& booster : GetConfig<BuffShopConfig>())
    buffsChanged |= hold(GetPlayerModel<BuffModel>().GetBuff(booster.index_num).durationLeftTimeRx,
                         now.AddSeconds(BuffController::GetLongestTime(booster)));
  auto& settings = GetPlayerModel<SettingModel>();
  if (hold(settings.timeBattleSpeedLeftRx, now.AddSeconds(SettingController::GetLongestBattleSpeedTime())))
    settings.Save();
  if (shopChanged) GetPlayerModel<ShopModel>().Save();
  if (summonsChanged) GetPlayerModel<SummonModel>().Save();
  if (buffsChanged) GetPlayerModel<BuffModel>().Save();
}

void TimeController::CoolDownSummonSeconds() {
  for (const auto* offer : SummonController::GetSummonsCanResetPeriodAdvertisement())
    SummonController::ResetPeriodAdvertisement(*offer);
}

void TimeController::UpdateMinutePlayTime(int minutes) {
  auto& statistics = GetPlayerModel<StatisticModel>();
  statistics.minutePlayedRx += minutes;
  statistics.Save();
}
