#include "game/meta/UnitController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/UnitModel.h"

namespace {

double FoodCost(const ItemConfigItem& item) {
  return GetRow<UnitAllyConfig>(item.ally_unit_detail_ref).production_food_cost;
}

}  // namespace

const UnitController::Attribute& UnitController::GetAttribute(int index_num) {
  const auto& card = GetRow<ItemConfig>(index_num);
  const auto& row = GetRow<UnitLevelConfig>(GetRow<ItemStatGroupConfig>(card.index_name).unit_growth_index());
  const auto& unit = GetPlayerModel<UnitModel>().GetUnitGrowth(index_num);
  int level = unit.Level();
  auto find = [&]() -> const Attribute* {
    if (unit.IsUnlocked()) return row.GetAttribute(level, UpgradeLevelType::get_unit);
    bool isForHire = level == row.MIN_LEVEL() && level == row.MIN_LEVEL_UNLOCK_UNIT();
    if (!isForHire) return row.GetAttribute(level, UpgradeLevelType::undefined);
    if (row.contentType == ContentType::mode_infinity_upgrade) return &row.attributes.front();
    return row.GetAttribute(UpgradeLevelType::get_unit, level);
  };
  if (const Attribute* band = find()) return *band;
  throw Error("UnitLevelConfig has no band of \"{}\" for level {}", row.index_name, level);
}

double UnitController::GetBaseFoodCost(const std::string& index_name) {
  return FoodCost(GetRow<ItemConfig>(index_name));
}
double UnitController::GetBaseFoodCost(int index_num) { return FoodCost(GetRow<ItemConfig>(index_num)); }

std::vector<double> UnitController::GetDescendingCost(int deck) {
  std::vector<double> costs;
  for (int unit : GetPlayerModel<DeckModel>().GetDeck(deck).GetDecksValue())
    costs.push_back(unit == 0 ? 0 : GetBaseFoodCost(unit));
  std::sort(costs.begin(), costs.end(), std::greater());
  return costs;
}

double UnitController::GetHigherCost(int deck, double maximumFood, int rank) {
  std::vector<double> costs = GetDescendingCost(deck);
  auto first = std::find_if(costs.begin(), costs.end(), [&](double cost) { return cost <= maximumFood; });
  auto index = static_cast<size_t>(first == costs.end() ? 0 : first - costs.begin()) + static_cast<size_t>(rank - 1);
  return costs.at(index);
}
