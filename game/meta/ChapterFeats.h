#pragma once
#include "game/app/Refusal.h"
#include "game/data/Enums.h"
#include "game/data/Rewards.h"
#include "game/meta/RandomBoxController.h"

/// What a chapter of the story or of an event gives for its stars, each thing once. They go by their place in the
/// table.
namespace ChapterFeats {

Refusal WhyNotClaim(PartType mode, int part, int chapter, int index);
inline bool CanClaim(PartType mode, int part, int chapter, int index) {
  return !WhyNotClaim(mode, part, chapter, index);
}
/// Any of them.
bool CanClaim(PartType mode, int part, int chapter);

using Things = std::vector<RandomBoxController::Item>;
/// Of a box, what its chests held. Nothing when there is nothing to claim.
Things Claim(PartType mode, int part, int chapter, int index);
/// All that were reached, but for the boxes.
Rewards ClaimAll(PartType mode, int part, int chapter);

}  // namespace ChapterFeats
