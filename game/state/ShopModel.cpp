/*
 * Stores what is left to buy of each shop row, together with subscriptions, purchases and the
 * codes of presents. Records of rows are made on demand by GetShopItem; OnModelLoaded asks for
 * every configured row once, so that rows added to the config after the save was written have
 * theirs too.
 */
#include "game/state/ShopModel.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ShopConfig.h"

void ShopModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model ShopModel has invalid version={0}");
  stream.ReadOrWriteDicIntObj(dicShopItem, "dicShopItem");
  if (version < 2) return;
  stream.ReadOrWriteDateTime(firstPurchase, "firstPurchase");
  stream.ReadOrWriteDateTime(lastPurchase, "lastPurchase");
  if (version < 3) return;
  stream.ReadOrWriteListObj(shopSubscriptionItems, "shopSubscriptionItems");
  if (version < 4) return;
  stream.ReadOrWriteListObj(shopPurchaseItems, "shopPurchaseItems");
  if (version < 5) return;
  stream.ReadOrWriteListString(presents, "presents");
}

void ShopModel::ShopModelItem::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model ShopModelItem has invalid version={0}");
  stream.ReadOrWriteRxInt(buyLeftRx, "buyLeftRx");
  stream.ReadOrWriteRxDateTime(lastTimeReceiveBuyTurnRx, "lastTimeReceiveBuyTurnRx");
  stream.ReadOrWriteRxDateTime(lastTimeBuyRx, "lastTimeBuyRx");
  // A record of version 1 ends before this field, which then keeps its default.
  if (version >= 2) stream.ReadOrWriteRxDateTime(resetTimeRecoveryRx, "resetTimeRecoveryRx");
}

void ShopModel::ShopSubscriptionItem::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model ShopSubscriptionItem has invalid version={0}");
  // Both passes use the same two members: writing puts equal values down twice, and in reading the
  // second pass overwrites the first. Dropping a pass would no longer match the saves that exist.
  for (int copy = 0; copy < 2; ++copy) {  // the files hold both twice
    stream.ReadOrWriteString(productId, "productId");
    stream.ReadOrWriteRxDateTime(timeEndRx, "timeEndRx");
  }
  stream.ReadOrWriteDateTime(timeLastPurchase, "timeLastPurchase");
  stream.ReadOrWriteInt(buyCount, "buyCount");
}

void ShopModel::ShopPurchaseItem::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model ShopPurchaseItem has invalid version={0}");
  stream.ReadOrWriteString(purchase, "purchase");
  stream.ReadOrWriteString(productId, "productId");
  stream.ReadOrWriteBool(isDone, "isDone");
  stream.ReadOrWriteBool(isSeen, "isSeen");
}

void ShopModel::OnModelLoaded() {
  // Called only for its effect: a missing record is created, an existing one keeps its count.
  for (const ShopConfigItem* row : GetConfig<ShopConfig>().GetConfigs()) GetShopItem(row->index_num);
}

ShopModel::ShopModelItem& ShopModel::GetShopItem(int index_num) {
  if (ShopModelItem* item = dicShopItem.Find(index_num)) return *item;
  // The row is fetched before the map grows, so if the lookup throws, no record without a limit
  // stays behind.
  const auto& row = GetRow<ShopConfig>(index_num);
  ShopModelItem& item = dicShopItem[index_num];
  item.buyLeftRx = row.buy_limit_count;
  return item;
}
