#pragma once
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/core/Template.h"
#include "game/data/Enums.h"
#include "game/devtools/cheats/CheatToolSetValuePresenter.h"
#include "game/ui/widgets/DropDown.h"

struct ItemConfigItem;

/// Cards and levels of units, with the breaks and promotions that belong to the level.
struct CheatToolUnit {
  struct UnitData {
    std::string index;  // of its card
    int amount = 0;     // of cards; above 0 the unit is the player's
    int level = 0;
  };
  std::vector<UnitData> unitDatas;

  // Of all units, with all the cards that one can have.
  static CheatToolUnit CreateAllMaxUnitLevel();
  static CheatToolUnit CreateAllMinUnitLevel();
  static CheatToolUnit CheatAllUnitLevel(int level);
  void ClaimReward() const;
};

struct CheatToolUnitPiece {
  OrderedMap<std::string, int> dUnitPieces;
  static CheatToolUnitPiece CreateAllMaxResource();
  void ClaimReward() const;
};

struct CheatToolSharedUnitPiece {
  OrderedMap<std::string, int> dShareUnitPiece;
  static CheatToolSharedUnitPiece CreateAllMaxResource();
  void ClaimReward() const;
};

/// Shows the item's picture, and no field whose limit is 0.
class CheatToolUnitSetValuePresenter : public CheatToolSetValuePresenter {
  FIELDS(CheatToolSetValuePresenter, imgIcon)
  void Set(const std::string& itemName, const Limits& limits, Apply apply) override;
  Ref<Image> imgIcon;
};

class CheatToolTabUnitPresenter : public Component {
  FIELDS(Component, _dropdown, parent, setValueTemplates, massActions, massActionUnitLevel, massActionUnitLevel20,
         massActionUnitLevel30, massActionResetUnitLevel, massActionUnitPieces, massActionShareUnitPieces)
  void OnStart() override;

  Ref<DropDown> _dropdown;
  Ref<Object> parent;
  Template setValueTemplates;
  Ref<Object> massActions;  // while no kind of item is chosen
  Ref<CheatToolMassActionPresenter> massActionUnitLevel, massActionUnitLevel20, massActionUnitLevel30,
      massActionResetUnitLevel, massActionUnitPieces, massActionShareUnitPieces;

 private:
  void List(ItemType type);
  void AddRow(const ItemConfigItem& item);
  Rx<int> chosenRx_;
};
