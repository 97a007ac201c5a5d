/*
 * Creates, loads and changes the records of the player's units, their pieces and their promotions.
 * Unit and promotion records are made when first asked for: the item leads to its stat group, the
 * group to a growth or promotion row, and that row gives the first level; a gap in this chain
 * throws. Both initializing and loading hand out the starting units, and loading then moves on
 * units that had already paid for a level break. Pieces are added up to a cap from the item
 * tables.
 */
#include "game/state/UnitModel.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/UnitLevelConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/state/RaiseFlag.h"

namespace {

const ItemConfig& Items() { return GetConfig<ItemConfig>(); }

const ItemConfigItem& ItemRow(int index_num) {
  if (const ItemConfigItem* item = Items().GetConfig(index_num)) return *item;
  throw Error("ItemConfig has no item {}, which the player's units ask for", index_num);
}

const ItemStatGroupConfigItem* StatGroup(const ItemConfigItem& item) {
  return GetConfig<ItemStatGroupConfig>().GetConfig(item.index_name);
}

/// How the unit rises, or null.
const UnitLevelConfigItem* LevelRow(const ItemConfigItem& item) {
  // The group is found by the item's index_name and the row by the group's unit_growth_index; a
  // gap at either step gives null, and the caller decides whether that is an error.
  const ItemStatGroupConfigItem* group = StatGroup(item);
  return group ? GetConfig<UnitLevelConfig>().GetConfig(group->unit_growth_index()) : nullptr;
}

// The sum is made in 64 bits so that it can't overflow before it is capped: 2,000,000,000 plus
// 500,000,000 with a most of 2,100,000,000 gives 2,100,000,000, where an int sum would have
// overflowed. An amount that is already above most is lowered to it, even when val is 0.
void AddUpTo(int most, Rx<int>& amount, int val) {
  amount = static_cast<int>(std::min<int64_t>(int64_t{amount.Get()} + val, most));
}

}  // namespace

void UnitModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model UnitModel has invalid version={0}");
  stream.ReadOrWriteDicIntObj(units, "units");
  // Version 1 holds units alone; pieces, shared amounts and promotions keep what they had before
  // the call.
  if (version < 2) return;
  stream.ReadOrWriteDicIntObj(unitPieces, "unitPieces");
  stream.ReadOrWriteRxInt(shareUnitPieceCommonRx, "shareUnitPieceCommonRx");
  stream.ReadOrWriteRxInt(shareUnitPieceRareRx, "shareUnitPieceRareRx");
  stream.ReadOrWriteRxInt(shareUnitPieceLegendRx, "shareUnitPieceLegendRx");
  stream.ReadOrWriteRxInt(shareUnitPieceSuperlegendRx, "shareUnitPieceSuperlegendRx");
  stream.ReadOrWriteDicIntObj(dicPromotion, "dicPromotion");
}

void UnitModel::UnitGrowth::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model UnitGrowth has invalid version={0}");
  stream.ReadOrWriteRxInt(levelRx, "levelRx");
  stream.ReadOrWriteRxInt(amountRx, "amountRx");
  // Without this list, as in version 1, no level counts as broken.
  if (version >= 2) stream.ReadOrWriteRxListInt(levelBroke, "levelBroke");
}

void UnitModel::UnitPiece::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model UnitPiece has invalid version={0}");
  stream.ReadOrWriteRxInt(amountRx, "amountRx");
}

void UnitModel::UnitPromotion::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model UnitPromotion has invalid version={0}");
  stream.ReadOrWriteRxInt(promoLevelRx, "promoLevelRx");
  stream.ReadOrWriteDicIntObj(dicPromoStarLevel, "dicPromoStarLevel");
}

void UnitModel::UnitPromotionStar::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model UnitPromotionStar has invalid version={0}");
  stream.ReadOrWriteRxInt(levelRx, "levelRx");
  if (version >= 2) stream.ReadOrWriteDicIntObj(statLevels, "statLevels");
}

void UnitModel::UnitPromotionStarStat::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model UnitPromotionStarStat has invalid version={0}");
  stream.ReadOrWriteRxInt(levelRx, "levelRx");
}

void UnitModel::OnModelInitializing() {
  GiveStartingUnits();
  // Start amounts are assigned, not added, which suits a new model only; OnModelLoaded leaves the
  // pieces alone.
  for (const ItemConfigItem* piece : Items().GetConfigs(ItemType::unitpiece))
    GetUnitPiece(piece->index_num).amountRx = piece->start_amount;
  // An item whose rank has no count of its own makes SharedPieces throw and stops the setup.
  for (const ItemConfigItem* piece : Items().GetConfigs(ItemType::share_unitpiece))
    SharedPieces(piece->rank) = piece->start_amount;
}

void UnitModel::OnModelLoaded() {
  // Comes before the loop so that units added just now are checked as well.
  GiveStartingUnits();
  for (auto& [index_num, unit] : units) {
    // Looks up by pointer instead of through ItemRow, which would throw: a unit that has left the
    // tables must not keep a saved game from loading.
    const ItemConfigItem* item = Items().GetConfig(index_num);
    const UnitLevelConfigItem* row = item ? LevelRow(*item) : nullptr;
    if (!row) {
      LogWarning("the tables no longer know how unit {} rises; its record is kept", index_num);
      continue;
    }
    // A unit that stands at the break level and has paid for it goes one level on. With
    // MAX_LEVEL_BREAK 50, level 50 and 50 in levelBroke it becomes 51; at the next load 51 no
    // longer equals 50, so the step isn't taken again.
    if (unit.IsLevelBreak(unit.Level()) && unit.Level() == row->MAX_LEVEL_BREAK()) unit.levelRx += 1;
  }
}

