/*
 * Turns a paid summon into rewards. The rolls come first: each settles card or pieces and a rank,
 * weighed by the level at the running total and by what was drawn before. Then each roll is
 * matched with an entry of the offer's pool and merged into one result by item. Refusal is checked
 * before any change, and what came reaches the player in one step at the end, so a repeated card
 * has to be recognised from the result itself. The chance functions at the end read the same level
 * tables and pools, so a change to how a unit is picked has to be made in both places.
 */
#include <algorithm>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/meta/ItemController.h"
#include "game/meta/MissionController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/meta/TimeController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/SummonModel.h"
#include "game/state/UnitModel.h"

using SummonController::Entry;
using SummonController::IsStoryFarEnough;
using SummonController::Offer;
using SummonController::SummonResult;

namespace {

using Levels = SummonLevelConfigItem;
using Pool = SummonItemConfigItem;

SummonModel& Summons() { return GetPlayerModel<SummonModel>(); }

// What the level tables decide, before a unit is known. PickNearest may rewrite it, so read it
// again after that call.
struct Pull {
  ItemType type;  // a card or pieces
  RankType rank;
};

/// What a level has drawn lowers the chance of the same. Offers with the same rates share it. Those with rates of their
/// own have no say in it: else a legend that was paid for by itself would be taken off the calls for gems.
SummonedInLevel& DrawnBefore(const Offer& offer, const Levels& levels) {
  // A grade pickup uses rates shifted towards today's rank, so it keeps its own record even with
  // an ordinary level table.
  const bool hasOwnRates =
      levels.summon_level_type != SummonType::summon || offer.summon_type == SummonType::summon_grade_pickup;
  if (hasOwnRates) return Summons().GetSummon(offer.index_num);
  // The model is itself a record of draws, the shared one; GetSummon gives the record of one
  // offer.
  return Summons();
}

// One roll. Type and rank are both weighed by the counts as they were before this pull, and the
// pull is then added to them, so the next one in the same batch already feels it.
Pull Draw(const Offer& offer, const Levels::AttributeLevel& level, SummonedInLevel& before) {
  auto ranks = before.GetListRankSummoned();
  // The braces set all counts to zero first. The copy isn't bounded, so the list must not be
  // longer than this array.
  Levels::Drawn drawn{};
  std::copy(ranks.begin(), ranks.end(), drawn.begin());
  Pull pull{level.GetItemTypeByChance(level.level_upgrade_count, before.GetDictItemTypeSummoned()),
            level.GetRankByChangeWithGradeChange(SummonController::GetProbabilityGradeToday(offer),
                                                 level.level_upgrade_count, drawn)};
  before.AddSummonned(pull.type, pull.rank, 1);
  return pull;
}

/// After summon number `done`. A new level knows nothing of the one before it. The highest one never ends: it starts
/// over when it has lasted its own length.
void ForgetDrawn(const Levels& levels, int done, SummonedInLevel& drawn) {
  // The pull just made used the row for `done - 1`, the next one will use the row for `done`. Rows
  // are compared by address below, so both have to be references into the table; copies would look
  // like a new level each time.
  const auto &before = levels.GetAttributeLevelByCount(done - 1), &now = levels.GetAttributeLevelByCount(done);
  const int sinceItBegan = done - levels.GetCountPrevLevel(now.level);
  if (&before != &now || drawn.IsReachCount(std::min(sinceItBegan, int{now.level_upgrade_count})))
    drawn.ClearSummonData();
}

// `first` is the number of summons made before this batch. Each pull looks up its own level, so a
// batch may cross into the next: with `first` 98 and a level that begins at 100, the third pull of
// ten is the first from the new level.
std::vector<Pull> Draw(const Offer& offer, const Levels& levels, int first, int count) {
  SummonedInLevel& drawn = DrawnBefore(offer, levels);
  std::vector<Pull> pulls;
  for (int i = first; i < first + count; ++i) {
    pulls.push_back(Draw(offer, levels.GetAttributeLevelByCount(i), drawn));
    ForgetDrawn(levels, i + 1, drawn);
  }
  // The loop counts with `i`, so the stored total moves once, by the whole batch.
  Summons().AddSummonCount(count);
  return pulls;
}

/// The unit that is special today in this offer, or null: it comes at another rank, or more often than others.
struct Special {
  // The two are tied to different summon types, so at most one of them is set. Built once per
  // batch, it keeps the same special unit for all its pulls.
  explicit Special(const Offer& offer)
      : changesRank(SummonController::GetAttributeByGradeChange(offer)),
        comesOften(SummonController::ContainPickupUnit(offer) ? SummonController::GetPickupUnitToday(offer) : nullptr) {
  }

