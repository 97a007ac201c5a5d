#pragma once
#include <optional>

#include "game/app/Refusal.h"
#include "game/data/Enums.h"

struct ContentsOpenTimeConfigItem;

/// The hours and days at which a mode can be entered. Buttons, badges and entries ask here.
namespace ModeOpening {

/// Null for a mode that has no hours.
const ContentsOpenTimeConfigItem* GetTimes(PartType mode);
Refusal WhyClosed(PartType mode);
inline bool IsOpen(PartType mode) { return !WhyClosed(mode); }
/// The seconds until it closes or, while it is closed, until it opens. Nothing if it stays so.
std::optional<int64_t> TimeRemaining(PartType mode);

}  // namespace ModeOpening
