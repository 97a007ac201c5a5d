/*
 * Keeps a day and a claimed flag for each attendance table. Claim sets the flag and gives the
 * day's gift; ResetDaily moves a claimed record to its next day and clears the flag. A record that
 * isn't claimed, or is over, stays as it is.
 */
#include "game/meta/AttendanceController.h"

#include "game/data/AttendanceConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Match.h"
#include "game/meta/RewardController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/AttendanceModel.h"
#include "game/state/PlayerModelManager.h"

namespace {

AttendanceModel& Attendance() { return GetPlayerModel<AttendanceModel>(); }

const AttendanceConfigItem& Row(AttendanceIndex index) {
  if (const auto* row = GetConfig<AttendanceConfig>().GetConfig(index)) return *row;
  throw Error("AttendanceConfig has no \"{}\"", EnumName(index));
}
AttendanceModel::AttendanceAttribute& Record(AttendanceIndex index) {
  return Attendance().GetAttendance(Row(index).index_num);
}

// Null when the table has no such day; CanClaim and ResetDaily then treat the record as having
// nothing to give.
const AttendanceConfigItem::Attribute* Day(const AttendanceConfigItem& row, int day) {
  return row.GetAttribute([&](const auto& entry) { return entry.day == day; });
}

}  // namespace

void AttendanceController::ResetDaily() {
  for (const AttendanceConfigItem& row : GetConfig<AttendanceConfig>()) ResetDaily(row);
  Attendance().Save();
}

// Doesn't save; the overload for all tables does so once at the end.
void AttendanceController::ResetDaily(const AttendanceConfigItem& cfg) {
  auto& record = Attendance().GetAttendance(cfg.index_num);
  int day = record.dayRx.Get();
  if (!Day(cfg, day) || !record.isClaimedRx.Get() || IsOver(cfg)) return;
  // With days 1 to 7, a claimed day 3 becomes 4 and a claimed day 7 goes back to 1, the lowest.
  // IsOver has already held back tables that don't repeat.
  record.SetDay(cfg.IsLastDay(day)
                    ? RangeOf(cfg.attributes, EnumName(cfg.index), [](const auto& each) { return each.day; }).first
                    : day + 1);
  record.SetClaim(false);
}

bool AttendanceController::IsOver(const AttendanceConfigItem& cfg) {
  const auto& record = Attendance().GetAttendance(cfg.index_num);
  const auto* today = Day(cfg, record.dayRx.Get());
  return today && record.isClaimedRx.Get() && cfg.IsLastDay(today->day) &&
         today->reset_cycle != AttendanceResetCycleType::claim_all;
}

bool AttendanceController::CanClaim(AttendanceIndex index) {
  return !Record(index).isClaimedRx.Get() && Day(Row(index), Record(index).dayRx.Get());
}

Observable<bool> AttendanceController::CanClaimRx(AttendanceIndex index) {
  // The two values only trigger the check; CanClaim reads the record itself.
  return Combine(Record(index).isClaimedRx, Record(index).dayRx).Map([index] { return CanClaim(index); });
}

Rewards AttendanceController::Claim(AttendanceIndex index) {
  if (!CanClaim(index)) return {};
  auto& record = Record(index);
  // CanClaim has found this day already, so the pointer isn't null.
  const auto& day = *Day(Row(index), record.dayRx.Get());
  // Marked before anything is given, so that a further call, even one made during the rewarding,
  // gets nothing.
  record.SetClaim(true);
  Rewards rewards{{day.reward_item, day.reward_count}};
  RewardController::Reward(rewards);
  Attendance().Save();
  // The upload isn't waited for; the save above comes first.
  PlayerModelManager::instance->UploadPlayerData().Detach();
  bool isNew = index == AttendanceIndex::new_user_attendance_day;
  CloudServicesController::LogEventMoneyItem(
      {.item = day.reward_item, .amount = day.reward_count, .reason = isNew ? "NewPlayerCheckIn" : "14DaysCheckIn"});
  return rewards;
}
