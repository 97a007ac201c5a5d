#pragma once
#include <cstdint>

/// The arithmetic that tables, battles and prices share. Nothing is rounded here.
namespace Formula {

/// What grows with a level: `init` at level 0 and `add` more for each.
constexpr double GetInitAddValue(double init_value, double add_value, int32_t level) {
  return level * add_value + init_value;
}

}  // namespace Formula
