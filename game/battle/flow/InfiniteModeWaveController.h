#pragma once
#include "engine/core/Task.h"
#include "game/battle/flow/WaveController.h"

/// A cleared wave holds the battle until the cards are picked and the next wave is announced.
class InfiniteModeWaveController : public WaveController {
 public:
  void OnStart() override;

 protected:
  void OnEventWaveClear(WaveGroupMonster& group, int wave) override;

 private:
  void CountForAchievement();
  void OnEventSpawnNextWave(int remainingPage);
  Task<> SetupNewWave();

  Keep<WaveGroupMonster> groupCleared_;
  Keep<GroupItem> hold_;
};
