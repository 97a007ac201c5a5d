/*
 * Saves and loads the player's place on each gift calendar and fits it to the current tables.
 * After loading, OnModelLoaded gives each calendar that has days a record, which GetAttendance
 * then relies on.
 */
#include "game/state/AttendanceModel.h"

#include "game/data/AttendanceConfig.h"
#include "game/data/ConfigReadWriteManager.h"

void AttendanceModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "Attendance Model  version -- {0} -- not implemented");
  stream.ReadOrWriteDicIntObj(attendances, "attendances");
}

void AttendanceModel::AttendanceAttribute::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "AttendanceAttribute  version -- {0} -- not implemented");
  stream.ReadOrWriteRxBool(isClaimedRx, "isClaimedRx");
  stream.ReadOrWriteRxInt(dayRx, "dayRx");
}

void AttendanceModel::OnModelLoaded() {
  for (const AttendanceConfigItem& board : GetConfig<AttendanceConfig>()) {
    // The smallest and largest day are dereferenced below, which an empty list would not allow.
    if (board.attributes.empty()) continue;
    auto [first, last] = std::ranges::minmax_element(board.attributes, {}, &AttendanceConfigItem::Attribute::day);
    AttendanceAttribute* known = attendances.Find(board.index_num);
    if (!known)
      attendances[board.index_num].SetDay(first->day);
    else if (known->dayRx.Get() > last->day)  // the tables have fewer days now
      known->SetDay(last->day);
  }
}

AttendanceModel::AttendanceAttribute& AttendanceModel::GetAttendance(int index_num) {
  if (AttendanceAttribute* board = attendances.Find(index_num)) return *board;
  throw Error("AttendanceConfig has no calendar {}", index_num);
}
