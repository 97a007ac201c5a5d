/*
 * Keeps lifetime counters and splits each spend of gems or gold into a bought and an earned part.
 * AddPaidCurrency raises the bought balance, GetCurrencyUse works out the split without changing
 * anything, and SubtractCurrency books it. CountersOf picks the counters for all three, so a
 * further currency with a bought part would be added there.
 */
#include "game/state/StatisticModel.h"

#include <ctime>
#include <limits>

#include "game/base/StaticUtilsConvert.h"
#include "game/services/Platform.h"

// Each check ends the reading for saves of an earlier version; the fields after it keep their
// defaults. A version 5 save, for example, has adRevenueRx but none of the lists of played
// locations.
void StatisticModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model StatisticModel has invalid version={0}");
  stream.ReadOrWriteRxInt(minutePlayedRx, "minutePlayedRx");
  if (version < 2) return;
  stream.ReadOrWriteRxLong(goldSpendRx, "goldSpendRx");
  stream.ReadOrWriteRxLong(gemSpendRx, "gemSpendRx");
  stream.ReadOrWriteRxLong(summonCountRx, "summonCountRx");
  if (version < 3) return;
  stream.ReadOrWriteRxDouble(iapPaidKRW, "iapPaidKRW");
  stream.ReadOrWriteRxInt(playtimeSeconds, "playtimeSeconds");
  if (version < 4) return;
  stream.ReadOrWriteRxInt(iapPurchased, "iapPurchased");
  stream.ReadOrWriteDateTime(installDate, "installDate");
  stream.ReadOrWriteString(installVersion, "installVersion");
  stream.ReadOrWriteRxInt(loginDayCount, "loginDayCount");
  stream.ReadOrWriteRxInt(adWatched, "adWatched");
  stream.ReadOrWriteRxLong(goldPaidRx, "goldPaidRx");
  stream.ReadOrWriteRxLong(gemPaidRx, "gemPaidRx");
  stream.ReadOrWriteRxLong(goldPaidSpendRx, "goldPaidSpendRx");
  stream.ReadOrWriteRxLong(gemPaidSpendRx, "gemPaidSpendRx");
  if (version < 5) return;
  stream.ReadOrWriteRxDouble(adRevenueRx, "adRevenueRx");
  if (version < 6) return;
  stream.ReadOrWriteRxInt(sweepUsedCountRx, "sweepUsedCountRx");
  stream.ReadOrWriteListInt(locationStoryModePlayed, "locationStoryModePlayed");
  stream.ReadOrWriteListInt(locationInfinitePlayed, "locationInfinitePlayed");
  stream.ReadOrWriteListInt(locationEndlessPlayed, "locationEndlessPlayed");
  stream.ReadOrWriteListInt(locationEventFrozenPlayed, "locationEventFrozenPlayed");
  stream.ReadOrWriteListInt(locationEventNormalPlayed, "locationEventNormalPlayed");
  if (version < 7) return;
  stream.ReadOrWriteListString(achievenmentIndexLogged, "achievenmentIndexLogged");
}

namespace {

/// The counters of one currency, or nulls.
struct Paid {
  // These point into the model that was passed in and are either all set or all null, so testing
  // balance is enough.
  Rx<int64_t>*balance, *spent, *earnedSpent;
};
Paid CountersOf(StatisticModel& model, CurrencyType type) {
  if (type == CurrencyType::gem) return {&model.gemPaidRx, &model.gemPaidSpendRx, &model.gemSpendRx};
  if (type == CurrencyType::gold) return {&model.goldPaidRx, &model.goldPaidSpendRx, &model.goldSpendRx};
  return {};
}

}  // namespace

void StatisticModel::AddPaidCurrency(CurrencyType currencyType, int64_t amount) {
  Rx<int64_t>* balance = CountersOf(*this, currencyType).balance;
  if (!balance) return;
  // The sum stops at the largest int64_t instead of overflowing: with room for 5 more, adding 10
  // adds 5.
  int64_t room = std::numeric_limits<int64_t>::max() - balance->Get();
  *balance += std::min(amount, room);
}

std::pair<int64_t, int64_t> StatisticModel::GetCurrencyUse(CurrencyType currencyType, int64_t amount) {
  const Rx<int64_t>* balance = CountersOf(*this, currencyType).balance;
  // Bought currency goes first, as far as it lasts: spending 100 with 30 bought gives {70, 30}. A
  // currency without counters has a balance of 0, so the whole amount counts as earned.
  int64_t paid = std::min(amount, balance ? balance->Get() : 0);
  return {amount - paid, paid};
}

void StatisticModel::SubtractCurrency(CurrencyType currencyType, int64_t amount) {
  // The split has to be taken before the balance drops, since it depends on it. With 100 spent and
  // 30 bought, the balance falls to 0, the bought spend grows by 30 and the earned one by 70.
  auto [earned, paid] = GetCurrencyUse(currencyType, amount);
  Paid counters = CountersOf(*this, currencyType);
  if (!counters.balance) return;
  *counters.balance -= paid;
  *counters.spent += paid;
  *counters.earnedSpent += earned;
}

// Returns the saved list itself, so SetPlayed writes straight into it. Every part type without a
// case of its own shares the story list, where equal location numbers count as the same place.
std::vector<int>& StatisticModel::Played(PartType partType) {
  switch (partType) {
    case PartType::mode_infinite:
      return locationInfinitePlayed;
    case PartType::event_normal:
      return locationEventNormalPlayed;
    case PartType::event_frozen:
      return locationEventFrozenPlayed;
    case PartType::mode_endless:
      return locationEndlessPlayed;
    default:
      return locationStoryModePlayed;
  }
}

// Runs after every load, so each value is set only while it is empty; later starts and newer
// versions leave the first ones alone.
void StatisticModel::InitInstallData() {
  if (!installDate.IsSet()) installDate = DateTime::Unix(std::time(nullptr));  // the clock on the wall, not the game's
  if (StaticUtils::IsBlank(installVersion)) installVersion = Platform::version;
}
