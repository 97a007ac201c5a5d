/*
 * Lets the player take items out of a box one by one, by weight and without repeats. Draw picks an
 * item and changes nothing; Open takes that item later, checks again, grants it and records its
 * index. What was taken is kept by StageController, per stage for bonus boxes and per chapter for
 * the others, and the questions about a box read it through Taken. Fill stands apart: it rolls a
 * whole box at once and looks at no record.
 */
#include "game/meta/RandomBoxController.h"

#include "game/base/StaticUtilsRandom.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StageUtils.h"
#include "game/meta/LogReason.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModelManager.h"

namespace {

using RandomBoxController::Box;

const RandomBoxConfigItem& Row(const std::string& boxName) { return GetRow<RandomBoxConfig>(boxName); }

// Needs at least one item, since the result is dereferenced unchecked; both callers test for an
// empty list first.
RandomBoxController::Item OneOf(const std::vector<RandomBoxController::Item>& items) {
  return *IEnumerableExtensions::RandomElementByWeight(items, [](const auto& item) { return item.rate; });
}

const RxList<int>& Taken(const Box& box) {
  if (box.locationType == RandomBoxLocationType::stage_bonus_reward)
    return StageController::GetStageBonusReward(box.type, box.location);
  // For boxes outside the stage bonus, the location is a number from which part and chapter are
  // worked out.
  auto [part, chapter] = StageUtils::GetLocationPartChapter(box.location);
  const auto* record = StageController::GetChapterAchievementItemReward(box.type, part, chapter);
  if (!record) throw Error("{} has no boxes in its chapters", EnumName(box.type));
  return record->rewardClaimIndexs;
}

bool CanTake(const Box& box) {
  switch (box.locationType) {
    case RandomBoxLocationType::stage_bonus_reward:
      // The stage itself must allow its bonus, and the box must still be below its limit.
      return !StageController::WhyNotClaimStageBonus(box.type, box.location) &&
             RandomBoxController::CanOpenStageBox(box);
    case RandomBoxLocationType::infinite_reward:
      return StageController::IsCanClaimInfiniteMode();
    default:  // a chapter gives its box as a whole (ChapterFeats)
      return false;
  }
}

void RememberTaken(const Box& box, int item) {
  if (box.locationType == RandomBoxLocationType::stage_bonus_reward)
    return StageController::SaveStageBonusReward(box.type, box.location, item);
  auto [part, chapter] = StageUtils::GetLocationPartChapter(box.location);
  // The claim comes first, because the test after it asks whether this item was the last one.
  StageController::GetChapterAchievementItemReward(box.type, part, chapter)->Claim(item);
  if (StageController::IsInfiniteRewardClaimed(part, chapter))  // saved in one go: a full box never gives anything
    StageController::ResetChapterRewardInfiniteMode(part, chapter);
  else
    StageController::SaveGameModeModel(box.type);
}

}  // namespace

std::optional<RandomBoxController::Item> RandomBoxController::Draw(const Box& box) {
  if (!CanTake(box)) return std::nullopt;
  auto left = GetConfig<RandomBoxConfig>().GetRewardsWithIndex(box.boxName);
  // Removing what was taken lets the weights of the rest share the whole chance.
  std::erase_if(left, [&](const Item& item) { return IsRewardClaimed(box, item.index); });
  if (left.empty()) return std::nullopt;
  return OneOf(left);
}

std::vector<RandomBoxController::Item> RandomBoxController::Fill(const std::string& boxName) {
  auto left = GetConfig<RandomBoxConfig>().GetRewardsWithIndex(boxName);
  std::vector<Item> chests;
  // The condition value is the number of chests here. A table with fewer items fills fewer chests.
  while (!left.empty() && std::ssize(chests) < Row(boxName).condition_value) {
    chests.push_back(OneOf(left));
    // Goes by index, so the same goods listed at two places in the table can still come twice.
    std::erase_if(left, [&](const Item& item) { return item.index == chests.back().index; });
  }
  return chests;
}

bool RandomBoxController::Open(const Box& box, const Item& item, const std::string& u_ad_id) {
  // Draw and Open are separate calls, so the item may have been taken in between; a second Open
  // with it grants nothing.
  if (!CanTake(box) || IsRewardClaimed(box, item.index)) return false;
  RewardController::Reward(item.item, static_cast<double>(item.value));
  // Must follow the reward: the save in here then covers both the goods and the record that they
  // were taken.
  RememberTaken(box, item.index);
  const std::string reason = LogReasonOf(box.type) + "Box";
  CloudServicesController::LogGains({{item.item, item.value}},
                                    {.resource_result = reason, .reason = reason, .u_ad_id = u_ad_id});
  PlayerModelManager::instance->UploadPlayerData().Detach();
  return true;
}

bool RandomBoxController::CanOpenStageBox(const Box& box) {
  if (box.locationType != RandomBoxLocationType::stage_bonus_reward) return true;
  const RandomBoxConfigItem& row = Row(box.boxName);
  // With a limit of 3 the box opens at 0, 1 and 2 items taken, and is shut after the third.
  return row.condition_type == RandomBoxConditionType::reward_limit && GetBoxOpened(box) < row.condition_value;
}

bool RandomBoxController::IsRewardClaimed(const Box& box, int rewardIndex) { return Taken(box).Contains(rewardIndex); }
int RandomBoxController::GetBoxOpened(const Box& box) { return static_cast<int>(Taken(box).size()); }

double RandomBoxController::GetProbabilityRemainingItem(const Box& box, int rewardIndex) {
  double left = 0, wanted = 0;
  for (const auto& item : GetConfig<RandomBoxConfig>().GetRewardsWithIndex(box.boxName)) {
    // With rates 50, 30 and 20 and the first item taken, the second has 30 / 50 = 0.6. An item
    // already taken is skipped here and so ends at 0, as does everything in an emptied box.
    if (IsRewardClaimed(box, item.index)) continue;
    left += item.rate;
    if (item.index == rewardIndex) wanted = item.rate;
  }
  return left > 0 ? wanted / left : 0;
}
