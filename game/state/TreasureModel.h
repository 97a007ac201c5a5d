/*
 * Keeps two saved lists of numbers, one for treasures found and one for rewards claimed, each with
 * a test for membership and a way to add to it.
 */
#pragma once
#include "game/state/BasePlayerModel.h"

/// The treasures that the player found and the rewards he took for them.
class TreasureModel : public BasePlayerModel {
 public:
  int ModelVersion() const override { return 1; }
  void ReadOrWrite(IFileStream& stream, int version) override {
    RequireVersion(version, ModelVersion(), "model TreasureModel has invalid version={0}");
    stream.ReadOrWriteRxListInt(listItemTreasure, "listItemTreasure");
    stream.ReadOrWriteRxListInt(listRewardClaimed, "listRewardClaimed");
  }

  bool IsCollected(int item_treasure) const { return listItemTreasure.Contains(item_treasure); }
  // Goes through AddOnce, so that a treasure found again doesn't stand in the list twice.
  void Collect(int item_treasure) { AddOnce(listItemTreasure, item_treasure); }
  bool IsCollectedReward(int buffIndex) const { return listRewardClaimed.Contains(buffIndex); }
  void CollectReward(int buffIndex) { listRewardClaimed.Add(buffIndex); }

  RxList<int> listItemTreasure;
  RxList<int> listRewardClaimed;
};
