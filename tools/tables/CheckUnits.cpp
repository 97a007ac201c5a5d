// What battles and the upgrade screens take for granted of units, monsters and castles.
#include <map>

#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/CastleSkillKind.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/ItemStatGroupConfig.h"
#include "game/data/Match.h"
#include "game/data/ScriptableAssets.h"
#include "game/data/StageConfig.h"
#include "game/data/StatDetailConfig.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/data/UnitSkillConfig.h"
#include "tools/tables/Check.h"

namespace {

// Gives null for a ref without a row, so each caller has to test the result before using it.
const StatDetailConfigItem* Stats(const std::string& ref) { return GetConfig<StatDetailConfig>().GetConfig(ref); }

// Asks only whether the stat is named, even with a value of 0. HasGroup also wants the value to be
// above 0.
bool HasStat(const StatDetailConfigItem& stats, StatType type) {
  return std::any_of(stats.stats.begin(), stats.stats.end(), [&](auto& stat) { return stat.stat_type == type; });
}
// Start and growth count together, so a stat_init of 0 with a stat_add of 5 is enough. Each stat
// is judged alone: two of the same group aren't added up.
bool HasGroup(const StatDetailConfigItem& stats, GroupStatType group) {
  return std::any_of(stats.stats.begin(), stats.stats.end(), [&](auto& stat) {
    return GroupStatTypeExtension::ToGroupStatType(stat.stat_type) == group && stat.stat_init + stat.stat_add > 0;
  });
}

/// Stats that are added up to one layer: none may come twice.
class Layer {
 public:
  // The report is held by reference and has to outlive the layer; the two names are the layer's
  // own.
  Layer(Report& report, std::string table, std::string row)
      : report_(report), table_(std::move(table)), row_(std::move(row)) {}
  // Adds the stats of one row to the layer and reports those it already has. A ref that is added
  // twice clashes with itself.
  void Add(const std::string& stat_ref) {
    const StatDetailConfigItem* stats = Stats(stat_ref);
    // A ref without a row adds nothing and isn't reported here.
    if (!stats) return;
    for (const auto& stat : stats->stats) {
      // An unused place has the type none, which may come any number of times.
      if (stat.stat_type == StatType::none) continue;
      // try_emplace leaves an existing entry alone, so the map keeps the ref that gave the stat
      // first, and each later clash is reported against that one.
      auto [before, isNew] = from_.try_emplace(stat.stat_type, stat_ref);
      if (!isNew)
        report_.Wrong(table_, row_, "stat_ref", "\"{}\" and \"{}\" both give {}", before->second, stat_ref,
                      EnumName(stat.stat_type));
    }
  }

