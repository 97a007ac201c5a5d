#pragma once
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/core/Template.h"

// What a map shows changes with every chapter, but its objects stay: hidden ones are used again.

/// Copies by their number: the stages of a map and the dots between them. The n-th object of a map is always the same.
class CopiesByNumber {
 public:
  /// Moves it below `parent`. Whoever takes it shows it.
  Object& Take(const Template& pattern, Object& parent, int number);
  void HideAll();

 private:
  std::vector<Ref<Object>> copies_;
};

/// Copies by what they show, which is costly to set up: the bosses on a map. Only hidden ones are given again.
class CopiesByKey {
 public:
  /// In the middle of `parent`, and shown.
  Object& Take(const Template& pattern, Object& parent, const std::string& key);
  void HideAll();

 private:
  OrderedMap<std::string, std::vector<Ref<Object>>> copies_;
};
