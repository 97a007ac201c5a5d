/*
 * Counts what the player does towards missions, and gives the rewards. A mission is a table row of
 * steps; its saved record holds the current step, the claims made in it, the progress and whether
 * it is closed. UpdateProgress and SetProgress reach the records whose current step counts the
 * given type. ClaimReward moves the record on, tells the missions that count other missions, and
 * then rewards, saves and notifies. ResetMission puts a record back to its first step.
 */
#include "game/meta/MissionController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/MissionConfig.h"
#include "game/meta/RewardController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/MissionModel.h"
#include "game/state/PlayerModelManager.h"

namespace {

using Step = MissionConfigItem::Attribute;

MissionModel& Missions() { return GetPlayerModel<MissionModel>(); }

const MissionConfigItem& Row(const std::string& index) { return GetRow<MissionConfig>(index); }

/// The missions whose step counts such things now.
template <class F>
void ForEachOfType(MissionType type, bool saveModel, F f) {
  for (const MissionConfigItem& row : GetConfig<MissionConfig>()) {
    auto& record = Missions().GetItem(row.index);
    const Step* step = row.GetAttribute(record.GetNumIndex());
    // Only the current step counts: a later step that wants the same type gains nothing before it
    // is reached.
    if (step && step->mission_type == type) f(record);
  }
  RewardController::AddModelUsed(Missions());
  if (saveModel) RewardController::Save();
}

bool IsForAllOthers(MissionType type) {
  return IsOneOf(type, {MissionType::clear_all_daily_missions, MissionType::clear_all_weekly_missions,
                        MissionType::clear_all_monthly_missions});
}

/// To the step's next claim, to the next step, or to the end.
void Advance(MissionModel::MissionItem& record, const MissionConfigItem& row, const Step& step) {
  // Such a step has no next claim: the record stays on it, closed, until ResetMission opens it.
  if (step.repeat_count == 0) {
    record.claimedInDayRx = true;
    return;
  }
  int next = row.GetNextMissionIndex(step.repeat_num);
  int claims = record.numRepeatRx.Get() + 1;
  // A step with repeat_count 3 and one earlier claim gets to 2 and stays; the next claim makes 3,
  // so the count returns to 0 and the next step begins. An unlimited step is left after one claim
  // if another follows, and otherwise goes on counting.
  bool isStepDone = step.UNLIMIT() ? next != step.repeat_num : claims >= step.repeat_count;
  record.numRepeatRx = isStepDone ? 0 : claims;
  if (!isStepDone) return;
  // Closes the mission when its last limited step is done.
  record.claimedInDayRx = !step.UNLIMIT() && step.repeat_num == row.MAX_REPEAT_NUM();
  record.numIndexRx = next;
}

struct CategoryNames {
  MissionType claims = MissionType::undefined;  // what counts them
  const char* reason = "AchievementMission";
};
CategoryNames NamesOf(MissionCategoryType category) {
  switch (category) {
    case MissionCategoryType::daily_mission:
      return {MissionType::clear_daily_missions, "DailyMission"};
    case MissionCategoryType::weekly_mission:
      return {MissionType::clear_weekly_missions, "WeeklyMission"};
    case MissionCategoryType::monthly_mission:
      return {MissionType::clear_monthly_missions, "MonthlyMission"};
    default:
      // The defaults stand for achievements: ClaimReward recognizes them by the undefined type.
      return {};
  }
}

}  // namespace

void MissionController::UpdateProgress(MissionType missionType, int64_t val, bool saveModel) {
  if (val != 0) ForEachOfType(missionType, saveModel, [&](auto& record) { record.AddProgress(val); });
}

void MissionController::SetProgress(MissionType missionType, int64_t val, bool saveModel) {
  // A 0 is ignored, so progress can't be put back to the start through here.
  if (val != 0) ForEachOfType(missionType, saveModel, [&](auto& record) { record.SetProgress(val); });
}

bool MissionController::IsClaimedToday(const std::string& index) {
  return Missions().GetItem(index).claimedInDayRx.Get();
}

bool MissionController::CanClaimReward(const std::string& indexMission) {
  const MissionConfigItem& row = Row(indexMission);
  const auto& record = Missions().GetItem(indexMission);
  const Step* step = row.GetAttribute(record.GetNumIndex());
  if (!step || record.claimedInDayRx.Get()) return false;
  bool isAchievement = row.category_type == MissionCategoryType::achievement;
  // An achievement's progress runs on through its steps, so it is measured against the sum of what
  // they asked. Other missions start from 0 after each claim and need just the step's own amount.
  return record.GetProgress() >= (isAchievement ? GetProgressMissionAchievement(indexMission) : step->require());
}

bool MissionController::CanClaimAllReward(MissionCategoryType missionTab) {
  auto missions = GetConfig<MissionConfig>().GetConfigs(missionTab);
  return std::any_of(missions.begin(), missions.end(), [](const auto* row) { return CanClaimReward(row->index); });
}

