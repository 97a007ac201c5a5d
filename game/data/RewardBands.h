#pragma once
#include <limits>

#include "engine/base/OrderedMap.h"
#include "game/data/Match.h"

// What the reward tables of the infinite and the endless mode share.

/// The first band that holds the rank, or null.
template <class Bands>
auto BandOfRank(const Bands& bands, int64_t rank) {
  return FirstWhere(bands, [&](const auto& band) {
    return band.rank_receive_reward_min <= rank && rank <= band.rank_receive_reward_max;
  });
}

/// The items with their amounts, equal ones added up and held at what a holding can be.
template <class Band>
OrderedMap<std::string, int32_t> RewardsOf(const Band& band) {
  constexpr int64_t most = std::numeric_limits<int32_t>::max();
  OrderedMap<std::string, int64_t> sums;
  for (size_t i = 0; i < band.reward_item_refs.size(); ++i) {
    int64_t& sum = sums[band.reward_item_refs[i]];
    sum = std::min<int64_t>(sum + std::min<int64_t>(band.reward_item_values[i], most), most);
  }
  OrderedMap<std::string, int32_t> rewards;
  for (const auto& [item, amount] : sums) rewards.Add(item, static_cast<int32_t>(amount));
  return rewards;
}
