/*
 * Reads what battles, waves and points are worth from the config tables, and notes in the player's
 * models what was taken of it. A stage's special rewards go by location and index, the infinite
 * mode's box by part and chapter, and the endless mode's ladder by one position that moves up as
 * the points grow. A claim first looks at the record, then changes it, and the model has to be
 * saved afterwards: the ladder and the infinite reset do so themselves, while a special reward
 * merely registers its model with RewardController. Reads of a mode without a model give an empty
 * list.
 */
#include "engine/base/Log.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Match.h"
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"

namespace {

using StageController::ChapterEntry;

GameModeInfinityModel& Infinity() { return GetPlayerModel<GameModeInfinityModel>(); }

// The ladder can't work without this row, so its absence throws here and the callers get a
// reference that needs no null check.
const ModeEndlessRewardConfigItem& Ladder() {
  if (const auto* row = GetConfig<ModeEndlessRewardConfig>().GetConfig(ModeEndlessRewardType::score_point)) return *row;
  throw Error("ModeEndlessRewardConfig has no score_point");
}
// The index is that of the next step to claim. Once the last step is taken it stays on that step
// and the flag turns true, so the two have to be read together.
GameModeEndlessModel::RewardEndlessMode& LadderPosition() {
  return GetPlayerModel<GameModeEndlessModel>().endlessModeScoreReward;
}

}  // namespace

std::vector<StageController::RewardStage> StageController::GetBattleRewards(PartType partType, int location) {
  const StageEntry* stage = GetChapterAttribute(partType, location);
  return stage ? stage->GetValidRewards() : std::vector<RewardStage>();
}

// Goes through the stages in order of play and keeps duplicates. An index counts within its own
// stage, so the same one can turn up several times here and can't be claimed without knowing the
// location.
std::vector<StageController::RewardStage> StageController::GetRewardValidsFromChapter(PartType part_type, int part,
                                                                                      int chapter) {
  std::vector<RewardStage> all;
  for (int location : GetStages(part_type, part, chapter)) {
    std::vector<RewardStage> rewards = GetBattleRewards(part_type, location);
    all.insert(all.end(), rewards.begin(), rewards.end());
  }
  return all;
}

const RxList<int>& StageController::GetSpecialRewardData(PartType type, int location) {
  // Static, because a reference to it is returned and observables are built on it after the call
  // has ended.
  static const RxList<int> nothing;
  GameModeModel* model = GetGameModeModel(type);
  return model ? model->GetSpecialRewards(location) : nothing;
}

bool StageController::IsStageSpecialRewardClaimed(PartType type, int location, int index) {
  return GetSpecialRewardData(type, location).Contains(index);
}

Observable<bool> StageController::GetObservableStageSpecialRewardClaimed(PartType type, int location, int index) {
  // The index is captured by value since the observable outlives this call. Each change of the
  // list looks for it anew.
  return GetSpecialRewardData(type, location).Items().Map([index](const std::vector<int>& taken) {
    return Contains(taken, index);
  });
}

void StageController::ClaimStageSpecialReward(PartType type, int location, const RewardStage& reward) {
  GameModeModel* model = GetGameModeModel(type);
  if (!model || !RewardConditionTypeExt::IsSpecialReward(reward.rewardAtt->reward_condition_type)) return;
  // A second claim ends here, so it neither records the index again nor registers the model.
  if (IsStageSpecialRewardClaimed(type, location, reward.index)) return;
  model->GetModeData(location).ClaimSpecialReward(reward.index);
  RewardController::AddModelUsed(*model);
}

int StageController::GetInfiniteRewardIndex(int part, int chapter) {
  // Stays -1 when the chapter isn't found. The lookup writes the place into it, and the
  // achievement it returns isn't needed.
  int index = -1;
  if (const ChapterEntry* entry = GetPartAttribute(PartType::mode_infinite, part, chapter))
    entry->GetChapterAchievement(ChapterAchieveConditionType::wave_clear_num_repeat, index);
  return index;
}

bool StageController::IsInfiniteRewardClaimed(int part, int chapter, int index) {
  return IsChapterAchievementClaimed(PartType::mode_infinite, part, chapter, index);
}

bool StageController::IsInfiniteRewardClaimed(int part, int chapter) {
  int index = GetInfiniteRewardIndex(part, chapter);
  // Keeps -1 from being cast to a huge place below. An index from 0 up also means that the chapter
  // was found, so its pointer isn't tested again.
  if (index < 0) return false;
  const auto& box =
      GetPartAttribute(PartType::mode_infinite, part, chapter)->chapterAchievements[static_cast<size_t>(index)];
  return IsBoxTaken(box.chapter_achieve_reward_item_ref,
                    Infinity().GetChapterAchievementReward(part, chapter).rewardClaimIndexs);
}