int64_t MissionController::GetProgressMissionAchievement(const std::string& indexMission) {
  const auto& record = Missions().GetItem(indexMission);
  int64_t sum = 0;
  for (const Step& step : Row(indexMission).attributes) {
    if (step.repeat_num > record.GetNumIndex()) continue;
    bool isCurrent = step.repeat_num == record.GetNumIndex();
    // Finished steps count with all their claims, the current one up to the claim now aimed at. If
    // a finished step asked for 10 twice and the current one asks for 50, with no claim yet, the
    // sum is 2 * 10 + 1 * 50 = 70.
    int64_t claims = isCurrent ? record.numRepeatRx.Get() + 1 : std::abs(step.repeat_count);  // -1 was left after one
    sum += claims * step.require();
  }
  return sum;
}

bool MissionController::IsAllMissionComplete(MissionCategoryType type) {
  auto missions = GetConfig<MissionConfig>().GetConfigs(type);
  return std::all_of(missions.begin(), missions.end(), [](const auto* row) {
    const auto& record = Missions().GetItem(row->index);
    const Step* step = row->GetAttribute(record.GetNumIndex());
    // A mission that waits for all the others is passed over, or it would wait for itself.
    return record.claimedInDayRx.Get() || (step && IsForAllOthers(step->mission_type));
  });
}

std::pair<std::string, int64_t> MissionController::ClaimReward(const std::string& indexMission, bool uploadData) {
  if (!CanClaimReward(indexMission)) return {NONE_STR, 0};
  const MissionConfigItem& row = Row(indexMission);
  auto& record = Missions().GetItem(indexMission);
  // Taken before Advance changes the record's index, so the reward below is that of the step being
  // claimed.
  const Step& step = *row.GetAttribute(record.GetNumIndex());
  CategoryNames names = NamesOf(row.category_type);
  bool isAchievement = names.claims == MissionType::undefined;

  // Comes before SetProgress(0): should this mission count such claims itself, its own one is
  // wiped there and not carried into its next turn.
  if (!isAchievement) UpdateProgress(names.claims, 1, false);
  Advance(record, row, step);
  if (!isAchievement) {
    record.SetProgress(0);
    // Has to follow Advance, which sets the claimedInDayRx that this looks at.
    if (IsAllMissionComplete(row.category_type))
      UpdateProgress(MissionCategoryTypeExt::ToAllMissionType(row.category_type), 1, false);
  }
  RewardController::Reward(step.reward_item_ref, step.reward_item_value);
  // The updates above didn't save, so this one call writes the missions after all of them are
  // done.
  Missions().Save();
  if (uploadData) PlayerModelManager::instance->UploadPlayerData().Detach();
  notifyClaimRewardRx() = !notifyClaimRewardRx().Get();
  CloudServicesController::LogEventMoneyItem({.item = step.reward_item_ref,
                                              .amount = step.reward_item_value,
                                              .reason = names.reason,
                                              .reason_detail = indexMission});
  return {step.reward_item_ref, step.reward_item_value};
}

Rewards MissionController::ClaimAllRewards(MissionCategoryType type) {
  constexpr int mostOfEach = 100;  // some go on without end, and developers can count as far as they like
  Rewards rewards;
  // Goes round again because a claim can fill another mission, or the same one can be claimable
  // once more. One round claims a mission at most once, which makes the limit hold for each of
  // them.
  for (int round = 0; round < mostOfEach && CanClaimAllReward(type); ++round)
    for (const auto* row : GetConfig<MissionConfig>().GetConfigs(type))
      if (CanClaimReward(row->index)) {
        // The false keeps a batch from uploading after every single claim.
        auto [item, amount] = ClaimReward(row->index, false);
        rewards[item] += amount;
      }
  return rewards;
}

void MissionController::ResetMission(const std::string& indexMission) {
  const MissionConfigItem& row = Row(indexMission);
  auto& record = Missions().GetItem(indexMission);
  record.numIndexRx = row.MIN_REPEAT_NUM();
  record.numRepeatRx = 0;
  // Today's login is counted at the end of the daily reset. Weeks and months begin after that, and with this day.
  bool isTodayIn = row.category_type != MissionCategoryType::daily_mission &&
                   row.GetAttribute(row.MIN_REPEAT_NUM())->mission_type == MissionType::login_daily;
  record.progressRx = isTodayIn ? 1 : 0;
  record.claimedInDayRx = false;
  Missions().Save();
}

Rx<bool>& MissionController::notifyClaimRewardRx() {
  static Rx<bool> claimed;
  return claimed;
}

Observable<bool> MissionController::GetObservableNotifyClaimAll(MissionCategoryType missionTab) {
  // Turns bools and numbers into one type, so that they fit in one list; the 0 itself is of no
  // use.
  auto signal = [](const auto& value) { return value.Map([] { return 0; }); };
  std::vector<Observable<int>> changes{signal(notifyClaimRewardRx())};
  for (const auto* row : GetConfig<MissionConfig>().GetConfigs(missionTab)) {
    auto& record = Missions().GetItem(row->index);
    // numRepeatRx also matters for achievements but isn't watched: when a claim changes it,
    // ClaimReward flips notifyClaimRewardRx afterwards, and that is in the list.
    for (const auto& change : {signal(record.numIndexRx), signal(record.progressRx), signal(record.claimedInDayRx)})
      changes.push_back(change);
  }
  return ChangeSignal(std::move(changes), true);
}
