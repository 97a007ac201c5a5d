#include "game/meta/RandomBoxController.h"

#include "game/base/StaticUtilsRandom.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StageUtils.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModelManager.h"

namespace {

using RandomBoxController::Box;

const RandomBoxConfigItem& Row(const std::string& boxName) { return GetRow<RandomBoxConfig>(boxName); }

RandomBoxController::Item OneOf(const std::vector<RandomBoxController::Item>& items) {
  return *IEnumerableExtensions::RandomElementByWeight(items, [](const auto& item) { return item.rate; });
}

const RxList<int>& Taken(const Box& box) {
  if (box.locationType == RandomBoxLocationType::stage_bonus_reward)
    return StageController::GetStageBonusReward(box.type, box.location);
  auto [part, chapter] = StageUtils::GetLocationPartChapter(box.location);
  const auto* record = StageController::GetChapterAchievementItemReward(box.type, part, chapter);
  if (!record) throw Error("{} has no boxes in its chapters", EnumName(box.type));
  return record->rewardClaimIndexs;
}

bool CanTake(const Box& box) {
  switch (box.locationType) {
    case RandomBoxLocationType::stage_bonus_reward:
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
    return StageController::SaveStageBonusReward(box.type, box.location, item, false);
  auto [part, chapter] = StageUtils::GetLocationPartChapter(box.location);
  StageController::SaveChapterReward(box.type, part, chapter, item);
  if (StageController::IsInfiniteRewardClaimed(part, chapter))
    StageController::ResetChapterRewardInfiniteMode(part, chapter);
}

std::string ReasonOf(PartType type) {
  switch (type) {
    case PartType::mode_infinite:
      return "SuperWaveBox";
    case PartType::event_normal:
      return "NormalEventBox";
    case PartType::event_frozen:
      return "FrozenEventBox";
    case PartType::mode_endless:
      return "EndlessBox";
    default:
      return "StageBox";
  }
}

void LogGain(const Box& box, const RandomBoxController::Item& item, const std::string& u_ad_id) {
  const std::string reason = ReasonOf(box.type);
  ItemLog log{.item = item.item, .amount = item.value, .resource_result = reason, .reason = reason, .u_ad_id = u_ad_id};
  CloudServicesController::LogEventResourceItem(log);
  CloudServicesController::LogEventMoneyItem(log);
}

}  // namespace

std::optional<RandomBoxController::Item> RandomBoxController::Draw(const Box& box) {
  if (!CanTake(box)) return std::nullopt;
  auto left = GetConfig<RandomBoxConfig>().GetRewardsWithIndex(box.boxName);
  std::erase_if(left, [&](const Item& item) { return IsRewardClaimed(box, item.index); });
  if (left.empty()) return std::nullopt;
  return OneOf(left);
}

std::vector<RandomBoxController::Item> RandomBoxController::Fill(const std::string& boxName) {
  auto left = GetConfig<RandomBoxConfig>().GetRewardsWithIndex(boxName);
  std::vector<Item> chests;
  while (!left.empty() && std::ssize(chests) < Row(boxName).condition_value) {
    chests.push_back(OneOf(left));
    std::erase_if(left, [&](const Item& item) { return item.index == chests.back().index; });
  }
  return chests;
}

bool RandomBoxController::Open(const Box& box, const Item& item, const std::string& u_ad_id) {
  if (!CanTake(box) || IsRewardClaimed(box, item.index)) return false;
  RewardController::Reward(item.item, static_cast<double>(item.value));
  RememberTaken(box, item.index);
  StageController::SaveGameModeModel(box.type);
  LogGain(box, item, u_ad_id);
  PlayerModelManager::instance->UploadPlayerData().Detach();
  return true;
}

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
  RewardController::Save();
  return true;
}
