/*
 * Saves and looks up what the player did in the story, infinity and event modes. The four mode
 * models share the stage and chapter records of GameModeModel; each writes its own counters first
 * and then calls ReadOrWriteRecords for the shared part. For a new player, OnModelInitializing
 * takes the first location or the entry limit from the config tables, so these must be loaded by
 * then.
 */
#include "game/state/GameModeModel.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/data/StageUtils.h"

// Stage records of all four modes pass through here, so an error that names GameModeStoryModel can
// come from another mode.
void GameModeSubClass::ModeData::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model GameModeStoryModel.ModeData has invalid version={0}");
  stream.ReadOrWriteRxListInt(stageAchievementIndexs, "star");
  stream.ReadOrWriteRxListInt(specialRewards, "special");
  stream.ReadOrWriteRxListInt(bonusRewardClaimed, "chest");
}

void GameModeSubClass::ChapterAchievementRewardItem::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "ChapterAchievementRewardItem invalid version -- {0}");
  stream.ReadOrWriteRxListInt(rewardClaimIndexs, "rewardClaimIndexs");
}

// The chapters go before the stages in every mode. Only the name of the chapter records differs
// between modes, so the caller supplies it.
void GameModeModel::ReadOrWriteRecords(IFileStream& stream, const char* nameOfChapters) {
  stream.ReadOrWriteDicIntObj(chapterAchievementRewards, nameOfChapters);
  stream.ReadOrWriteDicIntObj(modeData, "modeData");
}

// Part and chapter are turned into one location, which serves as the key. Asking for a chapter
// without a record makes an empty one.
GameModeSubClass::ChapterAchievementRewardItem& GameModeModel::GetChapterAchievementReward(int part, int chapter) {
  return chapterAchievementRewards[StageUtils::GetLocationWithPartChapter(part, chapter)];
}

// Goes through the records that exist and keeps those whose location gives both this part and this
// chapter; a stage never asked for is absent, and none is made.
GameModeModel::Lists GameModeModel::GetStageAchievementItems(int part, int chapter) {
  return GetStageAchievementItems([=](int location) {
    return StageUtils::GetPart(location) == part && StageUtils::GetChapter(location) == chapter;
  });
}

// The pointers lead into modeData and are not copies: a change made through one changes the
// record, and they must not outlive it. Stages without a claimed reward appear too, with an empty
// list.
OrderedMap<int, RxList<int>*> GameModeModel::GetSpecialRewardsAsDictionary() {
  OrderedMap<int, RxList<int>*> all;
  for (auto& [location, record] : modeData) all.Add(location, &record.specialRewards);
  return all;
}

// A field added later needs a higher ModelVersion and a check of version around it, or files of
// version 1 would be read as if they held it.
void GameModeStoryModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model GameModeStoryModel has invalid version={0}");
  stream.ReadOrWriteRxInt(storyModeClearedLocationRx, "storyModeClearedLocationRx");
  stream.ReadOrWriteRxInt(storyModeLocationRx, "storyModeLocationRx");
  ReadOrWriteRecords(stream, "storyModeChapterAchievementRewards");
}

// Only the next stage is set; the cleared location keeps its default, as nothing has been won yet.
void GameModeStoryModel::OnModelInitializing() {
  storyModeLocationRx = GetConfig<StagePartConfig>().GetFirstLocation(PartType::mode_story);
}

void GameModeInfinityModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model GameModeInfinityModel has invalid version={0}");
  stream.ReadOrWriteRxInt(infiniteModeHighestClearRx, "infiniteModeHighestClearRx");
  stream.ReadOrWriteRxInt(infiniteModeEntryRx, "infiniteModeEntryRx");
  stream.ReadOrWriteRxInt(infiniteModeWaveClearRx, "infiniteModeWaveClearRx");
  stream.ReadOrWriteRxBool(infiniteModeDailyClaimRewardRx, "infiniteModeDailyClaimRewardRx");
  stream.ReadOrWriteRxInt(infiniteModeDailyWaveRewardRx, "infiniteModeDailyWaveRewardRx");
  stream.ReadOrWriteRxInt(infiniteModeEnterCountRx, "infiniteModeEnterCountRx");
  ReadOrWriteRecords(stream, "infinityModeChapterAchievementRewards");
}

// This mode has no location of its own, so a new player only gets his entries.
void GameModeInfinityModel::OnModelInitializing() {
  infiniteModeEntryRx = GetConfig<GeneralConfig>().mode_infinity_setting_enter_limit();
}

void GameModeNormalEventModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model GameModeNormalEventModel has invalid version={0}");
  stream.ReadOrWriteRxInt(eventNormalLocationRx, "eventNormalLocationRx");
  stream.ReadOrWriteRxInt(eventNormalEntryRx, "eventNormalEntryRx");
  ReadOrWriteRecords(stream, "eventNormalChapterAchievementRewards");
}

void GameModeNormalEventModel::OnModelInitializing() {
  eventNormalLocationRx = GetConfig<StagePartConfig>().GetFirstLocation(PartType::event_normal);
}

// Same layout as the normal event: location, entries, then the shared records. The order must stay
// as it is for saved files to be read back.
void GameModeFrozenEventModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model GameModeFrozenEventModel has invalid version={0}");
  stream.ReadOrWriteRxInt(eventFrozenLocationRx, "eventFrozenLocationRx");
  stream.ReadOrWriteRxInt(eventFrozenEntryRx, "eventFrozenEntryRx");
  ReadOrWriteRecords(stream, "eventFrozenChapterAchievementRewards");
}

void GameModeFrozenEventModel::OnModelInitializing() {
  eventFrozenLocationRx = GetConfig<StagePartConfig>().GetFirstLocation(PartType::event_frozen);
}
