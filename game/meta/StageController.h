#pragma once
#include <optional>
#include <utility>

#include "engine/core/Observable.h"
#include "game/app/Refusal.h"
#include "game/data/Rewards.h"
#include "game/data/StageChapterConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/data/StagePoint.h"
#include "game/state/GameModeModel.h"

struct StageConfigItem;
struct UnitEnemyConfigItem;

/// How far the player is in the stages of each mode, and what they gave him. Stages follow each other as the tables
/// list them, never by number. Lookups answer null when the tables have no such thing.
namespace StageController {

// Where he stands

/// The next stage to play; in the infinite mode the most waves he has cleared; a constant 0 in modes without progress.
Observable<int> GetLocation(PartType type);
inline int GetLocationValue(PartType type) { return GetLocation(type).Get(); }
/// Doesn't save.
void SetLocation(PartType type, int location);
void SaveGameModeModel(PartType specificPartType);
/// The mode's records of stages and chapters; null for modes that keep none.
GameModeModel* GetGameModeModel(PartType part_type);

/// The last stage of a mode stays the next one after it was won: then a star tells.
bool IsStageClear(PartType partType, int targetLocation);
/// Never of the mode's last chapter.
bool IsChapterClear(PartType partType, int location);
bool IsUnlocked(PartType partType, int part);
bool IsUnlocked(PartType partType, int part, int chapter, int stage);
bool IsUnlockedLocation(PartType partType, int location);
/// How many stages were won.
int GetCountStageCleared(PartType partType, int part);
int GetCountStageCleared(PartType partType, int part, int chapter);

// The tables

using StageEntry = StageChapterConfigItem::Attribute;
using ChapterEntry = StagePartConfigItem::Attribute;

const StageChapterConfigItem* GetChapter(PartType part_type, int part, int chapter);
const StageChapterConfigItem* GetChapter(PartType part_type, int location);
const ChapterEntry* GetPartAttribute(PartType part_type, int part, int chapter);
const ChapterEntry* GetPartAttribute(PartType part_type, int location);
const StageEntry* GetChapterAttribute(PartType part_type, int location);
const StageEntry* GetChapterAttribute(PartType part_type, int part, int chapter, int stage);
const StageConfigItem* GetStage(PartType part_type, int location);
const StageEntry* GetLastStage(PartType partType, int part, int chapter);
const StageEntry* GetLastStage(PartType partType, int location);
bool IsLastStageInChapter(PartType partType, int location);
/// Where the tables list the stage. Throws when they don't.
std::pair<StagePoint, PartType> GetLocation(const StageConfigItem& stageCfgItem);
int GetLocation(int index_stage);

// The locations of the stages, in the order in which they are played.
std::vector<int> GetStages(PartType partType);
std::vector<int> GetStages(PartType partType, int part);
std::vector<int> GetStages(PartType partType, int part, int chapter);

// Neighbours. Nothing beyond the end, and for a location that the mode doesn't have.
std::optional<int> TryGetNextStage(PartType part_type, int location);
std::optional<int> TryGetNextStageInChapter(PartType part_type, int location);
std::optional<int> TryGetPreviousStageInChapter(PartType part_type, int location);
std::optional<int> TryGetNextChapter(PartType partType, int currPart, int currChapter);
std::optional<int> TryGetPreviousChapter(PartType partType, int currPart, int currChapter);
/// The stage before it; the first one is its own. Of the next stage to play it is the last that was cleared.
int GetClearedLocation(PartType part_type, int location);

// Ends, as the tables list them. They throw when the mode has no such part.
int GetFirstLocation(PartType partType);
int GetFirstLocation(PartType partType, int part);
int GetFirstLocation(PartType partType, int part, int chapter);
int GetMaxLocation(PartType partType);
int GetMaxLocation(PartType partType, int part);
int MinChapter(const StagePartConfigItem& partCfg);
int MaxChapter(const StagePartConfigItem& partCfg);
int MinChapter(PartType partType, int part);

// Ends by number; the ends of int for nothing.
int GetMinStage(const std::vector<StageEntry>& attributes);
int GetMaxStage(const std::vector<StageEntry>& attributes);
int GetMinStage(const StagePartConfigItem& partCfg);
int GetMaxStage(const StagePartConfigItem& partCfg);
int GetMinChapter(const StagePartConfigItem& partCfg);
int GetMaxChapter(const StagePartConfigItem& partCfg);

int GetTotalStage(PartType partType, int part, int chapter);
int GetTotalStage(PartType partType, int part);
/// Which stage of its mode it is, counted from 1.
int GetTotalStageCleared(PartType partType, int location);

/// The first monster of that kind in a wave of the stage; -1 is its first wave.
const UnitEnemyConfigItem* FindMonster(PartType type, CharacterType monsterType, int location, int wave);
inline bool IsStageContainMonster(PartType type, CharacterType monsterType, int location, int wave) {
  return FindMonster(type, monsterType, location, wave) != nullptr;
}

// Stars: each of a stage's three conditions earns one, once. Only story and events have them.

/// The numbers of the stars, from 0; null in other modes. Asking for it gives the stage a record.
RxList<int>* GetStageAchievementObject(PartType part_type, int location);
bool IsStarCollected(PartType partType, int location, int star_num);
int GetTotalStarCollectedInStage(PartType partType, int location);
/// All three.
bool IsStageStarClearedEvent(PartType partType, int location);
/// Saves.
void SaveStageAchievementReward(PartType partType, int location, int star_num);
/// What the star asks for. Throws when there is no such stage.
const StageChapterConfigItem::StageAchieveAttribute& GetStageAchievementReward(PartType type, int location, int star);

/// Of the stages that have a record.
GameModeModel::Lists GetStageAchievementItems(PartType part_type, int part, int chapter);
int GetTotalStarCollected(PartType partType, int part, int chapter);
int GetTotalStarCollected(PartType partType, int part);
Observable<int> GetTotalStarCollectedObservable(PartType partType, int part);
int GetMaxStar(PartType partType, int part);
int GetMaxStar(PartType partType, int part, int chapter);

/// Tells at once and at every new star; what it says alternates and has no meaning.
Observable<bool> GetNotifyChangedStar(PartType partType, int part);
Observable<bool> GetNotifyChangedStar(PartType partType, int part, int chapter);

/// Moves an event on to a stage that the tables gained behind the one that was its last.
void DoExpandStageEvent(PartType type);

// What was taken: of a stage's bonus chest and of a chapter's achievements. Picks from a box go by their place in it,
// anything else in a chest by 0. Modes without such records have an empty one.

/// With these picks the player has all that the box allows.
bool IsBoxTaken(const std::string& box, const RxList<int>& taken);
const RxList<int>& GetStageBonusReward(PartType part_type, int location);
bool IsStageBonusAchievementClaimed(PartType partType, int location, int index);
/// The whole chest.
bool IsStageBonusAchievementClaimed(PartType partType, int location);
/// A chest or an item, for the stage's stars.
Refusal WhyNotClaimStageBonus(PartType partType, int location);
/// The item, where it is one. Saves.
Rewards ClaimStageBonus(PartType partType, int location);
void SaveStageBonusReward(PartType partType, int location, int index);

GameModeSubClass::ChapterAchievementRewardItem* GetChapterAchievementItemReward(PartType part_type, int part,
                                                                                int chapter);
bool IsChapterAchievementClaimed(PartType partType, int part, int chapter, int index);
/// Saves.
void SaveChapterReward(PartType part_type, int part, int chapter, int claimIndex);

// Rewards

using RewardStage = StageEntry::RewardValid;
/// What battles in the stage can give, empty places left out. `index` still counts those.
std::vector<RewardStage> GetBattleRewards(PartType partType, int location);
std::vector<RewardStage> GetRewardValidsFromChapter(PartType part_type, int part, int chapter);

/// The rewards of the stage that are given once, by their `index`.
const RxList<int>& GetSpecialRewardData(PartType type, int location);
bool IsStageSpecialRewardClaimed(PartType type, int location, int index);
Observable<bool> GetObservableStageSpecialRewardClaimed(PartType type, int location, int index);
/// Nothing happens for a reward that is given again and again. The next RewardController::Save saves it.
void ClaimStageSpecialReward(PartType type, int location, const RewardStage& reward);

/// The box that the infinite mode gives for waves cleared, again and again: its place among the achievements, or -1.
int GetInfiniteRewardIndex(int part, int chapter);
bool IsInfiniteRewardClaimed(int part, int chapter, int index);
/// The whole box.
bool IsInfiniteRewardClaimed(int part, int chapter);
bool IsCanClaimInfiniteMode();
/// The count of waves begins anew, too. Saves.
void ResetChapterRewardInfiniteMode(int part, int chapter);

// Entries into the modes that cost one

/// Null for modes without entries.
Rx<int>* GetEntry(PartType part_type);
/// 0 for those.
int GetEntryValue(PartType part_type);
/// Neither limits nor saves.
void SetEntryValue(PartType part_type, int val);

// The endless mode's rewards for points, one step after the other

/// All of them.
bool IsRewardScoreClaimedEndlessMode();
bool IsRewardScoreCompleteEndlessMode(int index);
bool CanClaimScoreRewardEndlessMode();
/// Of the step with that place in the list.
bool CanClaimScoreRewardEndlessMode(int elementIndex);
/// Takes every step that was reached, and saves.
Rewards ClaimScoreRewardEndlessMode();
Observable<bool> GetObservableCanClaimScoreRewardEndlessMode();

}  // namespace StageController
