#include "game/data/SummonLevelConfig.h"

#include <numeric>

#include "game/app/StaticUtilsRandom.h"
#include "game/data/Match.h"

using Level = SummonLevelConfigItem::AttributeLevel;
using Probability = SummonLevelConfigItem::GroupProbability;
using Rates = SummonLevelConfigItem::Rates;
using Drawn = SummonLevelConfigItem::Drawn;

namespace {

/// What is left of an outcome's share of the summons of a level: `drawn` of them came before.
float QuotaWeight(float rate, float total, int32_t summons, int32_t drawn) {
  return std::max(rate / total * static_cast<float>(summons) - static_cast<float>(drawn), 0.f);
}

Rates QuotaWeights(const Rates& rates, float total, int32_t summons, const Drawn& drawn) {
  Rates weights;
  for (size_t i = 0; i < rates.size(); ++i) weights[i] = QuotaWeight(rates[i], total, summons, drawn[i]);
  return weights;
}

RankType RankByWeight(const Rates& weights) {
  return Level::GetRankByIndex(
      static_cast<int32_t>(IEnumerableExtensions::RandomIndexByWeight(weights, [](float weight) { return weight; })));
}

}  // namespace

float Probability::TotalProbability() const { return std::accumulate(detail_rates.begin(), detail_rates.end(), 0.f); }

Rates Probability::GetProbabilities(int32_t summon_count_level_up, const Drawn& lSummoned) const {
  return QuotaWeights(detail_rates, TotalProbability(), summon_count_level_up, lSummoned);
}

Rates Probability::GetBaseProbabilitiesWithPickupGradeChanges(const PickupGrade& today) const {
  Rates rates = detail_rates;
  if (!RankTypeExtensions::IsUnitRank(today.rank)) return rates;
  float& raised = rates[static_cast<size_t>(Level::GetIndexByRank(today.rank))];
  float bonus = raised * static_cast<float>(today.percent) / 100;
  raised += bonus;
  rates[0] -= bonus;  // the common rank pays for it
  return rates;
}

Rates Probability::GetProbabilitiesWithGradeChanges(const PickupGrade& today, int32_t summon_count_level_up,
                                                    const Drawn& lSummoned) const {
  return QuotaWeights(GetBaseProbabilitiesWithPickupGradeChanges(today), TotalProbability(), summon_count_level_up,
                      lSummoned);
}

RankType Level::GetRankByIndex(int32_t index) {
  if (index < 0 || index >= COUNT) return RankType::none;
  return static_cast<RankType>(static_cast<int32_t>(RankType::common) + index);
}
int32_t Level::GetIndexByRank(RankType type) {
  if (!RankTypeExtensions::IsUnitRank(type)) type = RankType::rare;
  return static_cast<int32_t>(type) - static_cast<int32_t>(RankType::common);
}
float Level::GetProbabilityByRank(RankType rankType) const {
  return group_probability.detail_rates[static_cast<size_t>(GetIndexByRank(rankType))];
}
float Level::GetProbabilityByGradeChanges(const PickupGrade& today, RankType rankType) const {
  return group_probability.GetBaseProbabilitiesWithPickupGradeChanges(
      today)[static_cast<size_t>(GetIndexByRank(rankType))];
}

ItemType Level::GetItemTypeByChance(int32_t summon_count_level_up,
                                    const OrderedMap<ItemType, int32_t>& dicSummoned) const {
  float cards = group_probability.unitcard_group_rate, pieces = group_probability.unitpiece_group_rate;
  auto weight = [&](ItemType type, float rate) {
    const int32_t* drawn = dicSummoned.Find(type);
    return QuotaWeight(rate, cards + pieces, summon_count_level_up, drawn ? *drawn : 0);
  };
  std::array weights{weight(ItemType::unitcard, cards), weight(ItemType::unitpiece, pieces)};
  return IEnumerableExtensions::RandomIndexByWeight(weights, [](float w) { return w; }) == 0 ? ItemType::unitcard
                                                                                             : ItemType::unitpiece;
}
RankType Level::GetRankByChance(int32_t summon_count_level_up, const Drawn& lSummoned) const {
  return RankByWeight(group_probability.GetProbabilities(summon_count_level_up, lSummoned));
}
RankType Level::GetRankByChangeWithGradeChange(const PickupGrade& today, int32_t summon_count_level_up,
                                               const Drawn& lSummoned) const {
  return RankByWeight(group_probability.GetProbabilitiesWithGradeChanges(today, summon_count_level_up, lSummoned));
}

std::vector<const Level*> SummonLevelConfigItem::attributes() const {
  std::vector<const Level*> used;
  for (const AttributeLevel& level : _attributes)
    if (level.output_csv_data == OutputDataType::output) used.push_back(&level);
  return used;
}
std::pair<int32_t, int32_t> SummonLevelConfigItem::Levels() const {
  return RangeOf(attributes(), index_name, [](const AttributeLevel* level) { return level->level; });
}

const Level* SummonLevelConfigItem::GetAttributeLevelByLevel(int32_t level) const {
  return FirstWhere(_attributes, [&](const AttributeLevel& attribute) {
    return attribute.level == level && attribute.output_csv_data == OutputDataType::output;
  });
}

const Level& SummonLevelConfigItem::GetAttributeLevelByCount(int32_t amount) const {
  int32_t highest = MAX_LEVEL();
  int64_t running = 0;
  for (const AttributeLevel* level : attributes()) {
    running += level->level_upgrade_count;
    if (amount < running || level->level >= highest) return *level;
  }
  throw Error("the summon \"{}\" has no levels", index_name);
}

int32_t SummonLevelConfigItem::GetCountPrevLevel(int32_t level) const {
  int32_t summons = 0;
  for (const AttributeLevel* attribute : attributes())
    if (attribute->level < level) summons += attribute->level_upgrade_count;
  return summons;
}
