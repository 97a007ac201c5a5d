#pragma once
#include "game/data/Enums.h"
#include "game/state/BasePlayerModel.h"

/// The endless mode: each element has a leaderboard and a progress of its own.
class GameModeEndlessModel : public BasePlayerModel {
 public:
  /// Of one element, in the current round of its leaderboard.
  struct PlayProgress {
    static constexpr int ModelVersion = 2;
    void ReadOrWrite(IFileStream& stream, int version);

    void ResetProgress();

    int currentWave = 0;  // of the latest run
    Rx<int> highestWaveRx, highestPointRx;
    Rx<int> pointRx;          // the best since the last reset of scores
    int lastRoundReset = -1;  // the round in which this last started over
  };

  /// The rewards for points come one after the other.
  struct RewardEndlessMode {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    void ResetReward();

    Rx<int> indexRx;
    Rx<bool> isClaimedRx;
  };

  int ModelVersion() const override { return 3; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelInitializing() override;

  /// An element without a record gets an empty one.
  PlayProgress& GetWaveProgression(ElementalType elementalType) { return dicPlayProgress[elementalType]; }
  /// After a run.
  void SetEndMode(ElementalType elementalType, int wave, int point);
  void SetEndlessModeEnterCount() { endlessModeEnterCountRx += 1; }
  void ResetScorePoint();

  Rx<int> endlessModeLocationRx;
  Rx<int> endlessModeEntryRx;       // entries left
  Rx<int> endlessModeEnterCountRx;  // entries ever made
  RewardEndlessMode endlessModeScoreReward;
  OrderedMap<ElementalType, PlayProgress> dicPlayProgress;

  // Only kept in the file.
  Rx<int> endlessModeHighestScoreRx;
  Rx<int64_t> endlessModeHighestPointRx, endlessModeStackScoreRx;
};
