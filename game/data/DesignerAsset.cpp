/*
 * Keeps loaded assets by address and type, so one address read as two types has two entries.
 */
#include "game/data/DesignerAsset.h"

#include <map>
#include <typeindex>

namespace {

std::map<std::pair<std::string, std::type_index>, std::shared_ptr<void>> assets;

}  // namespace

std::shared_ptr<void> detail::FindAsset(const std::string& address, const std::type_info& type,
                                        const std::function<std::shared_ptr<void>()>& read) {
  std::pair key{address, std::type_index(type)};
  if (auto found = assets.find(key); found != assets.end()) return found->second;
  // If read throws, no entry is made and the next call tries again.
  return assets[key] = read();
}

// Drops only the cache's share; assets held elsewhere live on.
void ForgetAssets() { assets.clear(); }
