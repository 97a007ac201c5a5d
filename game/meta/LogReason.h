#pragma once
#include <string>

#include "game/data/Enums.h"

/// What the statistics call a mode, where things are won or used up in it.
std::string LogReasonOf(PartType mode);
