#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "game/devtools/cheats/CheatToolSetValuePresenter.h"

/// The levels of the castle's stats.
struct CheatToolTower {
  OrderedMap<std::string, int> towerDatas;  // by the name of their growth row

  // Of the stats that the castle has now.
  static CheatToolTower CreateAllMaxTowerLevel();
  static CheatToolTower CreateAllMinTowerLevel();
  void ClaimReward() const;
};

/// The pieces that the castle rises with.
struct CheatToolTowerPiece {
  OrderedMap<std::string, int> dTowerPieces;

  static CheatToolTowerPiece CreateAllMaxResource();
  void ClaimReward() const;
};

class CheatToolTabTowerPresenter : public Component {
  FIELDS(Component, massActionTowerLevel, massActionTowerPieces, massActionTowerLevelReset)
  void OnStart() override;

  Ref<CheatToolMassActionPresenter> massActionTowerLevel, massActionTowerPieces, massActionTowerLevelReset;
};
