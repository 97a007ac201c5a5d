/*
 * Keeps the stars, bonus chests and chapter achievements of each mode, and mends saved locations
 * after loading. Requests go through the mode's GameModeModel to the record of a stage or chapter;
 * without a model, reads give null, zero or an empty list and writes do nothing. Stars unlock a
 * stage's chest: the refusal is worked out first, then the reward is given, then the claim is
 * recorded and saved. Star totals are counted from the records, the maxima from the tables.
 * Screens follow the stars through a signal built from the counts of the single stages.
 */
#include <algorithm>

#include "engine/base/Log.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/RandomBoxConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/state/PlayerModel.h"

namespace {

using StageController::StageEntry;

/// Every stage of them has a record from now on, so that new stars are seen too.
std::vector<Observable<int>> StarCounts(PartType type, const std::vector<int>& stages) {
  // Modes without star lists add nothing here, so their result is empty.
  std::vector<Observable<int>> counts;
  for (int location : stages)
    if (const auto* stars = StageController::GetStageAchievementObject(type, location))
      counts.push_back(stars->Count());
  return counts;
}

// Each list holds the star numbers of one stage, so its length is what counts: {0, 2} and {1} make
// 3.
int SumOfSizes(const GameModeModel::Lists& lists) {
  size_t sum = 0;
  for (const RxList<int>* list : lists) sum += list->size();
  return static_cast<int>(sum);
}

const RxList<int>& Nothing() {
  // Static, so that the reference handed out stays valid after the call.
  static const RxList<int> nothing;
  return nothing;
}

/// Every screen relies on a place that the tables have. They may have lost it since it was saved.
void ReturnToTheMap(PartType type) {
  const std::vector<int> stages = StageController::GetStages(type);
  const int saved = StageController::GetLocationValue(type);
  // Without stages there is no place to go to, and a location that the tables still have is kept.
  if (stages.empty() || Contains(stages, saved)) return;
  // Finds the first stage with a greater number and steps back by one. With stages 101, 102 and
  // 105 a saved 104 becomes 102; a saved 50 lies before them all and becomes 101. The search
  // relies on ascending locations.
  const auto next = std::ranges::upper_bound(stages, saved);
  StageController::SetLocation(type, next == stages.begin() ? *next : *(next - 1));
}

// The order matters: TryGetNextStage finds nothing for a location that the mode doesn't have, so
// an event has to be back on a listed stage before it can be moved on. The infinite mode is left
// out because its location is a number of waves, not a stage.
const AfterLoading completes([] {
  for (PartType type : {PartType::mode_story, PartType::event_normal, PartType::event_frozen, PartType::mode_endless})
    ReturnToTheMap(type);
  StageController::DoExpandStageEvent(PartType::event_normal);
  StageController::DoExpandStageEvent(PartType::event_frozen);
});

}  // namespace

RxList<int>* StageController::GetStageAchievementObject(PartType part_type, int location) {
  // Turned away before the model is asked, because asking would create a star record for a mode
  // that has no stars.
  if (part_type == PartType::mode_infinite) return nullptr;
  GameModeModel* model = GetGameModeModel(part_type);
  return model ? &model->GetStageAchievementItem(location) : nullptr;
}

bool StageController::IsStarCollected(PartType partType, int location, int star_num) {
  const auto* stars = GetStageAchievementObject(partType, location);
  return stars && stars->Contains(star_num);
}

int StageController::GetTotalStarCollectedInStage(PartType partType, int location) {
  const auto* stars = GetStageAchievementObject(partType, location);
  return stars ? static_cast<int>(stars->size()) : 0;
}

bool StageController::IsStageStarClearedEvent(PartType partType, int location) {
  // Compares the count, not the numbers of the stars. Modes without stars have 0 and so are never
  // complete.
  return GetTotalStarCollectedInStage(partType, location) == StageChapterConfigItem::STAGE_ACHIEVEMENT_TOTAL;
}

