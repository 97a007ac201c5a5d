/*
 * Gives the castle's stats their highest or lowest level and fills up its tower pieces, each with
 * one mass button. A press first collects the targets from the tables into an input struct, then
 * ClaimReward writes them to the tower model and saves once.
 */
#include "game/devtools/cheats/CheatToolTabTowerPresenter.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/devtools/Tell.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"

COMPONENT(CheatToolTabTowerPresenter);

namespace {

// The member pointer picks which bound is read from each stat's row, so both level buttons share
// this loop. Keys come from the player's own stats, so a stat that exists only in the table is
// left out.
CheatToolTower AllStatsAt(int32_t (TowerBaseLevelConfigItem::*level)() const) {
  CheatToolTower input;
  for (const auto& [index, stat] : GetPlayerModel<TowerModel>().stat)
    input.towerDatas[index] = (GetRow<TowerBaseLevelConfig>(index).*level)();
  return input;
}

}  // namespace

void CheatToolTabTowerPresenter::OnStart() {
  massActionTowerLevel->Set([] { CheatToolTower::CreateAllMaxTowerLevel().ClaimReward(); });
  massActionTowerPieces->Set([] { CheatToolTowerPiece::CreateAllMaxResource().ClaimReward(); });
  massActionTowerLevelReset->Set([] { CheatToolTower::CreateAllMinTowerLevel().ClaimReward(); });
}

CheatToolTower CheatToolTower::CreateAllMaxTowerLevel() { return AllStatsAt(&TowerBaseLevelConfigItem::MAX_LEVEL); }
CheatToolTower CheatToolTower::CreateAllMinTowerLevel() { return AllStatsAt(&TowerBaseLevelConfigItem::MIN_LEVEL); }

void CheatToolTower::ClaimReward() const {
  auto& castle = GetPlayerModel<TowerModel>();
  // The level is replaced, not raised, which is what lets the same method serve the reset.
  for (const auto& [index, level] : towerDatas) castle.GetStat(index).levelRx = level;
  castle.Save();
  TellDone("Cheated Tower unit level successfully");
}

CheatToolTowerPiece CheatToolTowerPiece::CreateAllMaxResource() {
  CheatToolTowerPiece input;
  // Each piece gets the maximum of its own item row, so the amounts can differ from piece to
  // piece.
  for (const auto* piece : GetConfig<ItemConfig>().GetConfigs(ItemType::towerpiece))
    input.dTowerPieces[piece->index_name] = piece->amount_max;
  return input;
}

void CheatToolTowerPiece::ClaimReward() const {
  auto& castle = GetPlayerModel<TowerModel>();
  // The input is keyed by name while the model counts pieces by number, so the item row is looked
  // up to get from one to the other.
  for (const auto& [index, amount] : dTowerPieces)
    castle.GetAmountTowerPieceRx(GetRow<ItemConfig>(index).index_num) = amount;
  castle.Save();
  TellDone("Cheat tower piece successfully");
}
