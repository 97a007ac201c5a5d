/*
 * Collects the stats of units and of the castle from their sources and combines them by group. The
 * sources are basic rows, growth by level, promotions, breakthroughs, treasures, boosters and
 * battle skills, each read as a Stats map from type to value. From there the values take one of
 * two ways: SumOf adds those of a group as they are, or a StatParam takes them in and is brought
 * up to date with UpdateStat at the end. Levels come from the player's models unless the caller
 * passes his own, for which -1 stands for none.
 */
#include "game/meta/StatController.h"

#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/CastleSkillEnums.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Formula.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/Match.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/data/UnitSkillConfig.h"
#include "game/meta/BuffController.h"
#include "game/meta/TreasureController.h"
#include "game/meta/UnitController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/BuffModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"

using StatController::Stats;

namespace {

using UpgradeController::GetCastle;

const ItemStatGroupConfigItem& StatGroup(const ItemConfigItem& item) {
  return GetRow<ItemStatGroupConfig>(item.index_name);
}

Stats StatsOfRow(const std::string& stat_ref, int level) { return GetRow<StatDetailConfig>(stat_ref).GetStats(level); }

// For sources that must not share a stat type. If one has 100 of a type and the next 20 of the
// same, this throws, whereas Add would make 120; a mistake in the tables shows up instead of
// changing a total.
void Insert(Stats& stats, const Stats& more, const ItemConfigItem& item) {
  for (const auto& [type, value] : more)
    if (!stats.Add(type, value)) throw Error("{} gets {} from two sources", item.index_name, EnumName(type));
}
void Add(Stats& stats, const Stats& more) {
  for (const auto& [type, value] : more) stats[type] += value;
}

/// What the unit got for breaking through, one row of stats for each time.
std::vector<Stats> BreakStats(const ItemConfigItem& item) {
  // One entry for each break, kept apart so that GetPromotionUnitStat can insert them strictly
  // while GetPromotionUnitStatBreak adds them up. What counts is the recorded break at the band's
  // level, not the level that the unit has now.
  std::vector<Stats> all;
  const auto& growth = GetPlayerModel<UnitModel>().GetUnitGrowth(item.index_num);
  for (const auto* band : PromotionsOf(item.index_name).GetAttributes(ConditionType::unit_level))
    if (growth.IsLevelBreak(band->condition_value)) all.push_back(StatsOfRow(band->stat_ref, 0));
  return all;
}

/// Hands over each stat row by which the castle rises, with the level that it has.
template <class F>
void ForEachAxis(F f) {
  // An axis reference may be NONE_STR, an empty place that has no row and must not be looked up.
  for (const std::string& axis : StatGroup(GetCastle()).level_growth_axis_refs)
    if (axis != NONE_STR)
      f(GetRow<TowerBaseLevelConfig>(axis), GetPlayerModel<TowerModel>().GetStat(axis).levelRx.Get());
}

Stats GrowthOfTower(int levelCustom) {
  Stats stats;
  ForEachAxis([&](const TowerBaseLevelConfigItem& axis, int stored) {
    // Each axis decides for itself. If it has a band for the custom level, that level is used;
    // otherwise it falls back to its stored one. With a custom level of 50, an axis that ends at
    // 30 keeps its stored level while the others are taken at 50.
    const auto* ahead = axis.GetAttribute(levelCustom);
    const auto* band = ahead ? ahead : axis.GetAttribute(stored);
    // The row is read at the level its band was found for; mixing the two would read a line
    // outside its band. An axis without a band for either level adds nothing.
    if (band) Add(stats, StatsOfRow(band->stat_ref, ahead ? levelCustom : stored));
  });
  return stats;
}

}  // namespace

// A plain sum without any StatParam, and 0 when the group has no stat.
double StatController::SumOf(const Stats& stats, GroupStatType group) {
  double sum = 0;
  for (const auto& [type, value] : stats)
    if (GroupStatTypeExtension::ToGroupStatType(type) == group) sum += value;
  return sum;
}

Stats StatController::GetBasicStat(const ItemConfigItem& itemCfg) {
  return StatsOfRow(StatGroup(itemCfg).stat_basic_ref, 0);
}

/// Each band's row is a line that holds within the band only.
Stats StatController::GetGrowthUnitStat(const ItemConfigItem& itemCfg, int levelCustom) {
  int level = levelCustom == -1 ? GetPlayerModel<UnitModel>().GetUnitGrowth(itemCfg.index_num).Level() : levelCustom;
  // The band is looked up for the level asked for, which may differ from the unit's own. If none
  // covers it, the band that UnitController gives is used, still at the level asked for.
  const auto* band = LevelsOf(itemCfg.index_name).GetAttribute(level, UpgradeLevelType::get_unit);
  return StatsOfRow((band ? *band : UnitController::GetAttribute(itemCfg.index_num)).stat_ref, level);
}

