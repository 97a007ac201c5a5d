#pragma once
#include <cstdint>
#include <utility>

#include "game/data/StagePoint.h"

/// A stage as one number, in digits PPCCSSS: part 2, chapter 3, stage 15 is 203015.
namespace StageUtils {

/// A stage above 999 runs into the chapter's digits.
constexpr int32_t GetLocation(int32_t part, int32_t chapter, int32_t stage) {
  return part % 100 * 100000 + chapter % 100 * 1000 + stage;
}
constexpr int32_t GetLocation(const StagePoint& data) { return GetLocation(data.part, data.chapter, data.stage); }

constexpr int32_t GetPart(int32_t location) { return location / 100000 % 100; }
constexpr int32_t GetChapter(int32_t location) { return location / 1000 % 100; }
constexpr int32_t GetStage(int32_t location) { return location % 1000; }
constexpr StagePoint GetLocation(int32_t location) {
  return {GetPart(location), GetChapter(location), GetStage(location)};
}

/// Stands for the whole chapter.
constexpr int32_t GetLocationWithPartChapter(int32_t part, int32_t chapter) { return GetLocation(part, chapter, 0); }
/// Another number, with the chapter in the last digits: the functions above can't take it apart.
constexpr int32_t GetLocationPartChapter(int32_t part, int32_t chapter) { return part % 100 * 100000 + chapter % 100; }
constexpr std::pair<int32_t, int32_t> GetLocationPartChapter(int32_t location) {
  return {GetPart(location), GetChapter(location)};
}

/// The number of a part or chapter within that of its table row.
constexpr int32_t GetFormatIndexNum(int32_t index_num) { return index_num % 100; }

}  // namespace StageUtils
