/*
 * Compares version texts and counts them up. Both public functions split the text with
 * VersionParts, which throws on malformed input. IncreaseVersion needs three components at least,
 * while a comparison is content with two.
 */
#include "game/services/Version.h"

#include <array>

#include "engine/base/Log.h"
#include "game/base/StaticUtilsConvert.h"

namespace {

/// Major, minor, build and revision; -1 for each that is missing.
std::array<int, 4> VersionParts(std::string_view version) {
  std::array<int, 4> parts{-1, -1, -1, -1};
  size_t count = 0, start = 0;
  while (count < 4) {
    size_t dot = version.find('.', start);
    parts[count++] = StaticUtils::StringToInt(version.substr(start, dot - start));
    if (parts[count - 1] < 0) break;
    // "1.2" gives {1, 2, -1, -1}. "7" has too few parts, and a fifth part leaves the loop with a
    // dot still to come, so both throw.
    if (dot == std::string_view::npos && count >= 2) return parts;
    if (dot == std::string_view::npos) break;
    start = dot + 1;
  }
  throw Error("\"{}\" is no version", version);
}

}  // namespace

int StaticUtils::CompareVersion(std::string_view first, std::string_view second) {
  auto a = VersionParts(first), b = VersionParts(second);
  // Compares from the left and by number: 1.10 is above 1.9.
  return a < b ? -1 : a > b ? 1 : 0;
}

std::string StaticUtils::IncreaseVersion(std::string_view version, VersionComponent component) {
  auto [major, minor, build, revision] = VersionParts(version);
  if (build < 0) throw Error("\"{}\" has no build number", version);
  switch (component) {
    case VersionComponent::Major:
      // Lower components start again: 1.4.7 becomes 2.0.0, 1.5.0 or 1.4.8. A revision is dropped.
      return fmt::format("{}.0.0", major + 1);
    case VersionComponent::Minor:
      return fmt::format("{}.{}.0", major, minor + 1);
    case VersionComponent::Build:
      return fmt::format("{}.{}.{}", major, minor, build + 1);
    default:
      return fmt::format("{}.{}.{}", major, minor, build);
  }
}
