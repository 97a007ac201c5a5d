// Whatever a summon draws must be there to be given.
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/SummonDetailConfig.h"
#include "game/data/SummonItemConfig.h"
#include "game/data/SummonLevelConfig.h"
#include "tools/tables/Check.h"

namespace {

// A level is looked up by its number, not its place, so a gap in the numbers shows: with levels 1,
// 2 and 4 the third is reported as missing.
void CheckLevels(const SummonLevelConfigItem& table, Report& report) {
  RowReport wrong(report, "SummonLevelConfig", table.index_name);
  // The lowest and highest level mean nothing in an empty table, so the check ends here.
  if (table.attributes().empty()) return wrong("level", "there are no levels");
  for (int32_t level = table.MIN_LEVEL(); level <= table.MAX_LEVEL(); ++level) {
    const auto* entry = table.GetAttributeLevelByLevel(level);
    if (!entry) {
      wrong("level", "level {} is missing", level);
      continue;
    }
    if (entry->level_upgrade_count < 1) wrong("level_upgrade_count", "level {} lasts no summon", level);
    // Two scales meet here: the rates of the ranks add up to 10000, those of card and piece to
    // 100, so 30 and 70 pass while 30 and 60 make 90. A float holds whole numbers of this size
    // exactly, so whole rates can be compared with !=.
    if (float total = entry->group_probability.TotalProbability(); total != 10000)
      wrong("detail_rates", "those of level {} make {}, not 10000", level, total);
    if (float total = entry->group_probability.unitcard_group_rate + entry->group_probability.unitpiece_group_rate;
        total != 100)
      wrong("unitcard_group_rate", "with unitpiece_group_rate that of level {} makes {}, not 100", level, total);
  }
}

/// Only entries that need no story: the others may still be closed.
bool HasCandidate(const SummonItemConfigItem& pool, RankType rank, ItemType type) {
  for (const auto* entry : pool.GetAttributes(rank, OutputDataType::output)) {
    // An entry is asked once for a card and once for a piece. The item it names must exist and be
    // of the type asked for, or it doesn't count.
    const ItemConfigItem* item = GetConfig<ItemConfig>().GetConfig(pool.GetItemRef(*entry, type).first);
    if (item && item->item_type == type && entry->conditionType != SummonConditionType::mode_story_clear) return true;
  }
  return false;
}

// Compares chances with contents: a rank that can be drawn needs both a card and a piece in the
// pool.
void CheckPool(const SummonDetailConfigItem& offer, const SummonLevelConfigItem& levels,
               const SummonItemConfigItem& pool, Report& report) {
  for (RankType rank : {RankType::common, RankType::rare, RankType::legend, RankType::superlegend}) {
    auto used = levels.attributes();
    // A single level with a chance above 0 is enough to need the rank, even if it is the highest
    // one. A rank that no level ever draws may be missing from the pool.
    if (std::none_of(used.begin(), used.end(), [&](auto* level) { return level->GetProbabilityByRank(rank) > 0; }))
      continue;
    for (ItemType type : {ItemType::unitcard, ItemType::unitpiece})
      if (!HasCandidate(pool, rank, type))
        report.Wrong("SummonItemConfig", pool.index_name, "unit_force_chance_rate",
                     "\"{}\" draws a {} {}, and there is none", offer.index_name, EnumName(rank), EnumName(type));
  }
}

void CheckOffer(const SummonDetailConfigItem& offer, Report& report) {
  RowReport wrong(report, "SummonDetailConfig", offer.index_name);
  const auto* levels = GetConfig<SummonLevelConfig>().GetConfig(offer.summon_level_ref);
  const auto* pool = GetConfig<SummonItemConfig>().GetConfig(offer.summon_reward_ref);
  // Needs both rows. The messages for a missing one follow below, and the check goes on to the
  // prices either way.
  if (levels && pool) CheckPool(offer, *levels, *pool, report);
  if (!levels) wrong("summon_level_ref", "without levels it has no chances");
  if (!pool) wrong("summon_reward_ref", "there is nobody to draw");

  using S = SummonType;
  const auto& options = offer.attribute;
  bool any = false;
  // The arrays belong together by index: place i holds how many are drawn, the item to pay with,
  // its cost and what may be chosen.
  for (size_t i = 0; i < options.summon_values.size(); ++i) {
    // A count of 0 or less marks an unused place, whose other columns are ignored.
    if (options.summon_values[i] <= 0) continue;
    any = true;
    // NONE_STR means that no item is paid, so then the cost may be 0. With an item named, a cost
    // below 1 is wrong.
    if (options.summon_item_refs[i] != NONE_STR && options.summon_item_cots[i] < 1)
      wrong("summon_item_cots", "{} at once cost no {}", options.summon_values[i], options.summon_item_refs[i]);
    if (offer.summon_type == S::summon_select && options.summon_select_refs[i] == NONE_STR)
      wrong("summon_select_refs", "there is nothing to choose from");
    if (offer.summon_type == S::summon_grade_select && options.summon_select_grade_refs[i] == NONE_STR)
      wrong("summon_select_grade_refs", "there is no rank to choose");
  }
  if (!any) wrong("summon_values", "it has no price");
  // The pool may be null here, so it is tested first. A pickup offer without a pool therefore gets
  // two messages about summon_reward_ref.
  if (IsOneOf(offer.summon_type, {S::summon_unit_pickup, S::summon_grade_pickup, S::summon_grade_change}) &&
      (!pool || pool->GetItemAttributesPickup().empty()))
    wrong("summon_reward_ref", "nobody is picked up");
}

void CheckPickups(const SummonItemConfigItem& pool, Report& report) {
  // The set sorts the steps and drops repeats, so begin is the lowest and rbegin the highest.
  // Several entries may share a step.
  std::set<int32_t> steps;
  for (const auto* entry : pool.GetItemAttributesPickup()) steps.insert(entry->pickup_step);
  // This must come before begin is read. A pool without pickups is fine by itself; CheckOffer asks
  // for them where the type of summon needs them.
  if (steps.empty()) return;
  // A summon that changes ranks takes 0 for no step at all.
  if (*steps.begin() != (pool.summon_item_type == SummonType::summon_grade_change ? 1 : 0))
    report.Wrong("SummonItemConfig", pool.index_name, "pickup_step", "the rotation can't begin with {}",
                 *steps.begin());
  // With steps 0, 1 and 3 the lookup of 2 fails and is reported.
  for (int32_t step = *steps.begin(); step <= *steps.rbegin(); ++step)
    if (!steps.contains(step))
      report.Wrong("SummonItemConfig", pool.index_name, "pickup_step", "step {} of the rotation is missing", step);
}

}  // namespace

