/*
 * Sorts each granted item by its type into the player model that keeps it, and marks that model as
 * unsaved. Nothing reaches the disk until a save, so a caller can grant many items and write them
 * together. Reward takes a card as it is; turning surplus cards into pieces is the work of
 * AddWorth, which has to run beforehand and itself changes just the list it is given.
 */
#include "game/meta/RewardController.h"

#include "game/base/StaticUtilsMath.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/SummonItemConfig.h"
#include "game/meta/UpgradeController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/TowerModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/UnitModel.h"

namespace {

void GrantCurrency(const ItemConfigItem& item, double val) {
  CurrencyType type = CurrencyTypeExtension::ToCurrencyType(item.index_name);
  auto& currencies = GetPlayerModel<CurrencyModel>();
  // Food leaves before the cut to a whole number, so its fraction survives, and no model is marked
  // for it.
  if (type == CurrencyType::food) return RewardController::onFood.Raise(val);
  // A currency for which the purse has no value is passed over without an error.
  if (!currencies.GetRx(type)) return;
  currencies.Add(type, StaticUtils::ToWhole(val));
  RewardController::AddModelUsed(currencies);
}

/// One more, however many were promised.
void GrantUnitCard(const ItemConfigItem& item) {
  auto& units = GetPlayerModel<UnitModel>();
  units.UnlockUnit(item.index_num);
  RewardController::AddModelUsed(units);
}

}  // namespace

void RewardController::Reward(const std::string& item_index, double val) {
  if (item_index == NONE_STR) return;
  const auto* item = GetConfig<ItemConfig>().GetConfig(item_index);
  if (!item) throw Error("ItemConfig has no \"{}\", which the player shall get", item_index);
  // Pieces and cards use this cut amount; GrantCurrency gets the original value because food needs
  // the fraction.
  int amount = StaticUtils::ToWhole<int>(val);
  auto& units = GetPlayerModel<UnitModel>();
  auto& tower = GetPlayerModel<TowerModel>();
  auto& treasures = GetPlayerModel<TreasureModel>();
  switch (item->item_type) {
    case ItemType::resource:
      return GrantCurrency(*item, val);
    case ItemType::unitcard:
      // Cards of the castle share the item type with those of units, but are counted by amount,
      // while a unit card grants a single unit.
      if (item->subcontent_type != SubContentType::tower) return GrantUnitCard(*item);
      tower.AddAmount(amount);
      return AddModelUsed(tower);
    case ItemType::treasure_item:
      treasures.Collect(item->index_num);
      return AddModelUsed(treasures);
    case ItemType::unitpiece:
      units.AddUnitPiece(item->index_num, amount);
      return AddModelUsed(units);
    case ItemType::share_unitpiece:
      units.AddSharedUnitPiece(item->rank, amount);
      return AddModelUsed(units);
    case ItemType::towercard:
      tower.AddAmountTowerCard(item->index_num, amount);
      AddModelUsed(tower);
      // Runs after the cards are added, so that the check sees the new amount.
      UpgradeController::TryUnlockAutomaticallyAnyTowerStat();
      return;
    case ItemType::towerpiece:
      tower.AddTowerPiece(item->index_num, amount);
      return AddModelUsed(tower);
    default:  // a box is opened before its contents come here
      return;
  }
}

void RewardController::AddWorth(Rewards& rewards, const std::string& item, int64_t amount) {
  const auto* unit = GetConfig<SummonItemConfig>().GetAttributeOfCard(item);
  // Whatever isn't the card of a unit is added unchanged.
  if (!unit) return void(rewards[item] += amount);
  // A card already in the list counts as known too, so adding the same one in two calls gives no
  // second card.
  const bool isNew =
      !rewards.Contains(item) && !GetPlayerModel<UnitModel>().IsUnitCollected(GetRow<ItemConfig>(item).index_num);
  if (isNew) rewards[item] = 1;
  // Three cards of a new unit, each worth 10 pieces, become 1 card and 2 * 10 = 20 pieces. If the
  // unit is known, all three become 30 pieces.
  if (const int64_t known = amount - isNew; known > 0)
    rewards[unit->item_unitpiece_index_ref] += known * unit->item_unitpiece_index_ref_count;
}

void RewardController::AddModelUsed(BasePlayerModel& basePlayer) {
  PlayerModelManager::instance->AddUnsaved(basePlayer);
}
void RewardController::Save() { PlayerModelManager::instance->WriteUnsaved(); }
