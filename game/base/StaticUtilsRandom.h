#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Random.h"

/// Choices by chance in anything that can be walked. An element of weight 0 or less is only chosen when all are so:
/// then it is the first.
namespace IEnumerableExtensions {

/// 0 for nothing to choose from.
template <class Sequence, class Weight>
size_t RandomIndexByWeight(const Sequence& sequence, Weight weight) {
  std::vector<double> weights;
  for (const auto& element : sequence) weights.push_back(weight(element));
  return Chance().Weighted(weights);
}

/// Null for nothing to choose from.
template <class Sequence, class Weight>
auto RandomElementByWeight(const Sequence& sequence, Weight weight) -> decltype(&*std::begin(sequence)) {
  size_t index = RandomIndexByWeight(sequence, weight);
  for (const auto& element : sequence)
    if (index-- == 0) return &element;
  return nullptr;
}

}  // namespace IEnumerableExtensions

namespace IListExtentions {

/// An empty list gives the empty value.
template <class List>
typename List::value_type RandomElement(const List& list) {
  size_t index = static_cast<size_t>(Chance().NextInt(0, static_cast<int>(list.size())));
  return list.empty() ? typename List::value_type{} : list[index];
}

template <class List>
void Swap(List& list, size_t a, size_t b) {
  std::swap(list[a], list[b]);
}

template <class T>
void Shuffle(std::vector<T>& list) {
  Chance().Shuffle(list);
}

}  // namespace IListExtentions

namespace StaticUtils {

/// Throws when no kind of character is allowed.
std::string RandomAnUID(int length, bool hasNumber, bool hasLowercase, bool hasUppercase);
/// For what decides nothing: how often a save is written must not change a seeded battle.
std::string RandomAByteArray(int length);

}  // namespace StaticUtils