Stats StatController::GetBaseUnitStat(const ItemConfigItem& itemCfg, int levelCustom, bool applyGrowth) {
  Stats stats = GetBasicStat(itemCfg);
  // Basic and growth rows must not share a stat type, or this throws. Without growth the custom
  // level has no effect.
  if (applyGrowth) Insert(stats, GetGrowthUnitStat(itemCfg, levelCustom), itemCfg);
  return stats;
}

Stats StatController::GetPromotionUnitStat(const ItemConfigItem& itemCfg) {
  auto& promotion = GetPlayerModel<UnitModel>().GetUnitPromotion(itemCfg.index_num);
  Stats stats;
  for (const auto& [level, bands] : PromotionsOf(itemCfg.index_name).GetAttributeFromDictionaryPromotion()) {
    // Promotion levels not reached yet give nothing: at level 2 the bands of 1 and 2 count and
    // those of 3 don't. Skipping instead of stopping makes the order of the levels irrelevant.
    if (promotion.promoLevelRx.Get() < level) continue;
    auto& star = promotion.GetPromoStar(level);
    // The place of a band in its list is also the index of its star level, so both must keep the
    // same order.
    for (size_t i = 0; i < bands.size(); ++i)
      Insert(stats, StatsOfRow(bands[i]->stat_ref, star.GetLevel(static_cast<int>(i))), itemCfg);
  }
  // Breaks depend on the unit's level, not on its promotion, and so are added outside the loop. A
  // type that a promotion gives as well throws.
  for (const Stats& broken : BreakStats(itemCfg)) Insert(stats, broken, itemCfg);
  return stats;
}

Stats StatController::GetBoosterBuff(const Targets& types, int levelCustom) {
  Stats stats;
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop)) {
    if (BuffController::IsExpired(row->index_num)) continue;
    const auto& buff = GetPlayerModel<BuffModel>().GetBuff(row->index_num);
    // The chosen group decides whom the booster applies to, so the target can be tested only after
    // this lookup.
    const auto& booster = row->GetAttribute(buff.groupIndexRx.Get());
    if (!Contains(types, booster.apply_target)) continue;
    // Boosters may raise the same stat, so they add up. A custom level replaces the stored level
    // of each of them.
    Add(stats, booster.GetStats(levelCustom == -1 ? buff.levelRx.Get() : levelCustom));
  }
  return stats;
}

OrderedMap<GroupStatType, StatParam> StatController::GetAllStat(const ItemConfigItem& itemCfg,
                                                                TreasureApplyTargetType treasureTarget,
                                                                const Targets& boosterTargets, int levelCustom) {
  OrderedMap<GroupStatType, StatParam> params;
  for (const Stats& source : {TreasureController::GetAllStatValue(treasureTarget), GetBoosterBuff(boosterTargets),
                              GetBaseUnitStat(itemCfg, levelCustom, true), GetPromotionUnitStat(itemCfg)})
    for (const auto& [type, value] : source) {
      GroupStatType group = GroupStatTypeExtension::ToGroupStatType(type);
      StatParam* param = params.Find(group);
      // A group gets its param with the first stat that belongs to it. Groups that no source
      // touches are missing from the result, whereas GetStat returns a param in any case.
      if (!param) param = params.Add(group, StatParam(group));
      param->AddOrUpdateStat(type, value, false);
    }
  // Once for each group and after the last source, not after each value.
  for (auto& [group, param] : params) param.UpdateStat();
  return params;
}

StatParam StatController::GetStat(const ItemConfigItem& itemCfg, GroupStatType group,
                                  TreasureApplyTargetType treasureTarget, const Targets& boosterTargets,
                                  int levelCustom) {
  // The treasures are asked for this group alone; the other three sources pass their stats on
  // unfiltered.
  StatParam param(group);
  for (const Stats& source :
       {GetBaseUnitStat(itemCfg, levelCustom, true), TreasureController::GetAllStatValue(group, treasureTarget),
        GetBoosterBuff(boosterTargets), GetPromotionUnitStat(itemCfg)})
    for (const auto& [type, value] : source) param.AddOrUpdateStat(type, value, false);
  param.UpdateStat();
  return param;
}

// The basic row is always in, the flags add the rest. Sources may share stat types here, hence Add
// and not Insert. The custom level reaches the growth only; battle skills are taken at their
// default.
Stats StatController::GetAllStatTower(const TowerSources& sources) {
  Stats stats = GetBasicStat(GetCastle());
  if (sources.growth) Add(stats, GrowthOfTower(sources.levelCustom));
  if (sources.treasures) Add(stats, TreasureController::GetAllStatValue(TreasureApplyTargetType::tower));
  if (sources.battleSkill) Add(stats, GetStatBattleSkill());
  return stats;
}