 private:
  Report& report_;
  std::string table_, row_;
  std::map<StatType, std::string> from_;
};

/// What is paid grows along the band, so its ends tell.
template <class Levels>
void CheckPrices(const std::string& table, const Levels& levels, Report& report) {
  // Only the two ends are asked, so for a band from 1 to 10 the costs at 1 and 10. A band that
  // names no item is free. The return stops at the first bad price, so a row gives at most one
  // finding.
  for (const auto& band : levels.attributes)
    for (int32_t level : {band.level_min, band.level_max})
      if (band.levelup_item_ref != NONE_STR && band.GetLevelCost(level) <= 0)
        return report.Wrong(table, levels.index_name, "levelup_cost_add", "the step from level {} costs {}", level,
                            band.GetLevelCost(level));
}

// Checks how a unit is got, then walks through its levels, looking for gaps, misplaced breaks and
// a change of looks.
void CheckLevelBands(const UnitLevelConfigItem& levels, const ItemConfigItem& unit, Report& report) {
  RowReport wrong(report, "UnitLevelConfig", levels.index_name);
  using U = UpgradeLevelType;
  const auto& first = levels.attributes.front();
  // The checks below read this band as the one that gives the unit, so with another type in front
  // they would make no sense.
  if (first.levelup_type != U::get_unit) return wrong("levelup_type", "the first band must be get_unit");
  if (first.levelup_item_ref != unit.index_name) wrong("levelup_item_ref", "the unit is got for its own card");
  // There are two places for what can stand in for the card: the first must be the unit's pieces,
  // the second must stay empty.
  if (first.levelup_share_use_item_ref[0] != first.unitpiece_item_ref ||
      first.levelup_share_use_item_ref[1] != NONE_STR)
    wrong("levelup_share_use_item_ref", "the unit is got for its own pieces and nothing else");
  std::set<std::string> skins;
  // Goes by number from the level that unlocks the unit up to the last, so a gap between two bands
  // shows.
  for (int32_t level = levels.MIN_LEVEL_UNLOCK_UNIT(); level <= levels.MAX_LEVEL(); ++level) {
    const auto* band = levels.GetAttribute(level, U::get_unit);
    if (!band) {
      wrong("level_min", "no band holds level {}", level);
      // There is no band to take the skin or the break from, so the level ends here.
      continue;
    }
    skins.insert(band->resource_char_skin_type);
    // The other order of arguments asks for a break_lv band at this level, while the call above
    // asks for the band that holds the level. Both must give the very same row, so the pointers
    // are compared. A break from 20 to 20 can pass; one from 20 to 21 can't, as it covers two
    // levels.
    const auto* breaks = levels.GetAttribute(U::break_lv, level);
    if (breaks && (breaks != band || breaks->level_min != breaks->level_max))
      wrong("levelup_type", "the break at level {} must be a band of its own before the usual one", level);
  }
  // The set keeps each skin once, so fewer than two means a single look over all levels.
  if (skins.size() < 2) wrong("resource_char_skin_type", "the unit never looks different");
}

// The table mixes two kinds of rows: promotions, which depend on the unit's level, and stars,
// which depend on the promotion.
void CheckPromotions(const UnitPromotionConfigItem& promotions, const UnitLevelConfigItem& levels, Report& report) {
  Layer layer(report, "UnitPromotionConfig", promotions.index_name);
  RowReport wrong(report, "UnitPromotionConfig", promotions.index_name);
  int32_t next = 0;
  for (const auto& band : promotions.attributes) {
    // The bands all go into one layer, promotions and stars alike, so a stat may come only once in
    // the whole table. This must stand before the continue below, or the stars would be left out.
    layer.Add(band.stat_ref);
    if (band.condition_type != ConditionType::unit_level) continue;
    if (band.levelup_type != UpgradeLevelType::promotion_lv) wrong("levelup_type", "a promotion is a promotion_lv");
    // A promotion covers exactly one number, counted from 0. With 0, 1 and 3 the third row is
    // reported because 2 is missing, and the count goes on from there.
    if (band.level_min != next || band.level_max != next) wrong("level_min", "promotion {} is missing", next);
    ++next;
    // Ties the two tables together: a promotion opens at a level of the unit, and UnitLevelConfig
    // must have a break at that level.
    if (!levels.GetAttribute(UpgradeLevelType::break_lv, band.condition_value))
      wrong("condition_value", "the unit's level {} is no break", band.condition_value);
  }
  // Without stars there is nothing for the loop below to go through.
  if (promotions.GetAttributes(ConditionType::promotion_lv).empty())
    return wrong("condition_type", "there are no stars");
  for (const auto& [level, stars] : promotions.GetAttributeFromDictionaryPromotion())
    if (stars.empty()) wrong("condition_value", "promotion {} has no stars", level);
}

/// Skills hit absolute sides: `all_enemy...` are the monsters and their castle, whoever asks.
void CheckBasicSkill(const ItemConfigItem& item, bool isMonster, Report& report) {
  // Goes from the item to its group of skills and on to the basic skill. Each step needs the one
  // before, so the first that fails is the only one reported.
  const ItemSkillGroupConfigItem* group = GetConfig<ItemSkillGroupConfig>().GetConfig(item.index_name);
  if (!group) return report.Wrong("ItemSkillGroupConfig", item.index_name, "item_ref", "it has no skills");
  const UnitSkillConfigItem* skill = GetConfig<UnitSkillConfig>().GetConfig(group->GetUnitBasicSkill());
  if (!skill) return report.Wrong("ItemSkillGroupConfig", group->index_name, "unit_basic_skill_ref", "it can't attack");
  // A monster must aim at all_ally, since the player's castle is on that side, and a unit of the
  // player at all_enemy.
  ApplyTargetType target = isMonster ? ApplyTargetType::all_ally : ApplyTargetType::all_enemy;
  if (skill->apply_target != target)
    report.Wrong("UnitSkillConfig", skill->index_name, "apply_target", "it must be {}, or nobody hits the castle",
                 EnumName(target));
}

// Covers the whole table, whether or not a unit has the skill.
void CheckSkills(Report& report) {
  for (const UnitSkillConfigItem& skill : GetConfig<UnitSkillConfig>()) {
    bool isMelee = IsOneOf(skill.skill_type, {UnitSkillType::unit_melee, UnitSkillType::unit_active_melee});
    // A duration of 0 passes; only a negative one is reported, and only for melee skills.
    if (isMelee && skill.vfx_projectile_duration_time < 0)
      report.Wrong("UnitSkillConfig", skill.index_name, "vfx_projectile_duration_time", "it would never hit");
    if (skill.skill_type == UnitSkillType::unit_range_magic &&
        !ApplyTargetTypeExtension::ToCharTypes(skill.apply_target))
      report.Wrong("UnitSkillConfig", skill.index_name, "apply_target", "{} is nobody", EnumName(skill.apply_target));
  }
}

// Checks a unit or a monster as far as its tables go. A missing row ends the check where the next
// step would need it, so one mistake doesn't bring a string of others.
void CheckFighter(const ItemConfigItem& item, Report& report) {
  // An item that names an enemy detail counts as a monster, even if it names an ally detail as
  // well.
  bool isMonster = item.enemy_unit_detail_ref != NONE_STR;
  const ItemStatGroupConfigItem* group = GetConfig<ItemStatGroupConfig>().GetConfig(item.index_name);
  if (!group) return report.Wrong("ItemStatGroupConfig", item.index_name, "item_ref", "it has no stats");
  // This needs only the item, so it runs before the basic stats are looked up, and a mistake in
  // the skills shows even if those are missing.
  CheckBasicSkill(item, isMonster, report);
  RowReport wrong(report, "ItemStatGroupConfig", group->index_name);

  const StatDetailConfigItem* basic = Stats(group->stat_basic_ref);
  if (!basic) return wrong("stat_basic_ref", "it has no stats");
  if (!HasGroup(*basic, GroupStatType::atk_spd)) wrong("stat_basic_ref", "it never attacks");
  const UnitAllyConfigItem* ally = GetConfig<UnitAllyConfig>().GetConfig(item.ally_unit_detail_ref);
  // Only a unit with a row in UnitAllyConfig can be placed to stand still. Whatever has none must
  // be able to move.
  bool stands = ally && ally->install_type != PlacementType::none;
  if (!stands && !HasGroup(*basic, GroupStatType::move_spd)) wrong("stat_basic_ref", "it never moves");

  if (isMonster) return;  // its basic stats grow with the stage
  const UnitLevelConfigItem* levels = GetConfig<UnitLevelConfig>().GetConfig(group->unit_growth_index());
  if (!levels) return wrong("level_growth_axis_refs[0]", "it has no levels");
  // Many bands may share a stat_ref, and each is tried once, or the same clash would be reported
  // for each band.
  std::set<std::string> seen;
  for (const auto& band : levels->attributes) {
    if (!seen.insert(band.stat_ref).second) continue;
    // A new layer for each stat_ref: the stats of a band are compared with the basic ones but not
    // with other bands, so two bands may raise the same stat.
    Layer layer(report, "UnitLevelConfig", levels->index_name);
    layer.Add(group->stat_basic_ref);
    layer.Add(band.stat_ref);
  }
  // Units of another content type need levels, but neither the rules for the bands nor promotions.
  if (item.content_type != ContentType::upgrade) return;
  CheckLevelBands(*levels, item, report);
  const UnitPromotionConfigItem* promotions = GetConfig<UnitPromotionConfig>().GetConfig(group->unit_promotion_index());
  if (!promotions) return wrong("level_growth_axis_refs[1]", "it has no promotions");
  CheckPromotions(*promotions, *levels, report);
}

/// The stat that makes a castle's skill work.
bool HasRightStat(const BattleSkillLevelConfigItem& skill) {
  using G = GroupStatType;
  // Some skills work with a single stat and are compared by stat_type; for others any stat of the
  // right group will do, so the group is worked out first.
  const G group = GroupStatTypeExtension::ToGroupStatType(skill.stat_type);
  switch (skill.skill_type) {
    case SkillType::food_storage:
      return skill.stat_type == StatType::stat_skill_food_storage_max;
    case SkillType::basic_range_attack:
      return group == G::attack_power;
    case SkillType::super_range_attack:
      return skill.stat_type == StatType::stat_skill_max_hp_def_sum_dmg_per;
    case SkillType::defence:
      return skill.stat_type == StatType::stat_skill_max_hp_def_sum_defence_per;
    case SkillType::buff:
    case SkillType::debuff:
      return IsOneOf(group, {G::attack_power, G::hp_max, G::atk_spd, G::move_spd, G::range_distance, G::defence,
                             G::crit_dmg, G::crit_rate, G::hp_recovery});
    default:
      // The other skills aren't tied to a stat here, so whatever they name passes.
      return true;
  }
}

void CheckBattleSkills(Report& report) {
  // Gathers the types that have at least one row for sale, to be compared with castleSkillKinds
  // after the loop.
  std::set<SkillType> sold;
  for (const BattleSkillLevelConfigItem& skill : GetConfig<BattleSkillLevelConfig>()) {
    RowReport wrong(report, "BattleSkillLevelConfig", skill.index_name);
    if (!HasRightStat(skill)) wrong("stat_type", "{} does nothing here", EnumName(skill.stat_type));
    // The stat is checked for each skill, the rules below only for those that are sold in battle.
    if (skill.content_type != ContentType::battle_skill_sale) continue;
    sold.insert(skill.skill_type);
    if (skill.use_battle_limit <= 0 || skill.start_use_amount <= 0) wrong("use_battle_limit", "it could never be used");
    if (skill.purchaseTotalAvailable() != 2) wrong("purchaseAttributes", "more of it is sold in two steps");
    if (skill.condition_type != ConditionType::mode_story_clear) wrong("condition_type", "a stage must open it");
  }
  for (const CastleSkillKind& kind : castleSkillKinds)
    if (kind.IsSold() != sold.contains(kind.type))
      report.wrong.push_back(
          fmt::format("BattleSkillLevelConfig: {} {} for sale, unlike in game/data/CastleSkillKind.h",
                      EnumName(kind.type), kind.IsSold() ? "isn't" : "is"));
}

/// Whether the castle has some of it from the start: from its basic stats or the first level of what can be raised.
bool StartsWith(const ItemStatGroupConfigItem& group, GroupStatType type) {
  // Takes the basic stats and, for each axis, those of its first band. An axis without a row adds
  // nothing. A ref without stats leaves a null in the list, which the test below steps over. One
  // layer must have the stat by itself.
  std::vector<const StatDetailConfigItem*> layers{Stats(group.stat_basic_ref)};
  for (const std::string& axis : group.level_growth_axis_refs)
    if (const auto* levels = GetConfig<TowerBaseLevelConfig>().GetConfig(axis))
      layers.push_back(Stats(levels->attributes.at(0).stat_ref));
  return std::any_of(layers.begin(), layers.end(), [&](auto* stats) { return stats && HasGroup(*stats, type); });
}

// Each castle needs stats, skills that don't repeat and range for its arrows; the player's castle
// must also have all that a battle counts on.
void CheckCastle(const ItemConfigItem& item, bool isPlayers, Report& report) {
  const ItemStatGroupConfigItem* group = GetConfig<ItemStatGroupConfig>().GetConfig(item.index_name);
  const ItemSkillGroupConfigItem* skills = GetConfig<ItemSkillGroupConfig>().GetConfig(item.index_name);
  // The checks below read both rows, so one that is missing ends them here.
  if (!group || !skills)
    return report.Wrong("ItemConfig", item.index_name, "index_name", "the castle lacks stats or skills");
  RowReport wrong(report, "ItemStatGroupConfig", group->index_name);
  // Filled by the loop, which reports repeats on the way, and read again below for the arrows and
  // for the skills that the player's castle must have.
  std::set<SkillType> types;
  for (const std::string& ref : skills->GetAllTowerSkill())
    if (const auto* skill = GetConfig<BattleSkillLevelConfig>().GetConfig(ref))
      if (!types.insert(skill->skill_type).second)
        report.Wrong("ItemSkillGroupConfig", skills->index_name, "tower_skill_ref", "{} comes twice",
                     EnumName(skill->skill_type));
  if (types.contains(SkillType::basic_range_attack) && !StartsWith(*group, GroupStatType::range_distance))
    wrong("stat_basic_ref", "without stat_tower_skill_range_distance_inc_per 100 its arrows reach nobody");
  // The castles of enemies may lack what follows.
  if (!isPlayers) return;

  using G = GroupStatType;
  // These have to be there before anything is raised, so only the basic stats and the first band
  // of each axis count.
  for (G need : {G::hp_max, G::unit_production_limit, G::food_production})
    if (!StartsWith(*group, need)) wrong("stat_basic_ref", "the castle needs {}", EnumName(need));
  using S = SkillType;
  for (S need : {S::food_storage, S::basic_range_attack, S::super_range_attack, S::range_knockback, S::defence})
    if (!types.contains(need))
      report.Wrong("ItemSkillGroupConfig", skills->index_name, "tower_skill_ref", "{} is missing", EnumName(need));
}

// Looks at each row alone for prices, picture and gaps, and at the table as a whole for types that
// are missing or stats that are raised twice.
void CheckCastleLevels(Report& report) {
  std::set<ContentType> types;
  std::set<GroupStatType> raised;  // each has one line beside the castle
  for (const TowerBaseLevelConfigItem& levels : GetConfig<TowerBaseLevelConfig>()) {
    types.insert(levels.content_type);
    CheckPrices("TowerBaseLevelConfig", levels, report);
    // The picture is named after the content type, so a new type also needs a sprite in
    // tower-types. It is fetched only to see whether that fails.
    RowReport(report, "TowerBaseLevelConfig", levels.index_name).IfFails("content_type", [&] {
      Asset<ScriptableAssetTexture>("tower-types")->GetSpriteUse(EnumName(levels.content_type));
    });
    for (int32_t level = levels.MIN_LEVEL(); level <= levels.MAX_LEVEL(); ++level)
      if (!levels.GetAttribute(level))
        report.Wrong("TowerBaseLevelConfig", levels.index_name, "level_min", "no band holds level {}", level);
    // Only the first band is asked, and the groups are compared, not the single stats. Two
    // different stats that belong to one group clash too.
    if (const StatDetailConfigItem* stats = Stats(levels.attributes.at(0).stat_ref))
      for (const auto& [stat, value] : stats->GetStats(0))
        if (!raised.insert(GroupStatTypeExtension::ToGroupStatType(stat)).second)
          report.Wrong("TowerBaseLevelConfig", levels.index_name, "stat_ref", "another one raises {} too",
                       EnumName(stat));
  }
  using C = ContentType;
  for (C type : {C::upgrade_tower, C::upgrade_tower_arrow, C::upgrade_tower_elixir, C::upgrade_tower_unit})
    if (!types.contains(type))
      report.wrong.push_back(fmt::format("TowerBaseLevelConfig has nothing for {}", EnumName(type)));
  if (!GetConfig<TowerBaseLevelConfig>().GetConfig("tower_level_ally_hp_max_0001"))
    report.wrong.push_back(
        "TowerBaseLevelConfig has no \"tower_level_ally_hp_max_0001\", which chooses the castle's looks");
}

/// An enemy castle is as high as its stage's number, and is built from what its levels hold there.
void CheckEnemyCastles(Report& report) {
  for (const StageConfigItem& stage : GetConfig<StageConfig>()) {
    // A stage whose castle has no row of stats is skipped, as there is nothing to compare.
    const ItemStatGroupConfigItem* group = GetConfig<ItemStatGroupConfig>().GetConfig(stage.enemy_tower_item_ref);
    if (!group) continue;
    for (const std::string& axis : group->level_growth_axis_refs) {
      if (axis == NONE_STR) continue;
      const TowerBaseLevelConfigItem* levels = GetConfig<TowerBaseLevelConfig>().GetConfig(axis);
      // The stage's number serves as the level: stage 12 needs a band that holds level 12 on each
      // axis the castle uses.
      const auto* band = levels ? levels->GetAttribute(stage.Stage()) : nullptr;
      if (!band) {
        report.Wrong("StageConfig", stage.index_name, "enemy_tower_item_ref", "its castle has no level {}",
                     stage.Stage());
        // The other axes are still tried, so one stage can be reported for several of them.
        continue;
      }
      const StatDetailConfigItem *basic = Stats(group->stat_basic_ref), *growth = Stats(band->stat_ref);
      if (!basic || !growth) continue;
      // Compares the growth of each axis with the basic stats, but not the axes with each other. A
      // stat that stands in both is reported even if its value is 0.
      for (const auto& stat : growth->stats)
        if (stat.stat_type != StatType::none && HasStat(*basic, stat.stat_type))
          report.Wrong("TowerBaseLevelConfig", axis, "stat_ref", "{} stands in \"{}\" too", EnumName(stat.stat_type),
                       basic->index_name);
    }
  }
}

}  // namespace

