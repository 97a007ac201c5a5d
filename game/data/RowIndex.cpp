#include "game/data/RowIndex.h"

#include <bit>
#include <functional>

uint64_t RowIndex::HashPart(std::string_view text) { return std::hash<std::string_view>()(text); }

void RowIndex::Link() {
  first_.assign(std::bit_ceil(entries_.size() + 1), -1);
  for (size_t i = entries_.size(); i-- > 0;) {  // from behind, so that the first row stands in front
    int32_t& first = first_[entries_[i].hash & (first_.size() - 1)];
    entries_[i].next = first;
    first = static_cast<int32_t>(i);
  }
}