  const Entry *changesRank, *comesOften;
};

// Null when the pool has nothing of that type and rank which the story allows; PickNearest relies
// on that to go on searching.
const Entry* Pick(const Pool& pool, const Special& today, Pull pull) {
  if (today.changesRank)
    return pool.GetRandomItemGradeChange(*today.changesRank, pull.type, pull.rank, IsStoryFarEnough);
  if (today.comesOften)
    return pool.GetRandomItemPickup(pull.type, pull.rank, today.comesOften->pickup_step, IsStoryFarEnough);
  return pool.GetRandomItem(pull.type, pull.rank, IsStoryFarEnough);
}

/// Who has paid gets something: where the pool has nothing of the rank, it comes from the next lower one, or from the
/// next higher one when there is none below either. `pull` says what it became.
const Entry& PickNearest(const Pool& pool, const Special& today, Pull& pull) {
  auto drawn = static_cast<int>(pull.rank);
  auto lowest = static_cast<int>(RankType::common), highest = static_cast<int>(RankType::superlegend);
  // The order of the search. If ranks ran from 0 to 4 and 2 was drawn, it would be 2, 1, 0, 3, 4.
  // This needs the ranks to be consecutive numbers.
  std::vector<int> ranks;
  for (int rank = drawn; rank >= lowest; --rank) ranks.push_back(rank);
  for (int rank = drawn + 1; rank <= highest; ++rank) ranks.push_back(rank);
  // Both types are tried at a rank before the next rank, so a drawn card sooner becomes pieces of
  // its own rank than a card of another.
  ItemType other = pull.type == ItemType::unitcard ? ItemType::unitpiece : ItemType::unitcard;
  for (int rank : ranks)
    for (ItemType type : {pull.type, other})
      if (const Entry* entry = Pick(pool, today, {type, static_cast<RankType>(rank)})) {
        // The caller needs the type that was really found, since AddDrawn treats cards and pieces
        // differently.
        pull = {type, static_cast<RankType>(rank)};
        return *entry;
      }
  throw Error("the summon pool \"{}\" has nothing to give", pool.index_name);
}

// Amounts of the same item add up in one row, which keeps the entry that came first. An amount of
// 0 makes no row, so callers may pass one without a check.
void Add(SummonResult& result, const Entry* entry, const std::string& item, int64_t amount) {
  if (amount <= 0) return;
  if (!result.rewards.Contains(item)) result.rewards.Add(item, SummonController::SummonData{entry});
  result.rewards[item].value += amount;
}

// The player's collection doesn't change until Grant, so the result is asked too. Otherwise a card
// drawn twice in one batch would count as new twice.
bool IsNew(const SummonResult& result, const std::string& card) {
  return !result.rewards.Contains(card) &&
         !GetPlayerModel<UnitModel>().IsUnitCollected(GetRow<ItemConfig>(card).index_num);
}

/// A card is for a unit that the player doesn't have yet; every further one is worth pieces.
void AddDrawn(SummonResult& result, const Entry& entry, ItemType type) {
  auto [item, amount] = Pool::GetItemRef(entry, type);
  if (type != ItemType::unitcard) return Add(result, &entry, item, amount);
  // With an amount of 3 and 20 pieces per card, a new unit gives 1 card and 2 * 20 = 40 pieces; a
  // unit he has gives no card and 60 pieces.
  int cards = IsNew(result, item) ? std::min(amount, 1) : 0;
  Add(result, &entry, item, cards);
  Add(result, &entry, entry.item_unitpiece_index_ref, int64_t{amount - cards} * entry.item_unitpiece_index_ref_count);
}

/// The card of a unit that the player has is worth as many pieces as in the offer's pool.
void AddGift(SummonResult& result, const Pool& pool, const std::string& item, int64_t amount) {
  // Null for a gift that is neither a card nor pieces of this pool; such an item is added as it
  // is.
  const Entry* unit = FirstWhere(pool.attributes, [&](const Entry& entry) {
    return entry.item_unitcard_index_ref == item || entry.item_unitpiece_index_ref == item;
  });
  const bool isCard = unit && unit->item_unitcard_index_ref == item;
  if (isCard && !IsNew(result, item))
    return Add(result, unit, unit->item_unitpiece_index_ref, amount * unit->item_unitpiece_index_ref_count);
  Add(result, isCard ? nullptr : unit, item, amount);
}

/// The offer's gifts that are still to be had, up to `count`. Gives how many there were.
int AddGifts(SummonResult& result, const Offer& offer, const Pool& pool, int count) {
  // `i` is the place in the list of valid gifts, and the same number is used to ask and to claim,
  // so reordering that list would change which gifts count as taken. With `count` 1 and three open
  // gifts, the first is given and the others wait for later summons.
  int given = 0;
  auto gifts = offer.GetValidFixedRewards();
  for (int i = 0; i < static_cast<int>(gifts.size()) && given < count; ++i) {
    if (!SummonController::CanClaimFixedReward(offer.index_num, i)) continue;
    const auto& gift = *gifts[static_cast<size_t>(i)];
    AddGift(result, pool, gift.first_summon_item_ref, gift.first_summon_item_value);
    Summons().GetSummon(offer.index_num).ClaimFixedReward(i);
    ++given;
  }
  return given;
}

void Pay(const Offer& offer, const std::string& item, int64_t price) {
  ItemController::Cost(item, price, "Summon", EnumName(offer.summon_type));
}

// Here the items reach the player. The save comes last so that it includes the new total, the draw
// records, claimed gifts and advert use that were changed before.
void Grant(const SummonResult& result) {
  for (const auto& [item, data] : result.rewards) RewardController::Reward(item, static_cast<double>(data.value));
  Summons().Save();
}

// Statistics and missions, apart from the total that sets the summon level, which AddSummonCount
// moves.
void CountSummons(const Offer& offer, int count) {
  GetPlayerModel<StatisticModel>().summonCountRx += count;
  RewardController::AddModelUsed(GetPlayerModel<StatisticModel>());
  if (offer.summon_type == SummonType::summon_gold)
    MissionController::UpdateProgress(MissionType::summon_gold, count, false);
  if (offer.summon_type == SummonType::summon_gem)
    MissionController::UpdateProgress(MissionType::summon_gem, count, false);
}

/// `gifts` of them are in the result already.
void DrawInto(SummonResult& result, const Offer& offer, const Levels& levels, const Pool& pool, int count,
              int gifts = 0) {
  const Special today(offer);
  // The total is read before Draw raises it. Gifts are rolled for as well, so they move the level
  // and the draw records like other units.
  auto pulls = Draw(offer, levels, Summons().countRx.Get(), count);
  // The first rolls are dropped because gifts took their place: of 10 with 2 gifts, the last 8
  // become units. `gifts` must not exceed `count`, which AddGifts ensures.
  for (auto pull = pulls.begin() + gifts; pull != pulls.end(); ++pull) {
    const Entry& entry = PickNearest(pool, today, *pull);
    AddDrawn(result, entry, pull->type);
  }
}

// Throws for a level that the table lacks, rather than showing the chances of some other one.
const Levels::AttributeLevel& LevelOf(const Levels& levels, int level) {
  if (level == -1) return levels.GetAttributeLevelByCount(Summons().countRx.Get());
  if (const auto* found = levels.GetAttributeLevelByLevel(level)) return *found;
  throw Error("the summon \"{}\" has no level {}", levels.index_name, level);
}

// The weight of the rank divided by the row's total, so weights need not add up to 100. It is the
// rate of the table with today's special; what was drawn before has no part in it.
double ChanceOfRank(const Offer& offer, const Levels& levels, RankType rank, int level) {
  const auto& row = LevelOf(levels, level);
  return row.GetProbabilityByGradeChanges(SummonController::GetProbabilityGradeToday(offer), rank) /
         row.group_probability.TotalProbability();
}

}  // namespace

