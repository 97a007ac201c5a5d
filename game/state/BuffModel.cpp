/*
 * Saves and loads the boosters' state and matches it with the shop's tables. OnModelLoaded first
 * adds a record with a randomly drawn option for each new booster, then completes all records, old
 * and new, and at last fills the refresh count if it was never set.
 */
#include "game/state/BuffModel.h"

#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"

void BuffModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "BuffModel invalid version {0}");
  stream.ReadOrWriteDicIntObj(dBuffModels, "dBuffModels");
  if (version >= 2) stream.ReadOrWriteRxInt(repeatCountRx, "repeatCountRx");
  if (version >= 3) stream.ReadOrWriteDateTime(timeRefresh, "timeRefresh");
}

void BuffModel::AdBuffModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "BuffModel invalid version {0}");
  stream.ReadOrWriteDateTime(timeExpired, "timeExpired");
  stream.ReadOrWriteRxInt(purchasedCountRx, "purchasedCountRx");
  stream.ReadOrWriteRxInt(groupIndexRx, "groupIndexRx");
  stream.ReadOrWriteRxInt(levelRx, "levelRx");
  if (version >= 2) stream.ReadOrWriteRxInt(durationLeftRx, "durationLeftRx");
  if (version >= 3) stream.ReadOrWriteRxInt(freeUseRx, "freeUseRx");
  if (version >= 4) stream.ReadOrWriteString(u_buff_id, "u_buff_id");
  if (version >= 5) stream.ReadOrWriteRxDateTime(durationLeftTimeRx, "durationLeftTimeRx");
}

void BuffModel::OnModelLoaded() {
  const BuffShopConfig& shop = GetConfig<BuffShopConfig>();
  for (const BuffShopConfigItem* row : shop.GetConfigs())
    if (!dBuffModels.Contains(row->index_num)) dBuffModels[row->index_num].groupIndexRx = row->RandomAttribute().second;
  for (auto& [index_num, buff] : dBuffModels) {
    if (const BuffShopConfigItem* row = shop.GetConfig(index_num))
      Complete(buff, *row);
    else
      LogWarning("the tables no longer have booster {}; its record is kept", index_num);
  }
  // Only the marker -1 is replaced; a count of 0 means that the refreshes are used up and stays.
  if (repeatCountRx.Get() == INITIALIZE_VALUE)
    repeatCountRx = GetConfig<GeneralConfig>().GetRefreshLimitBoosterCount().second;
}

void BuffModel::Complete(AdBuffModel& buff, const BuffShopConfigItem& row) {
  // A negative index turns into a huge number here, so the single comparison below rejects it
  // along with one past the end.
  const auto place = static_cast<size_t>(buff.groupIndexRx.Get());
  if (place < row.attributes.size()) {
    const auto& option = row.attributes[place];
    if (buff.freeUseRx.Get() == INITIALIZE_VALUE) buff.freeUseRx = option.start_amount;
    // An option of this one that can't be drawn any more must not stay on offer.
    if (row.index_name != "skill_level_buy_adbuff_shop_random_0004" || option.buff_random_rate != -1) return;
  }
  // Reached when the saved option no longer exists or must go. The free uses are replaced too,
  // since they belong to the option.
  auto [drawn, index] = row.RandomAttribute();
  buff.groupIndexRx = index;
  buff.freeUseRx = drawn->start_amount;
}

BuffModel::AdBuffModel& BuffModel::GetBuff(int index_num) {
  if (AdBuffModel* buff = dBuffModels.Find(index_num)) return *buff;
  // All unknown boosters share this one record, so a reference from an earlier such call sees its
  // values reset.
  return unknown_ = AdBuffModel();
}
