#pragma once
#include <algorithm>

/// Small operations on maps, for totals, caches and groups. An absent key counts as holding 0.
namespace DictionaryExtensions {

template <class Map, class V>
void AddOrSet(Map& map, const typename Map::key_type& key, V&& value) {
  map[key] = std::forward<V>(value);
}
/// Each entry of `other`, in its order.
template <class Map>
void AddOrSet(Map& map, const Map& other) {
  for (const auto& [key, value] : other) AddOrSet(map, key, value);
}
template <class Map>
void AddOrUpdate(Map& map, const typename Map::key_type& key, typename Map::mapped_type more) {
  map[key] += more;
}
template <class Map>
void AddOrSetMax(Map& map, const typename Map::key_type& key, typename Map::mapped_type value) {
  auto& stored = map[key];
  stored = std::max(stored, value);
}
/// What is stored; an absent key first gets the default.
template <class Map>
typename Map::mapped_type& GetOrDefault(Map& map, const typename Map::key_type& key,
                                        typename Map::mapped_type value = {}) {
  size_t before = map.size();
  auto& stored = map[key];
  if (map.size() != before) stored = std::move(value);
  return stored;
}

}  // namespace DictionaryExtensions
