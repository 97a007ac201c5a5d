#pragma once
#include "engine/base/DateTime.h"
#include "game/battle/flow/WaveModeGameController.h"

/// A run of the endless mode, in one element. Waves bring points.
class EndlessGameController : public WaveModeGameController {
 public:
  void OnCreate() override;
  void OnRestartStage() override;
  Task<> LogDataAnalytics(PlayEnd playEnd) override;

  /// They count for the run, and are the player's at once.
  void AddWavePoint(int point);
  Rx<int> wavePointRx;

  /// Of the run that has ended: better than any before it in its element.
  bool isNewRecordWave = false, isNewRecordScore = false;

 protected:
  Task<> OnGameModeLoaded() override;
  LeaderboardType Board() const override;
  void SaveHighScore() override;
  Task<> ShowResult() override;

 private:
  DateTime week_;  // its end
};
