#pragma once
#include <string>
#include <string_view>

#include "game/data/Enums.h"

namespace StaticUtils {

/// Below, equal to or above 0 as the first version is. A missing component is lower than any: 1.2 is below 1.2.0.
int CompareVersion(std::string_view first, std::string_view second);
std::string IncreaseVersion(std::string_view version, VersionComponent component);

}  // namespace StaticUtils
