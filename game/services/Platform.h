#pragma once
#include <string>

#include "game/data/Enums.h"

/// What the machine and this build say about themselves.
namespace Platform {

/// Always three numbers: a missing one would count as lower than any.
inline constexpr const char* version = "1.0.0";

/// The language that the player's desktop speaks, or English when the game doesn't.
Language SystemLanguage();
/// Where he lives, "KR"; empty when it says nothing.
std::string Country();

}  // namespace Platform