/// Also gives an old player what was added since.
void UnitModel::GiveStartingUnits() {
  // GetUnitGrowth returns an existing record untouched, so this can run at every load without
  // resetting a level or an amount. Cards of the castle are left out, since they have no place
  // among the units.
  for (const ItemConfigItem* item : Items().GetConfigs(ContentType::upgrade, ItemType::unitcard))
    if (item->subcontent_type != SubContentType::tower && item->start_amount != 0) GetUnitGrowth(item->index_num);
}

UnitModel::UnitGrowth& UnitModel::GetUnitGrowth(int index_num) {
  if (UnitGrowth* unit = units.Find(index_num)) return *unit;
  const ItemConfigItem& item = ItemRow(index_num);
  const UnitLevelConfigItem* row = LevelRow(item);
  if (!row) throw Error("UnitLevelConfig doesn't say how {} rises", item.index_name);
  // Both lookups are done by now, so a failure throws without leaving an entry in units.
  UnitGrowth& unit = units[index_num];
  unit.levelRx = row->MIN_LEVEL_UNLOCK_UNIT();
  // This also decides whether the unit begins unlocked: IsUnlocked asks for an amount above 0, so
  // a start_amount of 1 unlocks it and 0 leaves a locked record.
  unit.amountRx = item.start_amount;
  return unit;
}

bool UnitModel::IsUnitCollected(int index_num) const {
  // Find makes no record, so asking about a unit doesn't change the model. A record with amount 0
  // still counts as not collected.
  const UnitGrowth* unit = units.Find(index_num);
  return unit && unit->IsUnlocked();
}

void UnitModel::UnlockUnit(int index_num) {
  // Unlocking adds a card and doesn't look whether there is one: a second call brings the amount
  // from 1 to 2 and raises the flag again.
  GetUnitGrowth(index_num).Unlock();
  RaiseFlag(notifyNewUnitRx);
}

int UnitModel::TotalUnitOwned() const {
  return static_cast<int>(
      std::count_if(units.begin(), units.end(), [](auto& unit) { return unit.second.IsUnlocked(); }));
}

void UnitModel::AddUnitPiece(int index_num, int val) {
  // The cap is the amount_max of the piece's own item, so index_num must be in ItemConfig; ItemRow
  // throws otherwise.
  AddUpTo(ItemRow(index_num).amount_max, GetUnitPiece(index_num).amountRx, val);
}

Rx<int>* UnitModel::GetShareUnitPiece(RankType rank) {
  switch (rank) {
    case RankType::common:
      return &shareUnitPieceCommonRx;
    case RankType::rare:
      return &shareUnitPieceRareRx;
    case RankType::legend:
      return &shareUnitPieceLegendRx;
    case RankType::superlegend:
      return &shareUnitPieceSuperlegendRx;
    default:
      return nullptr;
  }
}

Rx<int>& UnitModel::SharedPieces(RankType rank) {
  if (Rx<int>* amount = GetShareUnitPiece(rank)) return *amount;
  throw Error("there are no shared unit pieces of rank {}", EnumName(rank));
}

void UnitModel::AddSharedUnitPiece(RankType rank, int val) {
  std::string index_name = RankTypeExtensions::ToSharedUnitPieceItemIndex(rank);
  // The item only supplies the cap; the amount itself is the member that belongs to the rank.
  const ItemConfigItem* item = Items().GetConfig(index_name);
  if (!item) throw Error("ItemConfig has no \"{}\" for the shared unit pieces of rank {}", index_name, EnumName(rank));
  AddUpTo(item->amount_max, SharedPieces(rank), val);
}

UnitModel::UnitPromotion& UnitModel::GetUnitPromotion(int index_num) {
  if (UnitPromotion* promotion = dicPromotion.Find(index_num)) return *promotion;
  const ItemConfigItem& item = ItemRow(index_num);
  const ItemStatGroupConfigItem* group = StatGroup(item);
  const UnitPromotionConfigItem* row =
      group ? GetConfig<UnitPromotionConfig>().GetConfig(group->unit_promotion_index()) : nullptr;
  if (!row) throw Error("UnitPromotionConfig has no promotions of {}", item.index_name);
  // As with units, the row must be known before the record is made.
  UnitPromotion& promotion = dicPromotion[index_num];
  promotion.promoLevelRx = row->MIN_LEVEL_PROMO_LEVEL_UPGRADE();
  return promotion;
}

Observable<bool> UnitModel::GetObservableNotifyUnitPromotion(int index_num) {
  std::vector<Observable<int>> levels;
  // Asking creates the promotion if it is missing. A new one has no stars, so the list of levels
  // is then empty. The levels of the single stats are watched, but neither promoLevelRx nor a
  // star's own levelRx.
  for (auto& [promoLevel, star] : GetUnitPromotion(index_num).dicPromoStarLevel)
    for (auto& [statIndex, stat] : star.statLevels) levels.push_back(stat.levelRx);
  return ChangeSignal(std::move(levels), false);
}
