#pragma once
#include "game/battle/flow/WaveModeGameController.h"

/// A run of the infinite mode, with a choice of cards after each wave.
class InfiniteModeGameController : public WaveModeGameController {
 public:
  static InfiniteModeGameController& Current() { return static_cast<InfiniteModeGameController&>(*instance); }

  /// The wave that goes on or comes next.
  static Observable<int> GetWaveReachedRx();
  static int GetWaveReached() { return GetWaveReachedRx().Get(); }

  OrderedMap<std::string, double> OnMonsterKillReward(Enemy& enemy) override;
  Task<> LogDataAnalytics(PlayEnd playEnd) override;

  /// Something was earned on the way.
  void SaveReward(const std::string& key, int value);
  OrderedMap<std::string, int> cacheRewards;  // also of earlier attempts in this scene
  Rx<bool> notifyNewRewardClaimedRx;          // only tells

 protected:
  Task<> OnGameModeLoaded() override;
  void OnAutoBattle() override;
  int WaveReached() const override { return GetWaveReached(); }
  LeaderboardType Board() const override { return LeaderboardType::infinite_mode; }
  void SaveHighScore() override;
  Task<> ShowResult() override;

 private:
  bool isNewRecord_ = false;
};