// Asks again whether it can be paid, so a caller's earlier check may be out of date. On refusal
// the result is empty and nothing has changed.
SummonResult SummonController::Summon(const Offer& detailCfg, int count, bool isWatchAds) {
  if (!CanSummon(detailCfg.index_num, count, isWatchAds)) return {};
  // Tables that lack something say so before anything is charged.
  const auto& levels = GetRow<SummonLevelConfig>(detailCfg.summon_level_ref);
  const auto& pool = GetRow<SummonItemConfig>(detailCfg.summon_reward_ref);
  SummonResult result;
  CountSummons(detailCfg, count);
  if (isWatchAds) {
    // An advert takes neither tickets nor a price. It starts the wait and uses up one of those
    // left.
    auto& record = Summons().GetSummon(detailCfg.index_num);
    record.SetLastTimeReceiveAd(TimeController::UtcNow());
    record.SubAdvertisementReceive(1);
  } else if (IsSummonCanCostTicket(detailCfg.index_num, count)) {
    // One ticket per unit, so 10 units take 10 tickets.
    result.useTicket = true;
    Pay(detailCfg, CurrencyTypeExtension::ToItemIndex(SummonTypeExt::ToCurrencyType(detailCfg.summon_type)), count);
  } else {
    auto [item, price] = detailCfg.GetCost(count);
    Pay(detailCfg, item, price);
  }
  // Gifts go in before the draws, so a drawn card that equals a gift turns into pieces.
  int gifts = AddGifts(result, detailCfg, pool, count);
  DrawInto(result, detailCfg, levels, pool, count, gifts);
  Grant(result);
  return result;
}

