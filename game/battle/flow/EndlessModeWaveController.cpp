/*
 * Keeps the endless mode's waves coming and counts those from before a continued run. With waveAdd
 * at 20, the third wave cleared here is published as 23.
 */
#include "game/battle/flow/EndlessModeWaveController.h"

#include "game/battle/view/UIMainGameplay.h"

COMPONENT(EndlessModeWaveController);

void EndlessModeWaveController::OnDestroy() {
  WaveController::OnDestroy();
  // The number lives in BattleChoice and outlasts this scene, so it has to be cleared.
  waveAdd = 0;
}

Observable<int> EndlessModeWaveController::waveClearObservable() const {
  return WaveController::waveClearObservable().Map([](int wave) { return wave + waveAdd; });
}

void EndlessModeWaveController::OnEventWaveClear(WaveGroupMonster& group, int wave) {
  WaveController::OnEventWaveClear(group, wave);
  LoadNextWave(group, waveClear());
  // The banner isn't waited for.
  UIMainGameplay::instance->ShowBanner("name_infinite_mode_wave_start_notice_inform", {waveClear()}, false).Detach();
}
