#pragma once
#include <string>

/// The stats of the player's castle, by the name of their growth row.
namespace UpgradeController {

/// Always for a stat that needs no item; the others open when the player holds enough of theirs. Nothing is spent.
bool IsTowerStatCanUnlock(const std::string& index_tower);
/// Saves.
void UnlockTowerStat(const std::string& index_tower);
/// Every stat that can be; true when there was one. Then an upload begins.
bool TryUnlockAutomaticallyAnyTowerStat();

/// The looks of the player's castle: a skin, by how high its health has risen.
const std::string& GetResourceTowerAlly();

}  // namespace UpgradeController
