#pragma once
#include <string>
#include <vector>

/// A stage by its numbers; in the tables they stand with commas between them.
struct StagePoint {
  int part = 0, chapter = 0, stage = 0;

  /// Throws when `text` is something else.
  static StagePoint Parse(const std::string& text);
  /// Grows along the story: part 2, chapter 3, stage 4 is 203004.
  int Location() const;
  friend bool operator==(const StagePoint&, const StagePoint&) = default;
};

/// Whole numbers with commas between them. Throws when the first `count` aren't there; more are fine.
std::vector<int> ParseInts(const std::string& text, size_t count);
