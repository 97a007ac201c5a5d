#pragma once
#include <cstdint>
#include <string>

/// What the player holds of each item, wherever it is kept.
namespace ItemController {

/// 0 for things that are not held as amounts. Throws when there is no such item.
int64_t GetAmount(const std::string& itemRef);
inline bool IsEnoughItem(const std::string& item_ref, int64_t valRequire) { return GetAmount(item_ref) >= valRequire; }

}  // namespace ItemController
