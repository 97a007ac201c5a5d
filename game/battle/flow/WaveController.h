#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "game/base/SceneSingleton.h"
#include "game/battle/flow/WaveGroupMonster.h"

/// Starts the waves of a stage and counts those that are cleared. In most modes nothing follows a cleared wave but
/// those that the clock brings.
class WaveController : public SceneSingleton<WaveController> {
 public:
  void OnCreate() override;
  void OnDestroy() override;

  /// Endless wave points that a cleared wave brings.
  static inline Event<int> OnEventRewardWaveClear;

  /// Starts the stage's waves; the counter goes on when `resetWave` is off.
  void LoadWave(bool resetWave);
  void StopWave();
  void ResetWave() { waveClearRx = 1; }

  /// 1 until the first one is cleared.
  int waveClear() const { return waveClearObservable().Get(); }
  virtual Observable<int> waveClearObservable() const;

  Rx<int> waveClearRx{1};
  std::vector<Keep<WaveGroupMonster>> waves;

 protected:
  virtual void OnEventWaveClear(WaveGroupMonster& group, int wave);
  void SpawnWave(const std::string& wave_mon_group_ref, int wave);
  /// The group goes on with another wave of the stage.
  void LoadNextWave(WaveGroupMonster& group, int wave);

 private:
  void StartTimedWaves();

  Subscriptions disposable_;
};
