#pragma once
#include <optional>
#include <string>

#include "engine/core/Observable.h"
#include "game/data/Enums.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/meta/GrowthPrice.h"

struct ItemConfigItem;

/// The stats of the player's castle, by the name of their growth row.
namespace UpgradeController {

/// What holds at the level that the stat has.
const TowerBaseLevelConfigItem::Attribute& GetAttribute(const std::string& index_tower);

bool IsTowerStatUnlocked(const std::string& index_tower);
/// Always for a stat that needs no item; the others open when the player holds enough of theirs. Nothing is spent.
bool IsTowerStatCanUnlock(const std::string& index_tower);
/// Saves.
void UnlockTowerStat(const std::string& index_tower);
/// Every stat that can be; true when there was one. Then an upload begins.
bool TryUnlockAutomaticallyAnyTowerStat();

bool IsTowerMaxLevel(const std::string& index_tower);
/// All stats.
bool IsCastleMaxLevel();
Refusal WhyNotUpgradeTower(const std::string& index_tower);
inline bool CanUpgradeTower(const std::string& index_tower) { return !WhyNotUpgradeTower(index_tower); }
Observable<bool> GetCanUpgradeTowerRx(const std::string& index_tower);
/// What is short for the next level, or an empty text.
inline std::string GetLackingResourceOnUpgradeTower(const std::string& index_tower) {
  return WhyNotUpgradeTower(index_tower).lacking;
}
/// Saves. False when it can't rise.
bool UpgradeTower(const std::string& index_tower);

int GetTotalPieceCostTower(const std::string& index_tower);
PieceNeed GetRemainingPieceToUpgrade(const std::string& index_tower);
/// The number of the first item of that kind among those that the next level costs.
std::optional<int> TryGetUpgradeTowerItemIndex(const std::string& index_tower, ItemType itemType);

/// The castle itself.
const ItemConfigItem& GetCastle();
/// Its looks: a skin, by how high its health has risen.
const std::string& GetResourceTowerAlly();

}  // namespace UpgradeController
