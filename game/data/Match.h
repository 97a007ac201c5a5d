#pragma once
#include <algorithm>
#include <initializer_list>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Log.h"

/// What stands beside `value` in the table, or `others`.
template <class From, class To>
To Match(From value, std::initializer_list<std::pair<From, To>> table, To others) {
  for (const auto& [from, to] : table)
    if (from == value) return to;
  return others;
}

template <class T>
bool IsOneOf(T value, std::initializer_list<T> all) {
  return std::find(all.begin(), all.end(), value) != all.end();
}

template <NamedEnum E>
[[noreturn]] void NoMatch(E value) {
  throw Error("nothing matches {} {}", EnumInfo<E>::name, EnumName(value));
}

template <class List, class T>
bool Contains(const List& list, const T& value) {
  return std::find(std::begin(list), std::end(list), value) != std::end(list);
}
/// False when it was there already.
template <class T>
bool AddOnce(std::vector<T>& list, const std::type_identity_t<T>& item) {
  if (Contains(list, item)) return false;
  list.push_back(item);
  return true;
}

/// The first element that passes the test, or null.
template <class List, class Test>
auto FirstWhere(const List& list, Test test) -> decltype(&*list.begin()) {
  auto found = std::find_if(list.begin(), list.end(), test);
  return found == list.end() ? nullptr : &*found;
}

/// The lowest and the highest of what `value` says of the elements that pass the test. Throws when there is none.
template <class List, class Test, class Value>
std::pair<int32_t, int32_t> RangeOf(const List& list, std::string_view owner, Test test, Value value) {
  bool any = false;
  std::pair<int32_t, int32_t> range;
  for (const auto& element : list) {
    if (!test(element)) continue;
    int32_t number = value(element);
    range = any ? std::pair(std::min(range.first, number), std::max(range.second, number)) : std::pair(number, number);
    any = true;
  }
  if (!any) throw Error("\"{}\" has nothing that could say how far it goes", owner);
  return range;
}
template <class List, class Value>
std::pair<int32_t, int32_t> RangeOf(const List& list, std::string_view owner, Value value) {
  return RangeOf(list, owner, [](const auto&) { return true; }, value);
}
