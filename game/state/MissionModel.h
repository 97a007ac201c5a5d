#pragma once
#include <algorithm>
#include <cstdint>

#include "game/state/BasePlayerModel.h"

struct MissionConfigItem;

/// How far the player is with each mission, by the name of its row.
class MissionModel : public BasePlayerModel {
 public:
  struct MissionItem {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    int64_t GetProgress() const { return progressRx.Get(); }
    int GetNumIndex() const { return numIndexRx.Get(); }
    void SetProgress(int64_t value) { progressRx = value; }
    /// Stays at the most that there can be.
    void AddProgress(int64_t value) { progressRx = std::min(GetProgress(), INT64_MAX - value) + value; }

    Rx<int> numIndexRx;   // the step that runs
    Rx<int> numRepeatRx;  // how often it was claimed
    Rx<int64_t> progressRx;
    Rx<bool> claimedInDayRx;  // done until its next reset
  };

  int ModelVersion() const override { return 2; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelLoaded() override;

  /// Throws for a mission that the tables don't have.
  MissionItem& GetItem(const std::string& index);

  OrderedMap<std::string, MissionItem> missionItems;  // only kept in the file
  OrderedMap<std::string, MissionItem> missionItems_V2;

 private:
  MissionItem& Start(const MissionConfigItem& mission);
};

/// The contents whose opening the player was told of.
class NotificationModel : public BasePlayerModel {
 public:
  int ModelVersion() const override { return 1; }
  /// The same whatever the version.
  void ReadOrWrite(IFileStream& stream, int) override {
    stream.ReadOrWriteRxListString(collectionContentNotified, "collectionContentNotified");
  }
  void AddContentNotified(const std::string& index) { collectionContentNotified.Add(index); }

  RxList<std::string> collectionContentNotified;
};
