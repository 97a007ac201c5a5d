/*
 * Sets up, loads and saves the record of the player's castle. A new model takes its castle from
 * the tables and gets a stat record for each growth axis that the castle's stat group names. After
 * loading, the card and piece maps in use are filled with starting amounts if they are still
 * empty. Stats go through GetStat, which makes a missing record from its growth row and throws
 * when the tables have none.
 */
#include "game/state/TowerModel.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/TowerBaseLevelConfig.h"

void TowerModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model TowerModel has invalid version={0}");
  stream.ReadOrWriteRxInt(index_numRx, "index_numRx");
  stream.ReadOrWriteRxInt(amountRx, "amountRx");
  stream.ReadOrWriteDicStringObj(stat, "stat");
  stream.ReadOrWriteDicIntObj(towerCard, "towerCard");
  stream.ReadOrWriteDicIntObj(towerPiece, "towerPiece");
  // Version 1 knows nothing of the _V2 maps. They stay empty in a model read from such a file, and
  // OnModelLoaded then fills them with the starting amounts.
  if (version < 2) return;
  stream.ReadOrWriteDicIntObj(towerCard_V2, "towerCard_V2");
  stream.ReadOrWriteDicIntObj(towerPiece_V2, "towerPiece_V2");
}

void TowerModel::StatTower::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "TowerModel.StatTower version invalid version = {0}");
  stream.ReadOrWriteRxInt(levelRx, "levelRx");
  // With version 1 the flag isn't in the stream and keeps the value it had.
  if (version >= 2) stream.ReadOrWriteRxBool(unlockedRx, "unlockedRx");
}

void TowerModel::TowerCard::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model TowerCard has invalid version={0}");
  stream.ReadOrWriteRxInt(amountRx, "amountRx");
}

void TowerModel::TowerPiece::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model TowerPiece has invalid version={0}");
  stream.ReadOrWriteRxInt(amountRx, "amountRx");
}

void TowerModel::OnModelInitializing() {
  int index_num = GetConfig<GeneralConfig>().tower_ally_index_num_init();
  const ItemConfigItem* castle = GetConfig<ItemConfig>().GetConfig(index_num);
  const ItemStatGroupConfigItem* group =
      castle ? GetConfig<ItemStatGroupConfig>().GetConfig(castle->index_name) : nullptr;
  // A missing item and a missing stat group both end as a null group, and the throw comes before
  // any field has changed.
  if (!group) throw Error("the tables have no castle {}, which tower_ally_index_num_init names", index_num);
  index_numRx = index_num;
  // GetStat is called for its side effect of creating the record.
  for (const std::string& index_name : group->level_growth_axis_refs)
    if (index_name != NONE_STR) GetStat(index_name);
}

void TowerModel::OnModelLoaded() {
  auto begin = [](ItemType type, auto& records) {
    // One record is enough to leave the whole map alone, so a start amount that was spent isn't
    // given again. For the same reason an item added to the tables later gets nothing here.
    if (!records.empty()) return;
    for (const ItemConfigItem* item : GetConfig<ItemConfig>().GetConfigs(type))
      records[item->index_num].amountRx = item->start_amount;
  };
  begin(ItemType::towercard, towerCard_V2);
  begin(ItemType::towerpiece, towerPiece_V2);
}

TowerModel::StatTower& TowerModel::GetStat(const std::string& index_name) {
  if (StatTower* record = stat.Find(index_name)) return *record;
  const TowerBaseLevelConfigItem* row = GetConfig<TowerBaseLevelConfig>().GetConfig(index_name);
  if (!row) throw Error("TowerBaseLevelConfig has no \"{}\", a stat of the castle", index_name);
  // The record is created only after the row was found, so an unknown name throws without leaving
  // an entry that IsTowerCollected would report.
  StatTower& record = stat[index_name];
  record.levelRx = row->MIN_LEVEL();
  return record;
}

Observable<bool> TowerModel::GetNotifyStatChanged() {
  std::vector<Observable<int>> levels;
  for (auto& [index_name, record] : stat) levels.push_back(record.levelRx);
  return ChangeSignal(std::move(levels), true);
}