void StageController::SaveStageAchievementReward(PartType partType, int location, int star_num) {
  GameModeModel* model = GetGameModeModel(partType);
  if (!model) return;
  model->GetModeData(location).SetStageAchievementIndex(star_num);
  model->Save();
}

const StageChapterConfigItem::StageAchieveAttribute& StageController::GetStageAchievementReward(PartType type,
                                                                                                int location,
                                                                                                int star) {
  const StageEntry* stage = GetChapterAttribute(type, location);
  // The result is a reference, so there is nothing to return for a stage that the tables lack.
  if (!stage) throw Error("{} has no stage {}, whose star {} is asked for", EnumName(type), location, star);
  return stage->GetStageAchieveByStar(star);
}

GameModeModel::Lists StageController::GetStageAchievementItems(PartType part_type, int part, int chapter) {
  GameModeModel* model = GetGameModeModel(part_type);
  return model ? model->GetStageAchievementItems(part, chapter) : GameModeModel::Lists();
}

int StageController::GetTotalStarCollected(PartType partType, int part, int chapter) {
  return SumOfSizes(GetStageAchievementItems(partType, part, chapter));
}
int StageController::GetTotalStarCollected(PartType partType, int part) {
  GameModeModel* model = GetGameModeModel(partType);
  if (!model) return 0;
  // Picks the records by the part that is contained in the location; the tables aren't asked.
  return SumOfSizes(
      model->GetStageAchievementItems([&](int location) { return StageUtils::GetPart(location) == part; }));
}

Observable<int> StageController::GetTotalStarCollectedObservable(PartType partType, int part) {
  // The signal carries no number, so the sum is counted afresh each time it fires. Mode and part
  // are captured by value because the observable outlives the call.
  return GetNotifyChangedStar(partType, part).Map([=] { return GetTotalStarCollected(partType, part); });
}

// Three stars for each stage that the tables list, won or not: 10 stages make 30.
int StageController::GetMaxStar(PartType partType, int part) {
  return StageChapterConfigItem::STAGE_ACHIEVEMENT_TOTAL * GetTotalStage(partType, part);
}
int StageController::GetMaxStar(PartType partType, int part, int chapter) {
  return StageChapterConfigItem::STAGE_ACHIEVEMENT_TOTAL * GetTotalStage(partType, part, chapter);
}

Observable<bool> StageController::GetNotifyChangedStar(PartType partType, int part) {
  // The stages are read once, at the call. The signal watches the counts of those.
  return ChangeSignal(StarCounts(partType, GetStages(partType, part)), true);
}
Observable<bool> StageController::GetNotifyChangedStar(PartType partType, int part, int chapter) {
  return ChangeSignal(StarCounts(partType, GetStages(partType, part, chapter)), true);
}

void StageController::DoExpandStageEvent(PartType type) {
  if (type != PartType::event_normal && type != PartType::event_frozen) return;
  int current = GetLocationValue(type);
  // The last stage of an event stays the current one after it was won, and its full stars are the
  // sign that it is done. If 110 was the last and the tables now go on to 111, a player with all
  // the stars of 110 is moved to 111; with fewer he stays. One call moves by one stage at most.
  if (!IsStageStarClearedEvent(type, current)) return;
  if (auto next = TryGetNextStage(type, current)) {
    SetLocation(type, *next);
    SaveGameModeModel(type);
  }
}

const RxList<int>& StageController::GetStageBonusReward(PartType part_type, int location) {
  GameModeModel* model = GetGameModeModel(part_type);
  return model ? model->GetBonusRewardsClaimed(location) : Nothing();
}

bool StageController::IsStageBonusAchievementClaimed(PartType partType, int location, int index) {
  return GetStageBonusReward(partType, location).Contains(index);
}

bool StageController::IsStageBonusAchievementClaimed(PartType partType, int location) {
  const StageEntry* stage = GetChapterAttribute(partType, location);
  // A stage that the tables lack has no chest, so there is none that could be claimed.
  if (!stage) return false;
  const auto& chest = stage->stageAchievesBonus;
  const RxList<int>& taken = GetStageBonusReward(partType, location);
  if (chest.achieve_additional_reward_payment_type != AchieveAdditionalRewardPaymentType::select_box)
    return taken.Contains(0);
  return IsBoxTaken(chest.achieve_additional_reward_item_ref, taken);
}

