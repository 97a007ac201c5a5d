/*
 * Looks up item rows by currency, name or number, and gathers lists of them by type, content or
 * rank. Lookups by name or number first ask two maps that Remember fills and OnFilling empties;
 * the lookup by currency goes round both. The lists are filtered from the table afresh on each
 * call.
 */
#include "game/data/ItemConfig.h"

#include <algorithm>

#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"

const ItemConfigItem* ItemConfig::GetConfig(CurrencyType type) const {
  return byNameAlone_(*this, CurrencyTypeExtension::ToItemIndex(type));
}

const ItemConfigItem* ItemConfig::GetConfig(const std::string& index_name, Flag data_type) const {
  // NONE_STR stands for no reference, so it is answered before the map or the table is asked.
  if (index_name == NONE_STR) return nullptr;
  auto cached = cacheItemConfigByIndex_.find(index_name);
  return cached != cacheItemConfigByIndex_.end() ? cached->second : Remember(byName_(*this, index_name, data_type));
}

const ItemConfigItem* ItemConfig::GetConfig(int32_t index_num, Flag data_type) const {
  auto cached = cacheItemConfigByIndexNum_.find(index_num);
  return cached != cacheItemConfigByIndexNum_.end() ? cached->second : Remember(byNumber_(*this, index_num, data_type));
}

// Enters a found row under both its keys, so a search by number also speeds up the next one by
// name. Null is passed on without an entry, so a key that isn't found is searched for again each
// time.
const ItemConfigItem* ItemConfig::Remember(const Item* found) const {
  if (found) {
    // The key is a string_view, so it must look at the row's own name and not at the caller's
    // string, which may be gone after the call.
    cacheItemConfigByIndex_[found->index_name] = found;
    cacheItemConfigByIndexNum_[found->index_num] = found;
  }
  return found;
}

void ItemConfig::OnFilling() {
  // Both maps point into the rows, so no entry may outlive a refill of the table.
  cacheItemConfigByIndex_.clear();
  cacheItemConfigByIndexNum_.clear();
}

std::vector<const ItemConfigItem*> ItemConfig::GetConfigs(ContentType content_type, ItemType item_type,
                                                          Flag data_type) const {
  return Where([&](const Item& item) {
    return item.content_type == content_type && item.item_type == item_type && item.output_csv_data == data_type;
  });
}
std::vector<const ItemConfigItem*> ItemConfig::GetConfigs(ItemType item_type, Flag data_type) const {
  return Where([&](const Item& item) { return item.item_type == item_type && item.output_csv_data == data_type; });
}

std::vector<RankType> ItemConfig::GetRankTypes(ItemType itemType, Flag data_type) const {
  std::vector<RankType> ranks;
  for (const Item* item : GetConfigs(itemType, data_type))
    if (!IsOneOf(item->content_type, {ContentType::enemy, ContentType::mode_event, ContentType::mode_frozen}))
      ranks.push_back(item->rank);
  // Sorting has to come first because std::unique drops only equal neighbours: 2, 1, 2 becomes 1,
  // 2, 2 and then 1, 2.
  std::sort(ranks.begin(), ranks.end());
  ranks.erase(std::unique(ranks.begin(), ranks.end()), ranks.end());
  return ranks;
}

std::vector<const ItemConfigItem*> ItemConfig::GetConfigWithRanks(ItemType itemType, RankType rankType,
                                                                  Flag data_type) const {
  return Where([&](const Item& item) {
    return item.item_type == itemType && item.rank == rankType && item.output_csv_data == data_type;
  });
}