StatParam StatController::GetParamTower(GroupStatType type, const TowerSources& sources) {
  StatParam param(type);
  // GetAllStatTower returns the stats of every group, so the others are sorted out before the
  // param sees them.
  for (const auto& [stat, value] : GetAllStatTower(sources))
    if (GroupStatTypeExtension::ToGroupStatType(stat) == type) param.AddOrUpdateStat(stat, value, false);
  param.UpdateStat();
  return param;
}

Stats StatController::GetStatBattleSkill(int levelCustom) {
  Stats stats;
  for (const std::string& skill : GetRow<ItemSkillGroupConfig>(GetCastle().index_name).GetAllTowerSkill()) {
    if (skill == NONE_STR) continue;
    const auto& row = GetRow<BattleSkillLevelConfig>(skill);
    // Skills of other types add nothing to the castle's stats.
    if (row.skill_type != SkillType::food_storage) continue;
    // Without a custom level a skill counts at its lowest one. Two skills with the same stat type
    // throw.
    Insert(stats, {{row.stat_type, row.GetStatValue(levelCustom == -1 ? row.level_min : levelCustom)}}, GetCastle());
  }
  return stats;
}

double StatController::GetBasicStatTower(GroupStatType type, int levelCustom) {
  return SumOf(StatsOfRow(StatGroup(GetCastle()).stat_basic_ref, levelCustom == -1 ? 0 : levelCustom), type);
}

double StatController::GetGrowthStatTower(GroupStatType type, int levelCustom) {
  return SumOf(GrowthOfTower(levelCustom), type);
}

double StatController::GetBaseStatTower(GroupStatType type, int levelCustom) {
  // Taken at level 0 even when a custom level is given: that level applies to the axes below.
  double sum = GetBasicStatTower(type);
  ForEachAxis([&](const TowerBaseLevelConfigItem& axis, int stored) {
    int level = levelCustom == -1 ? stored : levelCustom;
    const auto* band = axis.GetAttribute(level);
    // Stricter than GrowthOfTower, which falls back to the stored level or leaves the axis out:
    // here each axis must have a band for the level.
    if (!band) throw Error("the castle's \"{}\" has no level {}", axis.index_name, level);
    sum += SumOf(StatsOfRow(band->stat_ref, level), type);
  });
  return sum;
}

double StatController::GetTreasureBuffTower(GroupStatType type) {
  return GetTreasureStat(TreasureApplyTargetType::tower, type);
}
double StatController::GetStatBattleSkill(GroupStatType type, int levelCustom) {
  return SumOf(GetStatBattleSkill(levelCustom), type);
}

double StatController::GetTreasureStat(TreasureApplyTargetType type, GroupStatType groupType) {
  return SumOf(TreasureController::GetAllStatValue(type), groupType);
}
double StatController::GetGrowthUnitStatValue(const ItemConfigItem& itemCfg, GroupStatType type, int levelCustom) {
  return SumOf(GetGrowthUnitStat(itemCfg, levelCustom), type);
}
double StatController::GetBoosterBuffValue(const Targets& types, GroupStatType type, int levelCustom) {
  return SumOf(GetBoosterBuff(types, levelCustom), type);
}

OrderedMap<GroupStatType, double> StatController::GetPromotionUnitStatBreak(const ItemConfigItem& itemCfg) {
  OrderedMap<GroupStatType, double> sums;
  // Several breaks may raise the same group, and their values add up.
  for (const Stats& broken : BreakStats(itemCfg))
    for (const auto& [type, value] : broken) sums[GroupStatTypeExtension::ToGroupStatType(type)] += value;
  return sums;
}

double StatController::GetBaseUnitProductionTime(const ItemConfigItem& itemCfg) {
  return GetRow<UnitAllyConfig>(itemCfg.ally_unit_detail_ref).production_time;
}
double StatController::GetFinalUnitProductionTime(const ItemConfigItem& itemCfg) {
  // The unit's own time comes from its ally row, the other operand from the castle's
  // production_time group, so castle upgrades change the time of each unit.
  return Formula::GetFinalProductionTime(GetBaseUnitProductionTime(itemCfg),
                                         GetParamTower(GroupStatType::production_time).GetFinalValue());
}
double StatController::GetBaseSkillCooldownTime(const ItemConfigItem& itemCfg) {
  const std::string& skill = GetRow<ItemSkillGroupConfig>(itemCfg.index_name).GetUnitActiveSkill();
  // A unit without an active skill has NONE_STR here, which has no row to look up; its cooldown is
  // 0.
  return skill == NONE_STR ? 0 : GetRow<UnitSkillConfig>(skill).cooldown_value;
}
