#include "game/meta/RandomBoxController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/RandomBoxConfig.h"
#include "game/meta/ItemController.h"
#include "game/meta/StageController.h"
#include "game/meta/StageUtils.h"

namespace {

using RandomBoxController::Box;

const RandomBoxConfigItem& Row(const std::string& boxName) {
  if (const auto* row = GetConfig<RandomBoxConfig>().GetConfig(boxName)) return *row;
  throw Error("RandomBoxConfig has no \"{}\"", boxName);
}

const RxList<int>& Taken(const Box& box) {
  if (box.locationType == RandomBoxLocationType::stage_bonus_reward)
    return StageController::GetStageBonusReward(box.type, box.location);
  auto [part, chapter] = StageUtils::GetLocationPartChapter(box.location);
  const auto* record = StageController::GetChapterAchievementItemReward(box.type, part, chapter);
  if (!record) throw Error("{} has no boxes in its chapters", EnumName(box.type));
  return record->rewardClaimIndexs;
}

}  // namespace

bool RandomBoxController::CanOpenStageBox(const Box& box) {
  if (box.locationType != RandomBoxLocationType::stage_bonus_reward) return true;
  const RandomBoxConfigItem& row = Row(box.boxName);
  return row.condition_type == RandomBoxConditionType::reward_limit && GetBoxOpened(box) < row.condition_value;
}
bool RandomBoxController::CanOpenStageBox(const Box& box, int rewardItemIndex) {
  return CanOpenStageBox(box) && !IsRewardClaimed(box, rewardItemIndex);
}

bool RandomBoxController::IsRewardClaimed(const Box& box, int rewardIndex) { return Taken(box).Contains(rewardIndex); }
int RandomBoxController::GetBoxOpened(const Box& box) { return static_cast<int>(Taken(box).size()); }

double RandomBoxController::GetProbabilityRemainingItem(const Box& box, int rewardIndex) {
  double left = 0, wanted = 0;
  for (const auto& item : GetConfig<RandomBoxConfig>().GetRewardsWithIndex(box.boxName)) {
    if (IsRewardClaimed(box, item.index)) continue;
    left += item.rate;
    if (item.index == rewardIndex) wanted = item.rate;
  }
  return left > 0 ? wanted / left : 0;
}

bool RandomBoxController::IsStageBonusRewardBoxOpenedAll(PartType type, int location) {
  const auto* stage = StageController::GetChapterAttribute(type, location);
  if (!stage) return false;
  Box box{RandomBoxLocationType::stage_bonus_reward, type, location,
          stage->stageAchievesBonus.achieve_additional_reward_item_ref};
  return GetBoxOpened(box) >= Row(box.boxName).condition_value;
}

std::pair<std::string, int> RandomBoxController::GetCostStageBox(const Box& box) {
  int opened = GetBoxOpened(box);  // the first one has no price
  if (opened < 1 || opened > RandomBoxConfigItem::TOTAL_BOX_TIME) return {NONE_STR, 0};
  return {Row(box.boxName).GetBoxTime(opened - 1).select_box_direct_open_item_ref, 1};
}

bool RandomBoxController::CanBuyTimeStageBox(const Box& box) {
  auto [item, amount] = GetCostStageBox(box);
  return item != NONE_STR && ItemController::IsEnoughItem(item, amount);
}

bool RandomBoxController::BuyTimeStageBox(const Box& box) {
  if (!CanBuyTimeStageBox(box)) return false;
  auto [item, amount] = GetCostStageBox(box);
  ItemController::Cost(item, amount, "StageBox");
  return true;
}
