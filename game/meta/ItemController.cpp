#include "game/meta/ItemController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"

int64_t ItemController::GetAmount(const std::string& itemRef) {
  const ItemConfigItem* item = GetConfig<ItemConfig>().GetConfig(itemRef);
  if (!item) throw Error("ItemConfig has no \"{}\", whose amount is asked for", itemRef);
  auto& units = GetPlayerModel<UnitModel>();
  auto& tower = GetPlayerModel<TowerModel>();
  switch (item->item_type) {
    case ItemType::resource:
      return GetPlayerModel<CurrencyModel>().Get(CurrencyTypeExtension::ToCurrencyType(itemRef));
    case ItemType::unitpiece:
      return units.GetUnitPieceValue(item->index_num);
    case ItemType::share_unitpiece:
      return units.GetShareUnitPieceValue(item->rank);
    case ItemType::towercard:
      return tower.GetAmountTowerCard(item->index_num);
    case ItemType::towerpiece:
      return tower.GetAmountTowerPieceValue(item->index_num);
    default:
      return 0;
  }
}
