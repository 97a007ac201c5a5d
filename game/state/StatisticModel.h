#pragma once
#include <utility>

#include "game/data/Enums.h"
#include "game/state/BasePlayerModel.h"

/// Counters over the player's whole time. Most of them feed the statistics; what was bought of gems and gold is spent
/// before what was earned.
class StatisticModel : public BasePlayerModel {
 public:
  static constexpr double MICRO_NUMBER = 1e-06;

  int ModelVersion() const override { return 7; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelLoaded() override { InitInstallData(); }

  // Of gems and gold; every other currency counts as earned.
  void AddPaidCurrency(CurrencyType currencyType, int64_t amount);
  /// How a spend would split into earned and bought.
  std::pair<int64_t, int64_t> GetCurrencyUse(CurrencyType currencyType, int64_t amount);
  void SubtractCurrency(CurrencyType currencyType, int64_t amount);

  void AddWatchAdsRevenue(double microUnitUSD) { adRevenueRx += microUnitUSD * MICRO_NUMBER; }

  bool IsFirstPlay(PartType partType, int location) { return !Contains(Played(partType), location); }
  void SetPlayed(PartType partType, int location) { AddOnce(Played(partType), location); }

  bool IsAchievementLogged(const std::string& index) const { return Contains(achievenmentIndexLogged, index); }
  void AddAchievementLogged(const std::string& index) { AddOnce(achievenmentIndexLogged, index); }

  /// Remembers when and with which version the game first ran here.
  void InitInstallData();

  Rx<int> minutePlayedRx;
  Rx<int> playtimeSeconds;                      // in battles
  Rx<int64_t> goldSpendRx, gemSpendRx;          // earned ones
  Rx<int64_t> goldPaidRx, gemPaidRx;            // the part of the balance that was bought
  Rx<int64_t> goldPaidSpendRx, gemPaidSpendRx;  // bought ones
  Rx<int64_t> summonCountRx;
  Rx<int> sweepUsedCountRx;
  Rx<double> iapPaidKRW, adRevenueRx;
  Rx<int> iapPurchased;
  Rx<int> loginDayCount{1}, adWatched{1};
  DateTime installDate;
  std::string installVersion;
  std::vector<int> locationStoryModePlayed, locationInfinitePlayed, locationEndlessPlayed, locationEventFrozenPlayed,
      locationEventNormalPlayed;
  std::vector<std::string> achievenmentIndexLogged;

 private:
  std::vector<int>& Played(PartType partType);
};
