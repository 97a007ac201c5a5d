#pragma once
#include "game/data/Enums.h"
#include "game/state/BasePlayerModel.h"

/// A number that a map can hold in a file.
struct IntObject {
  static constexpr int ModelVersion = 1;
  void ReadOrWrite(IFileStream& stream, int version);

  int value = 0;
};

/// How often each rank was drawn.
struct RankSummonCount {
  static constexpr int ModelVersion = 1;
  void ReadOrWrite(IFileStream& stream, int version);

  void Add(RankType type, int value) { dicRankSummoned[type].value += value; }
  void Clear() { dicRankSummoned.Clear(); }

  OrderedMap<RankType, IntObject> dicRankSummoned;
};

/// What a summon level has drawn.
struct SummonedInLevel {
  void AddSummonned(ItemType itemType, RankType rankType, int count);
  bool IsReachCount(int count) const;
  void ClearSummonData();
  OrderedMap<ItemType, int> GetDictItemTypeSummoned() const;
  /// Common, rare, legend, superlegend.
  std::vector<int> GetListRankSummoned();

  OrderedMap<ItemType, IntObject> dicItemTypeSummoned;
  RankSummonCount rankSummonCount;
};

/// One kind of summon. What it has drawn counts here when its rates are its own.
struct SummonModelItem : SummonedInLevel {
  static constexpr int ModelVersion = 5;
  void ReadOrWrite(IFileStream& stream, int version);

  void SetAdvertisementReceive(int value) { adSummonLeftRx = value; }
  void SubAdvertisementReceive(int value) { adSummonLeftRx -= value; }
  void SetLastTimeReceiveAd(DateTime dateTime) { lastTimeReceiveAdSummonRx = dateTime; }
  void SetPeriodTime(DateTime dateTime) { periodTimeRx = dateTime; }
  void SetDayPassedPeriod(DateTime value) { pickUpDayResetRx = value; }
  void SetPeriodStep(int value) { pickUpStepRx = value; }
  void AddPeriodStep(int value) { pickUpStepRx += value; }
  void ClaimFixedReward(int index) { AddOnce(fixedRewardsClaimed, index); }
  bool IsRewardClaimed(int index) const { return fixedRewardsClaimed.Contains(index); }
  int TotalFixedRewardClaimed() const { return static_cast<int>(fixedRewardsClaimed.size()); }

  Rx<int> adSummonLeftRx;  // in this period
  Rx<DateTime> lastTimeReceiveAdSummonRx;
  Rx<DateTime> periodTimeRx;  // its end
  RxList<int> fixedRewardsClaimed;
  Rx<DateTime> pickUpDayResetRx;  // when the next step of the pick-up begins
  Rx<int> pickUpStepRx;

  // Only kept in the file.
  Rx<int> countRx, rewardReceiveRx;
};

/// How far the player is with summoning, and what the kinds that share their rates have drawn.
class SummonModel : public BasePlayerModel, public SummonedInLevel {
 public:
  int ModelVersion() const override { return 2; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelLoaded() override;

  /// By the number of the kind's row; one without a record gets an empty one.
  SummonModelItem& GetSummon(int summon_index_num) { return dicSummonCounts[summon_index_num]; }
  Rx<int>& GetAdSummonLeft(int summon_index_num) { return GetSummon(summon_index_num).adSummonLeftRx; }
  void AddSummonCount(int value) { countRx += value; }
  void SetSummonCount(int value) { countRx = value; }
  void ReceiveReward() { rewardReceiveRx += 1; }

  OrderedMap<int, SummonModelItem> dicSummonCounts;
  Rx<int> countRx;          // in all; the summon level follows from it
  Rx<int> rewardReceiveRx;  // the level whose reward comes next
};