// `indexCost` picks the same place in five parallel lists: level table, pool, number of units,
// item and price. They are read without a bounds check, so a new option must be added to all five.
// Gifts aren't given here.
SummonResult SummonController::SummonGrade(const Offer& detailCfg, int indexCost) {
  if (!CanSummonGrade(detailCfg, indexCost)) return {};
  auto option = static_cast<size_t>(indexCost);
  const auto& options = detailCfg.attribute;
  const auto& levels = GetRow<SummonLevelConfig>(options.summon_select_grade_refs[option]);
  const auto& pool = GetRow<SummonItemConfig>(options.summon_select_refs[option]);
  SummonResult result;
  CountSummons(detailCfg, options.summon_values[option]);
  Pay(detailCfg, options.summon_item_refs[option], options.summon_item_cots[option]);
  DrawInto(result, detailCfg, levels, pool, options.summon_values[option]);
  Grant(result);
  return result;
}

// Adds 1 to the summon total, but goes past CountSummons and the draw records, since nothing is
// rolled.
SummonResult SummonController::SummonSelected(const Offer& detailCfg, int indexCost, const Entry& chosen) {
  if (!CanSummonGrade(detailCfg, indexCost)) return {};
  auto option = static_cast<size_t>(indexCost);
  const auto& pool = GetRow<SummonItemConfig>(detailCfg.attribute.summon_select_refs[option]);
  // Compared by address: `chosen` must be the pool's own entry, as a copy with equal contents is
  // refused with an empty result.
  if (!FirstWhere(pool.attributes, [&](const Entry& entry) { return &entry == &chosen; })) return {};
  SummonResult result;
  AddDrawn(result, chosen, ItemType::unitcard);
  Pay(detailCfg, detailCfg.attribute.summon_item_refs[option], detailCfg.attribute.summon_item_cots[option]);
  Summons().AddSummonCount(1);
  Grant(result);
  return result;
}

