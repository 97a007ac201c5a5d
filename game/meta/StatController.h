#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/data/Enums.h"
#include "game/data/StatEnums.h"
#include "game/meta/StatParam.h"

struct ItemConfigItem;

/// Puts together the stats of units and of the castle from their sources. A level of -1 is the saved one; another one
/// looks ahead.
namespace StatController {

using Stats = OrderedMap<StatType, double>;
double SumOf(const Stats& stats, GroupStatType group);
/// Whom boosters must serve to count.
using Targets = std::vector<ApplyTargetType>;

// Of a unit. Sources that share a stat are a fault of the tables, and throw.
Stats GetBasicStat(const ItemConfigItem& itemCfg);
Stats GetGrowthUnitStat(const ItemConfigItem& itemCfg, int levelCustom);
Stats GetBaseUnitStat(const ItemConfigItem& itemCfg, int levelCustom, bool applyGrowth);
Stats GetPromotionUnitStat(const ItemConfigItem& itemCfg);
/// Of the boosters that run. Those that share a stat add up.
Stats GetBoosterBuff(const Targets& types, int levelCustom = -1);

// All sources of a unit together. Where two of them name the same stat, the later one holds: treasures, boosters, the
// unit, its promotions; for a single group the unit comes first.
OrderedMap<GroupStatType, StatParam> GetAllStat(const ItemConfigItem& itemCfg, TreasureApplyTargetType treasureTarget,
                                                const Targets& boosterTargets, int levelCustom = -1);
StatParam GetStat(const ItemConfigItem& itemCfg, GroupStatType group, TreasureApplyTargetType treasureTarget,
                  const Targets& boosterTargets, int levelCustom = -1);

/// What the player's castle is made of. Its sources add up.
struct TowerSources {
  bool treasures = true, growth = true, battleSkill = true;
  int levelCustom = -1;
};
Stats GetAllStatTower(const TowerSources& sources = {});
StatParam GetParamTower(GroupStatType type, const TowerSources& sources = {});
/// What its skill for storing food adds; at the skill's lowest level, unless asked for another.
Stats GetStatBattleSkill(int levelCustom = -1);

// One source's share of a group, as the detail screens list it.

double GetBasicStatTower(GroupStatType type, int levelCustom = -1);
/// A stat of the castle that has no such level counts at its own.
double GetGrowthStatTower(GroupStatType type, int levelCustom = -1);
/// Basic and growth; throws when one of the castle's stats has no such level.
double GetBaseStatTower(GroupStatType type, int levelCustom = -1);
double GetTreasureBuffTower(GroupStatType type);
double GetStatBattleSkill(GroupStatType type, int levelCustom = -1);

double GetTreasureStat(TreasureApplyTargetType type, GroupStatType groupType);
double GetGrowthUnitStatValue(const ItemConfigItem& itemCfg, GroupStatType type, int levelCustom = -1);
double GetBoosterBuffValue(const Targets& types, GroupStatType type, int levelCustom = -1);
/// What the unit got for breaking through.
OrderedMap<GroupStatType, double> GetPromotionUnitStatBreak(const ItemConfigItem& itemCfg);

// In seconds
double GetBaseUnitProductionTime(const ItemConfigItem& itemCfg);
/// With what the castle saves.
double GetFinalUnitProductionTime(const ItemConfigItem& itemCfg);
/// 0 without an active skill.
double GetBaseSkillCooldownTime(const ItemConfigItem& itemCfg);

}  // namespace StatController
