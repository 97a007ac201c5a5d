#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// A stage by its numbers; in the tables they stand with commas between them.
struct StagePoint {
  int32_t part = 0, chapter = 0, stage = 0;

  /// Throws when `text` is something else.
  static StagePoint Parse(const std::string& text);
  /// Grows along the story (see StageUtils).
  int32_t Location() const;
  friend bool operator==(const StagePoint&, const StagePoint&) = default;
};

/// The texts between the commas. Throws when there are fewer than `count`.
std::vector<std::string> ParseList(const std::string& text, size_t count);
/// Whole numbers with commas between them; any beyond the first `count` aren't read.
std::vector<int32_t> ParseInts(const std::string& text, size_t count);