Refusal StageController::WhyNotClaimStageBonus(PartType partType, int location) {
  const StageEntry* stage = GetChapterAttribute(partType, location);
  // Zero covers both a stage that doesn't exist and one without a chest. Those, like a chest
  // already taken, are refused without a message; a lack of stars names the number needed. An
  // empty Refusal means that the chest can be claimed.
  const int stars = stage ? stage->stageAchievesBonus.achieve_additional_reward_star_count : 0;
  if (stars < 1 || IsStageBonusAchievementClaimed(partType, location)) return Refusal::Silent();
  if (GetTotalStarCollectedInStage(partType, location) < stars) return {"text_star_to_receive", {stars}};
  return {};
}

Rewards StageController::ClaimStageBonus(PartType partType, int location) {
  if (WhyNotClaimStageBonus(partType, location)) return {};
  // No null check is needed: a missing stage was refused just above.
  const auto& bonus = GetChapterAttribute(partType, location)->stageAchievesBonus;
  // A box waits for the player's picks, so nothing is given or recorded here. An empty result
  // therefore means either a refusal or a box.
  if (bonus.achieve_additional_reward_payment_type == AchieveAdditionalRewardPaymentType::select_box) return {};
  Rewards rewards{{bonus.achieve_additional_reward_item_ref, bonus.achieve_additional_reward_item_count}};
  RewardController::Reward(rewards);
  // The record under 0 is what makes the next WhyNotClaimStageBonus refuse.
  SaveStageBonusReward(partType, location, 0);
  return rewards;
}

void StageController::SaveStageBonusReward(PartType partType, int location, int index) {
  GameModeModel* model = GetGameModeModel(partType);
  if (!model) return;
  model->GetModeData(location).ClaimBonusReward(index);
  model->Save();
}

GameModeSubClass::ChapterAchievementRewardItem* StageController::GetChapterAchievementItemReward(PartType part_type,
                                                                                                 int part,
                                                                                                 int chapter) {
  GameModeModel* model = GetGameModeModel(part_type);
  return model ? &model->GetChapterAchievementReward(part, chapter) : nullptr;
}

bool StageController::IsChapterAchievementClaimed(PartType partType, int part, int chapter, int index) {
  const auto* chapterRecord = GetChapterAchievementItemReward(partType, part, chapter);
  return chapterRecord && chapterRecord->IsClaimed(index);
}

void StageController::SaveChapterReward(PartType part_type, int part, int chapter, int claimIndex) {
  auto* chapterRecord = GetChapterAchievementItemReward(part_type, part, chapter);
  // Without a record there is nothing to claim and nothing to save.
  if (!chapterRecord) return;
  chapterRecord->Claim(claimIndex);
  SaveGameModeModel(part_type);
}

bool StageController::IsBoxTaken(const std::string& box, const RxList<int>& taken) {
  const auto* row = GetConfig<RandomBoxConfig>().GetConfig(box);
  if (!row) throw Error("RandomBoxConfig has no \"{}\", which a stage or chapter gives", box);
  // A box with a limit is done as soon as the picks reach it: with a limit of 2 out of 5 rewards,
  // {0, 3} is enough. Below the limit the check goes on, so a box of 2 rewards with a limit of 3
  // is done after both.
  if (row->condition_type == RandomBoxConditionType::reward_limit &&
      static_cast<int>(taken.size()) >= row->condition_value)
    return true;
  auto rewards = GetConfig<RandomBoxConfig>().GetRewardsWithIndex(box);
  // Each reward has to be among the picks. A box without rewards counts as taken, since there is
  // none left to find.
  return std::all_of(rewards.begin(), rewards.end(), [&](const auto& reward) { return taken.Contains(reward.index); });
}
