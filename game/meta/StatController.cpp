#include "game/meta/StatController.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/UnitModel.h"

using StatController::Stats;

namespace {

const ItemStatGroupConfigItem& StatGroup(const ItemConfigItem& item) {
  return GetRow<ItemStatGroupConfig>(item.index_name);
}

Stats StatsOfRow(const std::string& stat_ref, int level) { return GetRow<StatDetailConfig>(stat_ref).GetStats(level); }

void Insert(Stats& stats, const Stats& more, const ItemConfigItem& item) {
  for (const auto& [type, value] : more)
    if (!stats.Add(type, value)) throw Error("{} gets {} from two sources", item.index_name, EnumName(type));
}

}  // namespace

Stats StatController::GetBasicStat(const ItemConfigItem& itemCfg) {
  return StatsOfRow(StatGroup(itemCfg).stat_basic_ref, 0);
}

Stats StatController::GetGrowthUnitStat(const ItemConfigItem& itemCfg, int levelCustom) {
  int level = levelCustom == -1 ? GetPlayerModel<UnitModel>().GetUnitGrowth(itemCfg.index_num).Level() : levelCustom;
  return StatsOfRow(UnitController::GetAttribute(itemCfg.index_num).stat_ref, level);
}

Stats StatController::GetBaseUnitStat(const ItemConfigItem& itemCfg, int levelCustom, bool applyGrowth) {
  Stats stats = GetBasicStat(itemCfg);
  if (applyGrowth) Insert(stats, GetGrowthUnitStat(itemCfg, levelCustom), itemCfg);
  return stats;
}

Stats StatController::GetPromotionUnitStat(const ItemConfigItem& itemCfg) {
  const auto& row = GetRow<UnitPromotionConfig>(StatGroup(itemCfg).unit_promotion_index());
  auto& units = GetPlayerModel<UnitModel>();
  auto& promotion = units.GetUnitPromotion(itemCfg.index_num);
  Stats stats;
  for (const auto& [level, bands] : row.GetAttributeFromDictionaryPromotion()) {
    if (promotion.promoLevelRx.Get() < level) continue;
    auto& star = promotion.GetPromoStar(level);
    for (size_t i = 0; i < bands.size(); ++i)
      Insert(stats, StatsOfRow(bands[i]->stat_ref, star.GetLevel(static_cast<int>(i))), itemCfg);
  }
  auto& growth = units.GetUnitGrowth(itemCfg.index_num);
  for (const auto* band : row.GetAttributes(ConditionType::unit_level))
    if (growth.IsLevelBreak(band->condition_value)) Insert(stats, StatsOfRow(band->stat_ref, 0), itemCfg);
  return stats;
}
