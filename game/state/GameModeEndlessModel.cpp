/*
 * Keeps the endless mode's entries, its rewards and a progress for each element. SetEndMode enters
 * a finished run in the element's progress; ResetScorePoint later clears the points and the
 * rewards but leaves the records standing, while ResetProgress clears the records of one element
 * as well.
 */
#include "game/state/GameModeEndlessModel.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/StagePartConfig.h"

void GameModeEndlessModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model GameModeEndlessModel has invalid version={0}");
  stream.ReadOrWriteRxInt(endlessModeLocationRx, "endlessModeLocationRx");
  stream.ReadOrWriteRxInt(endlessModeEntryRx, "endlessModeEntryRx");
  stream.ReadOrWriteRxInt(endlessModeHighestScoreRx, "endlessModeHighestScoreRx");
  stream.ReadOrWriteRxInt(endlessModeEnterCountRx, "endlessModeEnterCountRx");
  stream.ReadOrWriteObj(endlessModeScoreReward, "endlessModeScoreReward");
  // Version 1 holds the five values above, version 2 adds the two 64-bit ones, and version 3 adds
  // the progress of each element.
  if (version < 2) return;
  stream.ReadOrWriteRxLong(endlessModeHighestPointRx, "endlessModeHighestPointRx");
  stream.ReadOrWriteRxLong(endlessModeStackScoreRx, "endlessModeStackScoreRx");
  if (version < 3) return;
  stream.ReadOrWriteDicEnumObj(dicPlayProgress, "dicPlayProgress");
}

void GameModeEndlessModel::PlayProgress::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model GameModeEndlessModel.PlayProgress has invalid version={0}");
  stream.ReadOrWriteInt(currentWave, "currentWave");
  stream.ReadOrWriteRxInt(highestWaveRx, "highestWave");
  stream.ReadOrWriteRxInt(highestPointRx, "highestPointRx");
  stream.ReadOrWriteRxInt(pointRx, "pointRx");
  // A progress of version 1 leaves lastRoundReset as it is, which is -1 in a fresh record.
  if (version >= 2) stream.ReadOrWriteInt(lastRoundReset, "lastRoundReset");
}

// Unlike the other records here, a different version does not throw; nothing is read and the
// fields stay as they are.
void GameModeEndlessModel::RewardEndlessMode::ReadOrWrite(IFileStream& stream, int version) {
  if (version != ModelVersion) return;  // then the rewards begin anew
  stream.ReadOrWriteRxInt(indexRx, "indexRx");
  stream.ReadOrWriteRxBool(isClaimedRx, "isClaimedRx");
}

void GameModeEndlessModel::OnModelInitializing() {
  endlessModeLocationRx = GetConfig<StagePartConfig>().GetFirstLocation(PartType::mode_endless);
  endlessModeEntryRx = GetConfig<GeneralConfig>().mode_endless_setting_enter_limit();
}

// The latest wave is replaced, the other values only rise. After a reset, with a record of 500
// points, a run of 300 gives pointRx 300 and leaves highestPointRx at 500.
void GameModeEndlessModel::SetEndMode(ElementalType elementalType, int wave, int point) {
  PlayProgress& progress = GetWaveProgression(elementalType);
  progress.currentWave = wave;  // before the observables, whose subscribers show it
  progress.highestWaveRx = std::max(progress.highestWaveRx.Get(), wave);
  progress.highestPointRx = std::max(progress.highestPointRx.Get(), point);
  progress.pointRx = std::max(progress.pointRx.Get(), point);
}

// Covers the elements that have a record and makes no new ones. The points and the rewards for
// them start over together.
void GameModeEndlessModel::ResetScorePoint() {
  for (auto& [element, progress] : dicPlayProgress) {
    progress.currentWave = 0;
    progress.pointRx = 0;
  }
  endlessModeScoreReward.ResetReward();
}

// lastRoundReset is left alone, so noting the round is up to the caller.
void GameModeEndlessModel::PlayProgress::ResetProgress() {
  currentWave = 0;
  highestWaveRx = 0;
  highestPointRx = 0;
  pointRx = 0;
}

void GameModeEndlessModel::RewardEndlessMode::ResetReward() {
  indexRx = 0;
  isClaimedRx = false;
}
