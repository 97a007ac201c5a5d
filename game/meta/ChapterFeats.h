#pragma once
#include "game/data/Enums.h"
#include "game/data/Rewards.h"

/// What a chapter gives for its stars, each thing once. They go by their place in the table. Boxes of the infinite mode
/// aren't among them.
namespace ChapterFeats {

bool CanClaim(PartType mode, int part, int chapter, int index);
/// Any of them.
bool CanClaim(PartType mode, int part, int chapter);
Rewards Claim(PartType mode, int part, int chapter, int index);
/// All that were reached.
Rewards ClaimAll(PartType mode, int part, int chapter);

}  // namespace ChapterFeats