// Only items that are put out and have an ally or enemy detail are checked as fighters. Prices and
// skills are checked over their whole tables, so rows that no such item uses are covered too.
void CheckUnits(Report& report) {
  for (const ItemConfigItem& item : GetConfig<ItemConfig>())
    if (item.output_csv_data == OutputDataType::output &&
        (item.ally_unit_detail_ref != NONE_STR || item.enemy_unit_detail_ref != NONE_STR))
      CheckFighter(item, report);
  for (const UnitLevelConfigItem& levels : GetConfig<UnitLevelConfig>()) CheckPrices("UnitLevelConfig", levels, report);
  for (const UnitPromotionConfigItem& promotions : GetConfig<UnitPromotionConfig>())
    CheckPrices("UnitPromotionConfig", promotions, report);
  CheckSkills(report);
}

// Skills and levels are checked as tables first, then the castles that are built from them, and
// last the enemy castles as each stage uses them.
void CheckCastles(Report& report) {
  CheckBattleSkills(report);
  CheckCastleLevels(report);
  // The castle with this index_num is the player's first one and gets the full check; the others
  // only need what any castle must have.
  int32_t players = GetConfig<GeneralConfig>().tower_ally_index_num_init();
  for (const ItemConfigItem& item : GetConfig<ItemConfig>())
    if (item.item_type == ItemType::tower) CheckCastle(item, item.index_num == players, report);
  CheckEnemyCastles(report);
}
