/*
 * Opens and raises the castle's stats. Config rows hold the rules and TowerModel holds each stat's
 * level and unlock state, both found by the same name. A price is built anew from the current
 * level for each question, so WhyNotUpgradeTower and the payment in UpgradeTower go by the same
 * figures as long as the level stays put between them.
 */
#include "game/meta/UpgradeController.h"

#include <algorithm>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/meta/ItemController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TowerModel.h"

namespace {

const TowerBaseLevelConfigItem& Row(const std::string& index_tower) {
  return GetRow<TowerBaseLevelConfig>(index_tower);
}
TowerModel::StatTower& Record(const std::string& index_tower) {
  return GetPlayerModel<TowerModel>().GetStat(index_tower);
}

// Pairs the band that covers the current level with that level, so it must be called before the
// level is raised. Throws when no band covers the level, as GetAttribute does.
GrowthPrice NextPrice(const std::string& index_tower) {
  return {UpgradeController::GetAttribute(index_tower), Record(index_tower).levelRx.Get()};
}

/// Tells whenever something changes that the stat's next level may depend on, at whatever level it is.
auto Concerns(const std::string& index_tower) {
  const auto& record = Record(index_tower);
  return Combine(HoldingsFor(Row(index_tower).attributes), record.levelRx, record.unlockedRx);
}

const AfterLoading completes([] { UpgradeController::TryUnlockAutomaticallyAnyTowerStat(); });

}  // namespace

const TowerBaseLevelConfigItem::Attribute& UpgradeController::GetAttribute(const std::string& index_tower) {
  int level = Record(index_tower).levelRx.Get();
  if (const auto* band = Row(index_tower).GetAttribute(level)) return *band;
  throw Error("TowerBaseLevelConfig has no band of \"{}\" for level {}", index_tower, level);
}

bool UpgradeController::IsTowerStatUnlocked(const std::string& index_tower) {
  return Record(index_tower).unlockedRx.Get();
}

bool UpgradeController::IsTowerStatCanUnlock(const std::string& index_tower) {
  const auto& row = Row(index_tower);
  auto level = row.MIN_LEVEL_GET_UNIT();
  if (!level) return true;
  // The band is looked up by the level that the row itself names, not by the stat's own level,
  // because a locked stat is judged by its opening cost.
  const auto* band = row.GetAttribute(UpgradeLevelType::get_unit, *level);
  return ItemController::IsEnoughItem(band->levelup_item_ref, static_cast<int64_t>(band->GetLevelCost(*level)));
}

void UpgradeController::UnlockTowerStat(const std::string& index_tower) {
  Record(index_tower).UnlockTower();
  GetPlayerModel<TowerModel>().Save();
}

// Each opened stat is saved by UnlockTowerStat, but the upload is started once, after the loop,
// however many opened.
bool UpgradeController::TryUnlockAutomaticallyAnyTowerStat() {
  bool any = false;
  for (const auto& row : GetConfig<TowerBaseLevelConfig>()) {
    if (IsTowerStatUnlocked(row.index_name) || !IsTowerStatCanUnlock(row.index_name)) continue;
    UnlockTowerStat(row.index_name);
    any = true;
  }
  if (any) PlayerModelManager::instance->UploadPlayerData().Detach();
  return any;
}

bool UpgradeController::IsTowerMaxLevel(const std::string& index_tower) {
  // A level beyond the maximum counts as the maximum too.
  return Record(index_tower).levelRx.Get() >= Row(index_tower).MAX_LEVEL();
}

bool UpgradeController::IsCastleMaxLevel() {
  return std::ranges::all_of(GetConfig<TowerBaseLevelConfig>(),
                             [](const auto& stat) { return IsTowerMaxLevel(stat.index_name); });
}

Refusal UpgradeController::WhyNotUpgradeTower(const std::string& index_tower) {
  // A locked or finished stat is refused before a price is made, so no lookup of a next price
  // happens for it.
  if (!IsTowerStatUnlocked(index_tower) || IsTowerMaxLevel(index_tower)) return Refusal::Silent();
  return NextPrice(index_tower).WhyNotPay();
}

Observable<bool> UpgradeController::GetCanUpgradeTowerRx(const std::string& index_tower) {
  // The name is captured by value because the observable outlives this call. The answer is worked
  // out afresh on each change.
  return Concerns(index_tower).Map([index_tower] { return CanUpgradeTower(index_tower); });
}

bool UpgradeController::UpgradeTower(const std::string& index_tower) {
  if (!CanUpgradeTower(index_tower)) return false;
  Rx<int>& level = Record(index_tower).levelRx;
  // Kept because the log below needs the old level after the new one is set. From level 4, the
  // price is that of level 4, the stat becomes 5 and the log gets 4.
  const int before = level.Get();
  const auto payment = NextPrice(index_tower).Pay("TowerLevel", index_tower);
  level = before + 1;
  GetPlayerModel<TowerModel>().Save();
  payment.Log("Upgrade", "UpgradeTower_" + index_tower, before);
  return true;
}

int UpgradeController::GetTotalPieceCostTower(const std::string& index_tower) {
  return NextPrice(index_tower).TotalPieces();
}
PieceNeed UpgradeController::GetRemainingPieceToUpgrade(const std::string& index_tower) {
  return NextPrice(index_tower).Need();
}

std::optional<int> UpgradeController::TryGetUpgradeTowerItemIndex(const std::string& index_tower, ItemType itemType) {
  return NextPrice(index_tower).ItemOfType(itemType);
}

const ItemConfigItem& UpgradeController::GetCastle() {
  return GetRow<ItemConfig>(GetPlayerModel<TowerModel>().index_numRx.Get());
}

const std::string& UpgradeController::GetResourceTowerAlly() {
  // Follows the health stat's current band, so raising that stat into another band can change the
  // skin.
  return GetAttribute("tower_level_ally_hp_max_0001").resource_char_skin_type;
}