// Looks at the first box of the mode's first chapter and at the count of waves; picks already
// taken play no part. A box that asks for 10 waves can be claimed at exactly 10.
bool StageController::IsCanClaimInfiniteMode() {
  const ChapterEntry* chapter = GetPartAttribute(PartType::mode_infinite, GetFirstLocation(PartType::mode_infinite));
  const auto* box =
      FirstWhere(chapter->chapterAchievements, [](const auto& achievement) { return achievement.IsBox(); });
  return box && Infinity().infiniteModeWaveClearRx.Get() >= box->chapter_achieve_condition_value;
}

void StageController::ResetChapterRewardInfiniteMode(int part, int chapter) {
  // Record and count have to go back together. If just the record were cleared, a count of 12
  // would still satisfy a box that asks for 10, and it could be had again at once.
  Infinity().GetChapterAchievementReward(part, chapter).Reset();
  Infinity().infiniteModeWaveClearRx = 0;
  Infinity().Save();
}

// Points at the value inside the model, which owns it, so callers can read, change and observe the
// same count.
Rx<int>* StageController::GetEntry(PartType part_type) {
  switch (part_type) {
    case PartType::mode_infinite:
      return &Infinity().infiniteModeEntryRx;
    case PartType::event_normal:
      return &GetPlayerModel<GameModeNormalEventModel>().eventNormalEntryRx;
    case PartType::event_frozen:
      return &GetPlayerModel<GameModeFrozenEventModel>().eventFrozenEntryRx;
    case PartType::mode_endless:
      return &GetPlayerModel<GameModeEndlessModel>().endlessModeEntryRx;
    default:
      return nullptr;
  }
}

int StageController::GetEntryValue(PartType part_type) {
  const Rx<int>* entry = GetEntry(part_type);
  return entry ? entry->Get() : 0;
}

void StageController::SetEntryValue(PartType part_type, int val) {
  if (Rx<int>* entry = GetEntry(part_type)) *entry = val;
}

bool StageController::IsRewardScoreClaimedEndlessMode() { return LadderPosition().isClaimedRx.Get(); }

bool StageController::IsRewardScoreCompleteEndlessMode(int index) {
  const auto* step = Ladder().GetAttribute(index);
  // Points are compared, not spent: 250 of them complete a step that asks for 100 and also one
  // that asks for 200. A place without a step is never complete.
  return step && GetPlayerModel<CurrencyModel>().Get(CurrencyType::endless_wave_point) >= step->rank_receive_reward_max;
}

bool StageController::CanClaimScoreRewardEndlessMode() {
  return CanClaimScoreRewardEndlessMode(LadderPosition().indexRx.Get());
}
// Steps before the position were taken already and are refused. A later one may be asked for too,
// since a claim takes those before it along.
bool StageController::CanClaimScoreRewardEndlessMode(int elementIndex) {
  return !IsRewardScoreClaimedEndlessMode() && elementIndex >= LadderPosition().indexRx.Get() &&
         IsRewardScoreCompleteEndlessMode(elementIndex);
}

Rewards StageController::ClaimScoreRewardEndlessMode() {
  Rewards rewards;
  auto& position = LadderPosition();
  int index = position.indexRx.Get();
  bool isClaimed = position.isClaimedRx.Get();
  // With steps at 100, 200 and 300 and 250 points, a ladder at index 0 yields steps 0 and 1 and
  // stops at index 2. With 300 points step 2 is taken as well; nothing follows it, so the flag
  // turns true and the index stays 2. The flag is what ends the loop then, as step 2 is still
  // complete.
  while (!isClaimed && IsRewardScoreCompleteEndlessMode(index)) {
    // Steps may give the same item; their amounts add up to one entry.
    for (const auto& [item, amount] : Ladder().GetAttribute(index)->GetRewards()) rewards[item] += amount;
    isClaimed = !Ladder().GetAttribute(index + 1);
    if (!isClaimed) ++index;
  }
  // Told once, however many steps it were: whoever hears it may ask the backend.
  position.isClaimedRx = isClaimed;
  position.indexRx = index;
  RewardController::Reward(rewards);
  GetPlayerModel<GameModeEndlessModel>().Save();
  return rewards;
}

Observable<bool> StageController::GetObservableCanClaimScoreRewardEndlessMode() {
  auto& position = LadderPosition();
  // Points, position and flag each decide the answer, so a change of any one asks again. The
  // values themselves are ignored, which leaves the rule in CanClaimScoreRewardEndlessMode alone.
  return Combine(*GetPlayerModel<CurrencyModel>().GetRx(CurrencyType::endless_wave_point), position.indexRx,
                 position.isClaimedRx)
      .Map([] { return CanClaimScoreRewardEndlessMode(); });
}
