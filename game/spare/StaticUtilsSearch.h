#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Log.h"
#include "engine/core/RxList.h"

/// Searches over lists.
namespace StaticUtils {

/// The first one that matches, of a vector or an RxList; null when there is none.
template <class List, class Match>
auto Find(List&& arr, Match match) {
  auto found = std::find_if(arr.begin(), arr.end(), match);
  return found == arr.end() ? nullptr : &*found;
}
template <class T, class Match>
std::optional<T> FindStruct(const std::vector<T>& arr, Match match) {
  const T* found = Find(arr, match);
  return found ? std::optional<T>(*found) : std::nullopt;
}
template <class List, class Match>
bool Exists(const List& arr, Match match) {
  return Find(arr, match) != nullptr;
}
/// -1 when it isn't there. Not-a-number equals itself.
template <class T>
int IndexOf(const std::vector<T>& arr, const T& item) {
  auto found =
      std::find_if(arr.begin(), arr.end(), [&](const T& one) { return one == item || (one != one && item != item); });
  return found == arr.end() ? -1 : static_cast<int>(found - arr.begin());
}
/// How many there were.
template <class T, class Match>
int RemoveAll(RxList<T>& arr, Match match) {
  int removed = 0;
  for (size_t i = arr.size(); i-- > 0;)
    if (i < arr.size() && match(arr[i])) {
      arr.RemoveAt(i);
      ++removed;
    }
  return removed;
}
/// The one with the largest value; of equal ones the first.
template <class T, class Value>
const T& FindMax(const std::vector<T>& l, Value aggerateValue) {
  if (l.empty()) throw Error("there is no largest of nothing");
  return *std::max_element(l.begin(), l.end(),
                           [&](const T& a, const T& b) { return aggerateValue(a) < aggerateValue(b); });
}
/// Pieces of `sz` elements; the last one holds the rest.
template <class T>
std::vector<std::vector<T>> Split(const std::vector<T>& l, size_t sz) {
  std::vector<std::vector<T>> pieces;
  for (const T& item : l) {
    if (pieces.empty() || pieces.back().size() == sz) pieces.emplace_back();
    pieces.back().push_back(item);
  }
  return pieces;
}

}  // namespace StaticUtils
