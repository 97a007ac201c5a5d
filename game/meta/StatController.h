#pragma once
#include "engine/base/OrderedMap.h"
#include "game/data/Enums.h"

struct ItemConfigItem;

/// Puts together the stats of units and of the castle from their sources. A level of -1 is the saved one.
namespace StatController {

using Stats = OrderedMap<StatType, double>;

// Of a unit. Sources that share a stat are a fault of the tables, and throw.
Stats GetBasicStat(const ItemConfigItem& itemCfg);
Stats GetGrowthUnitStat(const ItemConfigItem& itemCfg, int levelCustom);
Stats GetBaseUnitStat(const ItemConfigItem& itemCfg, int levelCustom, bool applyGrowth);
Stats GetPromotionUnitStat(const ItemConfigItem& itemCfg);

}  // namespace StatController
