/*
 * Picks by the stage's condition type how its waves start: at once, on a repeating clock, or from
 * a given wave in the infinite and endless modes. Each start makes a group that spawns and counts
 * its own monsters and is kept in the list until the waves are stopped. When a group reports that
 * it is cleared, the counter goes up and endless points are announced. The enemy castle must be
 * loaded before any wave, because its foot position is handed to the group.
 */
#include "game/battle/flow/WaveController.h"

#include "engine/core/Clock.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/InfiniteModeGameController.h"
#include "game/battle/flow/TowerController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageConfig.h"

COMPONENT(WaveController);

void WaveController::OnCreate() {
  SceneSingleton::OnCreate();
  // Before everybody else, who starts to listen later: they read the raised counter.
  WaveGroupMonster::OnEventWaveClear.Subscribe(
      subs, [this](WaveGroupMonster& group, int wave) { OnEventWaveClear(group, wave); });
}

void WaveController::OnDestroy() {
  StopWave();
  SceneSingleton::OnDestroy();
}

Observable<int> WaveController::waveClearObservable() const {
  // Listeners get at least 1, even if the raw counter is lower.
  return waveClearRx.Map([](int wave) { return std::max(wave, 1); });
}

void WaveController::LoadWave(bool resetWave) {
  if (resetWave) ResetWave();
  // Old groups and the old clock have to go first, or a reload would run them beside the new ones.
  StopWave();
  const StageConfigItem& stage = GameController::stageCfg();
  switch (stage.wave_condition_type) {
    case WaveConditionType::none:
      return SpawnWave(stage.wave_mon_group_ref, 1);
    case WaveConditionType::cooldown_time:
      return StartTimedWaves();
    case WaveConditionType::mode_infinity_start:
      return SpawnWave(stage.wave_infinity_mon_group_ref, InfiniteModeGameController::waveStartRx.Get());
    case WaveConditionType::mode_endless_start:
      // With a configured start of 10, a run whose counter stands at 13 goes on at 13, while one
      // just reset to 1 starts at 10.
      return SpawnWave(stage.wave_infinity_mon_group_ref, std::max(stage.wave_condition_value, waveClear()));
    default:
      return;
  }
}

/// Their clock counts real seconds: neither a pause nor a higher speed changes it.
void WaveController::StartTimedWaves() {
  Interval(disposable_, 1, [this, left = GameController::stageCfg().wave_repeat, countdown = 0]() mutable {
    const StageConfigItem& stage = GameController::stageCfg();
    // With a value of 30 and 3 repeats, waves come on ticks 30, 60 and 90, and tick 91 ends the
    // clock. The unlimited marker skips both this check and the counting down.
    if (left != StageConfig::UNLIMIT_SPAWN_INDEX && left < 1) return disposable_.Clear();
    if (++countdown != stage.wave_condition_value) return;
    countdown = 0;
    if (left != StageConfig::UNLIMIT_SPAWN_INDEX) --left;
    // Every time a new group with wave 1 of the table, whether or not the last one is cleared, so
    // several can run side by side.
    SpawnWave(stage.wave_mon_group_ref, 1);
  });
}

void WaveController::SpawnWave(const std::string& wave_mon_group_ref, int wave) {
  Keep<WaveGroupMonster> group(new WaveGroupMonster);
  waves.push_back(group);
  group->LoadWave(wave, GetRow<StageMonGroupConfig>(wave_mon_group_ref),
                  TowerController::instance->towerEnemy->GetFootPosition());
}

void WaveController::LoadNextWave(WaveGroupMonster& group, int wave) {
  group.LoadWave(wave, GetRow<StageMonGroupConfig>(GameController::stageCfg().wave_infinity_mon_group_ref),
                 TowerController::instance->towerEnemy->GetFootPosition());
}

void WaveController::StopWave() {
  // Dropping the groups doesn't lose the monsters on the field: each holds its own group until its
  // showing ends.
  for (auto& wave : waves) wave->Stop();
  waves.clear();
  disposable_.Clear();
}

void WaveController::OnEventWaveClear(WaveGroupMonster& group, int /*wave*/) {
  // Raised before the rewards, so whoever hears of the points reads the new count.
  waveClearRx += 1;
  const auto& rewards = group.cfgDetail->rewards;
  const std::string& points = GetConfig<ItemConfig>().GetConfig(CurrencyType::endless_wave_point)->index_name;
  for (size_t i = 0; i < rewards.reward_item_refs.size(); ++i)
    if (rewards.reward_condition_types[i] == RewardConditionType::wave_clear && rewards.reward_item_refs[i] == points)
      OnEventRewardWaveClear.Raise(static_cast<int>(rewards.reward_item_values[i]));
}