void SummonController::LogGains(const Offer& detailCfg, const SummonResult& result, const std::string& u_ad_id) {
  for (const auto& [item, data] : result.rewards)
    CloudServicesController::LogEventResourceItem({.item = item,
                                                   .amount = data.value,
                                                   .resource_result = "Summon",
                                                   .reason = "Summon",
                                                   .reason_detail = EnumName(detailCfg.summon_type),
                                                   .u_ad_id = u_ad_id});
}

// An entry without a story condition passes. Reaching exactly the required place is enough.
bool SummonController::IsStoryFarEnough(const Entry& entry) {
  return entry.conditionType != SummonConditionType::mode_story_clear ||
         StageController::GetLocationValue(PartType::mode_story) >= entry.FormatConditionValueAsStage().Location();
}

// With a weight of 3 for cards and 1 for pieces, a card has 3 / 4 = 0.75.
double SummonController::GetProbabilityOfGroup(const Offer& detailCfg, bool isCard, int customizeLevel) {
  const auto& group = LevelOf(GetRow<SummonLevelConfig>(detailCfg.summon_level_ref), customizeLevel).group_probability;
  return group.GetGroupProbability(isCard) / (group.GetGroupProbability(true) + group.GetGroupProbability(false));
}
double SummonController::GetProbabilityOfRank(const Offer& detailCfg, RankType rankType, int customizeLevel) {
  return ChanceOfRank(detailCfg, GetRow<SummonLevelConfig>(detailCfg.summon_level_ref), rankType, customizeLevel);
}

// Adds up over the pool's entries, as several may give the same item. For the chance in one whole
// draw, multiply by GetProbabilityOfGroup, since type and rank are rolled separately.
double SummonController::GetProbabilityPerItem(const Offer& detailCfg, const std::string& item_ref, int customizeLevel,
                                               int indexCost) {
  // For -1 this is a huge number, but it is used only when a price was given; `at` then throws if
  // it is out of range.
  auto option = static_cast<size_t>(indexCost);
  const auto& options = detailCfg.attribute;
  const auto& levels = GetRow<SummonLevelConfig>(indexCost == -1 ? detailCfg.summon_level_ref
                                                                 : options.summon_select_grade_refs.at(option));
  const auto& pool =
      GetRow<SummonItemConfig>(indexCost == -1 ? detailCfg.summon_reward_ref : options.summon_select_refs.at(option));
  const Special today(detailCfg);
  const Entry* changesRank = today.changesRank;
  bool isCard = IsOneOf(GetRow<ItemConfig>(item_ref).item_type, {ItemType::unitcard, ItemType::towercard});
  double chance = 0;
  for (const Entry* entry : pool.GetAttributes()) {
    if (Pool::GetItemRef(*entry, isCard ? ItemType::unitcard : ItemType::unitpiece).first != item_ref) continue;
    if (entry != changesRank && !IsStoryFarEnough(*entry)) continue;
    // The unit with a changed rank counts at the rank it has today, and the line above lets it
    // through whatever the story.
    RankType rank =
        entry == changesRank ? UnitForceChanceRateTypeExt::ToRankType(entry->unit_pickup_change_grade) : entry->Rank();
    int items = changesRank ? pool.GetCountOfItemsByGradeChange(*changesRank, isCard, rank, IsStoryFarEnough)
                            : pool.GetCountOfItems(isCard, rank, IsStoryFarEnough);
    // One that comes often counts as more than one.
    double bonus =
        today.comesOften && today.comesOften->Rank() == rank ? today.comesOften->unit_pickup_rate_per / 100.0 : 0;
    // Of 4 units of a rank, one favoured by 100 percent has bonus 1 and weight 2, so its share is
    // 2 / 5 and the others have 1 / 5 each. The lower bound of 1 prevents a division by zero when
    // no item is counted.
    double weight = entry == today.comesOften ? 1 + bonus : 1;
    chance += ChanceOfRank(detailCfg, levels, rank, customizeLevel) * weight / std::max(1.0, items + bonus);
  }
  return chance;
}
