/*
 * Keeps the running step and the progress of missions, and squares loaded records with the mission
 * tables: a mission without a record is started, and a step that the tables lack is replaced by
 * the last one.
 */
#include "game/state/MissionModel.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/MissionConfig.h"

void MissionModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model MissionModel has invalid version={0}");
  stream.ReadOrWriteDicStringObj(missionItems, "missionItems");
  // Data of version 1 leaves `missionItems_V2` empty. `OnModelLoaded` then starts every mission
  // anew and takes nothing over from `missionItems`.
  if (version >= 2) stream.ReadOrWriteDicStringObj(missionItems_V2, "missionItems_V2");
}

void MissionModel::MissionItem::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model MissionItem has invalid version={0}");
  stream.ReadOrWriteRxInt(numIndexRx, "numIndexRx");
  stream.ReadOrWriteRxInt(numRepeatRx, "numRepeatRx");
  stream.ReadOrWriteRxLong(progressRx, "progressRx");
  stream.ReadOrWriteRxBool(claimedInDayRx, "claimedInDayRx");
}

void MissionModel::OnModelLoaded() {
  // Goes by the tables, so records of missions that they lack are neither visited nor removed.
  for (const MissionConfigItem& mission : GetConfig<MissionConfig>()) {
    MissionItem* item = missionItems_V2.Find(mission.index);
    if (!item)
      Start(mission);
    else if (!mission.GetAttribute(item->GetNumIndex()))  // a step that has left the tables
      item->numIndexRx = mission.MAX_REPEAT_NUM();
  }
}

MissionModel::MissionItem& MissionModel::Start(const MissionConfigItem& mission) {
  MissionItem& item = missionItems_V2[mission.index];
  item.numIndexRx = mission.MIN_REPEAT_NUM();
  // The step is looked up by `numIndexRx`, which therefore has to be set first.
  const auto* step = mission.GetAttribute(item.GetNumIndex());
  if (step && step->mission_type == MissionType::login_daily) item.AddProgress(1);  // he is here
  return item;
}

MissionModel::MissionItem& MissionModel::GetItem(const std::string& index) {
  if (MissionItem* item = missionItems_V2.Find(index)) return *item;
  // After `OnModelLoaded` each mission of the tables has a record, so a miss means an unknown
  // name.
  throw Error("MissionConfig has no mission \"{}\"", index);
}
