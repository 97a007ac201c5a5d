/*
 * Turns text with commas into a list, into numbers and into a stage, each step building on the one
 * before.
 */
#include "game/data/StagePoint.h"

#include "engine/base/Log.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/data/StageUtils.h"

std::vector<std::string> ParseList(const std::string& text, size_t count) {
  std::vector<std::string> parts = StaticUtils::Split(text, ',');
  // Too many parts are fine here, too few are not.
  if (parts.size() < count) throw Error("\"{}\" has fewer than {} parts", text, count);
  return parts;
}

std::vector<int32_t> ParseInts(const std::string& text, size_t count) {
  std::vector<int32_t> numbers;
  std::vector<std::string> parts = ParseList(text, count);
  // Indexing is in range because ParseList has thrown if there were fewer than count parts.
  for (size_t i = 0; i < count; ++i) numbers.push_back(StaticUtils::StringToInt(parts[i]));
  return numbers;
}

StagePoint StagePoint::Parse(const std::string& text) {
  // "2,3,15" becomes part 2, chapter 3, stage 15.
  auto numbers = ParseInts(text, 3);
  return {numbers[0], numbers[1], numbers[2]};
}

int32_t StagePoint::Location() const { return StageUtils::GetLocation(*this); }
