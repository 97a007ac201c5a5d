#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "game/app/SceneSingleton.h"
#include "game/battle/flow/WaveGroupMonster.h"

/// Starts the waves of a stage and counts those that are cleared. Each mode has a kind of its own, which says what
/// follows a cleared wave.
class WaveController : public SceneSingleton<WaveController> {
 public:
  void OnCreate() override;

  /// Endless wave points that a cleared wave brings.
  static inline Event<int> OnEventRewardWaveClear;

  /// Starts the stage's waves; the counter goes on when `resetWave` is off.
  void LoadWave(bool resetWave);
  void StopWave();
  virtual void ResetWave() { waveClearRx = 1; }

  /// 1 until the first one is cleared.
  virtual int waveClear() const;
  virtual Observable<int> waveClearObservable() const { return waveClearRx; }

  Rx<int> waveClearRx{1};
  std::vector<Keep<WaveGroupMonster>> waves;

 protected:
  virtual void OnEventWaveClear(WaveGroupMonster& groupMonster, int wave);
  WaveGroupMonster& SpawnWave(const std::string& wave_mon_group_ref, int wave);

 private:
  Subscriptions disposable_;  // timed waves
};