// Levels and pools are checked by themselves first, whether or not an offer uses them, then the
// offers that join the two.
void CheckSummons(Report& report) {
  const SummonLevelConfig& levels = GetConfig<SummonLevelConfig>();
  for (const SummonLevelConfigItem& table : levels) CheckLevels(table, report);
  // The size is tested first, since an empty table has no first row to read.
  if (levels.size() > 0 && levels.begin()->summon_level_type != SummonType::summon)
    report.Wrong("SummonLevelConfig", levels.begin()->index_name, "summon_level_type",
                 "the first table must be summon");
  for (const SummonItemConfigItem& pool : GetConfig<SummonItemConfig>()) CheckPickups(pool, report);
  for (const SummonDetailConfigItem* offer : GetConfig<SummonDetailConfig>().GetConfigs()) CheckOffer(*offer, report);
  using S = SummonType;
  // Each of these types needs an offer of its own, which no check of single rows could tell.
  for (S type : {S::summon_event, S::summon_gem, S::summon_gold, S::summon_select, S::summon_grade_select,
                 S::summon_unit_pickup, S::summon_grade_pickup, S::summon_grade_change})
    if (!GetConfig<SummonDetailConfig>().GetConfig(type))
      report.wrong.push_back(fmt::format("SummonDetailConfig has no {}", EnumName(type)));
}
