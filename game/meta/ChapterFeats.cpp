/*
 * Checks and hands out the rewards that a chapter's stars unlock. Feats fetches the valid
 * achievements from the chapter's row, and their position in that list is the index used for
 * claiming, saving and logging. WhyNotClaim is the one gate: Take passes it first, then works out
 * the items, grants them, saves the claim and logs each item. Claim and ClaimAll both go through
 * Take and differ in the reason they log and in how they treat boxes.
 */
#include "game/meta/ChapterFeats.h"

#include "game/meta/LogReason.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/services/CloudServicesController.h"

namespace {

using Feat = StagePartConfigItem::ChapterAchievementAttribute;

// Gives an empty list when the chapter has no row, so callers need no null check and every index
// is then out of range.
std::vector<const Feat*> Feats(PartType mode, int part, int chapter) {
  const auto* row = StageController::GetPartAttribute(mode, part, chapter);
  return row ? row->GetChapterAchievemntAttributesValid() : std::vector<const Feat*>{};
}

}  // namespace

Refusal ChapterFeats::WhyNotClaim(PartType mode, int part, int chapter, int index) {
  const auto feats = Feats(mode, part, chapter);
  // The range is tested first, as the claimed check and the lookup below rely on a valid index.
  // Both cases refuse without a text.
  if (index < 0 || index >= std::ssize(feats) ||
      StageController::IsChapterAchievementClaimed(mode, part, chapter, index))
    return Refusal::Silent();
  const int stars = feats[static_cast<size_t>(index)]->chapter_achieve_condition_value;
  // The text gets the number of stars needed, not the number missing: with 7 stars of 10 it shows
  // 10.
  if (StageController::GetTotalStarCollected(mode, part, chapter) < stars) return {"text_star_to_receive", {stars}};
  return {};
}

bool ChapterFeats::CanClaim(PartType mode, int part, int chapter) {
  for (int index = 0; index < std::ssize(Feats(mode, part, chapter)); ++index)
    if (CanClaim(mode, part, chapter, index)) return true;
  return false;
}

/// Nothing when it isn't open.
static ChapterFeats::Things Take(PartType mode, int part, int chapter, int index, const std::string& reason) {
  if (!ChapterFeats::CanClaim(mode, part, chapter, index)) return {};
  // CanClaim has proved the index valid. The reference outlives the temporary vector, which only
  // holds pointers.
  const Feat& feat = *Feats(mode, part, chapter)[static_cast<size_t>(index)];
  const std::string& name = feat.chapter_achieve_reward_item_ref;
  ChapterFeats::Things things{{.item = name, .value = feat.chapter_achieve_reward_count}};
  // For a box the reference names the box itself, so its contents replace the single item put in
  // above.
  if (feat.IsBox()) things = RandomBoxController::Fill(name);
  for (const auto& thing : things) RewardController::Reward(thing.item, static_cast<double>(thing.value));
  StageController::SaveChapterReward(mode, part, chapter, index);
  for (const auto& thing : things)
    CloudServicesController::LogEventMoneyItem({.item = thing.item,
                                                .amount = thing.value,
                                                .reason = reason,
                                                .reason_detail = fmt::format("{}-{}", part, chapter)});
  return things;
}

ChapterFeats::Things ChapterFeats::Claim(PartType mode, int part, int chapter, int index) {
  // This reason depends on the mode, whereas ClaimAll logs one fixed reason for every mode.
  const std::string reason = LogReasonOf(mode);
  Things things = Take(mode, part, chapter, index, reason);
  // A single claim logs a resource event for each item on top of the money event from Take;
  // ClaimAll logs the money event alone.
  for (const auto& thing : things)
    CloudServicesController::LogEventResourceItem({.item = thing.item,
                                                   .amount = thing.value,
                                                   .reason = reason,
                                                   .reason_detail = fmt::format("{}-{}", part, chapter)});
  return things;
}

Rewards ChapterFeats::ClaimAll(PartType mode, int part, int chapter) {
  Rewards all;
  int index = 0;
  // Feats that are claimed already or lack stars add nothing, since Take returns an empty list for
  // them. Amounts of the same item add up: 50 and 100 become 150.
  for (const Feat* feat : Feats(mode, part, chapter)) {
    if (!feat->IsBox())
      for (const auto& thing : Take(mode, part, chapter, index, "Achievement")) all[thing.item] += thing.value;
    // Boxes are counted too, though skipped, because the index is the place in the whole list. If
    // feat 1 is a box, the next one must still be claimed as 2.
    ++index;
  }
  return all;
}
