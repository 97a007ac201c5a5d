#pragma once
#include "game/battle/flow/WaveController.h"
#include "game/meta/BattleChoice.h"

/// A cleared wave is followed by the next one at once.
class EndlessModeWaveController : public WaveController {
 public:
  void OnDestroy() override;

  /// Waves that a run which goes on has behind it. Set before its scene is loaded.
  static inline int& waveAdd = BattleChoice::waveAdd;
  Observable<int> waveClearObservable() const override;

 protected:
  void OnEventWaveClear(WaveGroupMonster& group, int wave) override;
};
