#include "game/meta/UpgradeController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/meta/ItemController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TowerModel.h"

bool UpgradeController::IsTowerStatCanUnlock(const std::string& index_tower) {
  const auto* row = GetConfig<TowerBaseLevelConfig>().GetConfig(index_tower);
  if (!row) throw Error("TowerBaseLevelConfig has no \"{}\", a stat of the castle", index_tower);
  auto level = row->MIN_LEVEL_GET_UNIT();
  if (!level) return true;
  const auto* band = row->GetAttribute(UpgradeLevelType::get_unit, *level);
  return ItemController::IsEnoughItem(band->levelup_item_ref, static_cast<int64_t>(band->GetLevelCost(*level)));
}

void UpgradeController::UnlockTowerStat(const std::string& index_tower) {
  auto& tower = GetPlayerModel<TowerModel>();
  tower.GetStat(index_tower).UnlockTower();
  tower.Save();
}

bool UpgradeController::TryUnlockAutomaticallyAnyTowerStat() {
  bool any = false;
  for (const auto& row : GetConfig<TowerBaseLevelConfig>()) {
    bool isUnlocked = GetPlayerModel<TowerModel>().GetStat(row.index_name).unlockedRx.Get();
    if (isUnlocked || !IsTowerStatCanUnlock(row.index_name)) continue;
    UnlockTowerStat(row.index_name);
    any = true;
  }
  if (any) PlayerModelManager::instance->UploadPlayerData().Detach();
  return any;
}

const std::string& UpgradeController::GetResourceTowerAlly() {
  const std::string health = "tower_level_ally_hp_max_0001";
  int level = GetPlayerModel<TowerModel>().GetStat(health).levelRx.Get();
  const auto* band = GetRow<TowerBaseLevelConfig>(health).GetAttribute(level);
  if (!band) throw Error("the castle's health has no level {}", level);
  return band->resource_char_skin_type;
}
