#include "game/data/SummonLevelConfig.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "game/base/StaticUtilsRandom.h"
#include "game/data/Match.h"

using Level = SummonLevelConfigItem::AttributeLevel;
using Probability = SummonLevelConfigItem::GroupProbability;
using Rates = SummonLevelConfigItem::Rates;
using Drawn = SummonLevelConfigItem::Drawn;

namespace {

/// A level is like a bag with as many lots as it has summons. An outcome that is due 2.3 of them has 2 and, in 30 of
/// 100 bags, a third: which bag this is shows only in what comes out of it. So every single draw has the chance that
/// the rates say, also that of an outcome which is due less than one lot.
///
/// Gives how many lots of each are left on average in the bags that can have given what was `drawn`. When none can, the
/// draws came from other rates, and a new bag begins.
template <size_t N>
std::array<float, N> LotsLeft(const std::array<float, N>& rates, int32_t lots, const std::array<int32_t, N>& drawn) {
  const double total = std::accumulate(rates.begin(), rates.end(), 0.0);
  std::array<double, N> due, border;  // an outcome's lots lie between its border and the one before it
  for (size_t i = 0; i < N; ++i) {
    due[i] = rates[i] / total * lots;
    border[i] = due[i] + (i == 0 ? 0 : border[i - 1]);
  }
  // Bags differ in where the first lot begins; between two of these shifts they are alike.
  std::vector<double> shifts{0, 1};
  for (double end : border) shifts.push_back(1 - (end - std::floor(end)));
  std::sort(shifts.begin(), shifts.end());

  std::array<double, N> left{};
  double all = 0;
  for (size_t bag = 1; bag < shifts.size(); ++bag) {
    const double shift = (shifts[bag - 1] + shifts[bag]) / 2;
    double weight = shifts[bag] - shifts[bag - 1];
    std::array<double, N> rest;
    for (size_t i = 0; i < N; ++i) {
      const double held = std::floor(border[i] + shift) - std::floor(border[i] - due[i] + shift);
      const double least = std::floor(due[i]);
      rest[i] = held - drawn[i];
      if (rest[i] < 0)
        weight = 0;
      else if (held > least && drawn[i] <= least)
        weight *= held / rest[i];  // the more there are, the sooner some come
    }
    for (size_t i = 0; i < N; ++i) left[i] += weight * rest[i];
    all += weight;
  }
  constexpr double rounding = 1e-6;
  std::array<float, N> answer;
  for (size_t i = 0; i < N; ++i) answer[i] = static_cast<float>(all > rounding ? left[i] / all : due[i]);
  bool isEmpty = std::ranges::all_of(answer, [](float lot) { return lot <= 0; });
  return isEmpty ? rates : answer;
}

RankType RankByWeight(const Rates& weights) {
  return Level::GetRankByIndex(
      static_cast<int32_t>(IEnumerableExtensions::RandomIndexByWeight(weights, [](float weight) { return weight; })));
}

}  // namespace

float Probability::TotalProbability() const { return std::accumulate(detail_rates.begin(), detail_rates.end(), 0.f); }

Rates Probability::GetProbabilities(int32_t summon_count_level_up, const Drawn& lSummoned) const {
  return LotsLeft(detail_rates, summon_count_level_up, lSummoned);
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
  return LotsLeft(GetBaseProbabilitiesWithPickupGradeChanges(today), summon_count_level_up, lSummoned);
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
  auto count = [&](ItemType type) {
    const int32_t* drawn = dicSummoned.Find(type);
    return drawn ? *drawn : 0;
  };
  std::array rates{group_probability.unitcard_group_rate, group_probability.unitpiece_group_rate};
  std::array weights =
      LotsLeft(rates, summon_count_level_up, std::array{count(ItemType::unitcard), count(ItemType::unitpiece)});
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
