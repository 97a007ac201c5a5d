#pragma once
#include "game/state/BasePlayerModel.h"

struct BuffShopConfigItem;

/// The boosters on offer and those that run, by the number of their row.
class BuffModel : public BasePlayerModel {
 public:
  /// Marks counters that were never set.
  static constexpr int INITIALIZE_VALUE = -1;

  struct AdBuffModel {
    static constexpr int ModelVersion = 5;
    void ReadOrWrite(IFileStream& stream, int version);

    void SetGroupIndex(int groupIndex) { groupIndexRx = groupIndex; }
    void SetFreeUse(int value) { freeUseRx = value; }
    void ClaimFreeBuff() { freeUseRx -= 1; }
    void SetPurchasedCount(int count) { purchasedCountRx = count; }
    void AddPurchasedCount(int count) { purchasedCountRx += count; }
    void SetLevel(int level) { levelRx = level; }
    void AddLevel(int lvAdd) { levelRx += lvAdd; }
    void SetDuration(DateTime value) { durationLeftTimeRx = value; }
    void AddDuration(int seconds) { durationLeftTimeRx = durationLeftTimeRx.Get().AddSeconds(seconds); }

    Rx<int> purchasedCountRx;  // since the shop was last refreshed
    Rx<int> levelRx;
    Rx<int> groupIndexRx;  // the row's option that is on offer
    Rx<int> freeUseRx{INITIALIZE_VALUE};
    Rx<DateTime> durationLeftTimeRx;  // when the booster that runs ends
    std::string u_buff_id;            // for the statistics

    // Only kept in the file.
    DateTime timeExpired;
    Rx<int> durationLeftRx;
  };

  int ModelVersion() const override { return 3; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelLoaded() override;

  /// A booster that the tables don't have gets an empty record that is not saved, anew at every call.
  AdBuffModel& GetBuff(int index_num);

  DateTime timeRefresh;                     // of the shop
  Rx<int> repeatCountRx{INITIALIZE_VALUE};  // refreshes that can still be bought
  OrderedMap<int, AdBuffModel> dBuffModels;

 private:
  static void Complete(AdBuffModel& buff, const BuffShopConfigItem& row);
  AdBuffModel unknown_;
};
