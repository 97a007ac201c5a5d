#include "game/meta/ChapterFeats.h"

#include "game/meta/LogReason.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/services/CloudServicesController.h"

namespace {

using Feat = StagePartConfigItem::ChapterAchievementAttribute;

std::vector<const Feat*> Feats(PartType mode, int part, int chapter) {
  const auto* row = StageController::GetPartAttribute(mode, part, chapter);
  return row ? row->GetChapterAchievemntAttributesValid() : std::vector<const Feat*>{};
}

bool IsOpen(const Feat& feat, PartType mode, int part, int chapter, int index) {
  return feat.chapter_achieve_reward_payment_type != AchieveAdditionalRewardPaymentType::select_box &&
         !StageController::IsChapterAchievementClaimed(mode, part, chapter, index) &&
         StageController::GetTotalStarCollected(mode, part, chapter) >= feat.chapter_achieve_condition_value;
}

}  // namespace

bool ChapterFeats::CanClaim(PartType mode, int part, int chapter, int index) {
  const auto feats = Feats(mode, part, chapter);
  return index >= 0 && index < static_cast<int>(feats.size()) &&
         IsOpen(*feats[static_cast<size_t>(index)], mode, part, chapter, index);
}

bool ChapterFeats::CanClaim(PartType mode, int part, int chapter) {
  int index = 0;
  for (const Feat* feat : Feats(mode, part, chapter))
    if (IsOpen(*feat, mode, part, chapter, index++)) return true;
  return false;
}

/// Nothing when it isn't open.
static Rewards Take(PartType mode, int part, int chapter, int index, const std::string& reason) {
  if (!ChapterFeats::CanClaim(mode, part, chapter, index)) return {};
  const Feat& feat = *Feats(mode, part, chapter)[static_cast<size_t>(index)];
  Rewards rewards{{feat.chapter_achieve_reward_item_ref, feat.chapter_achieve_reward_count}};
  RewardController::Reward(rewards);
  StageController::SaveChapterReward(mode, part, chapter, index);
  RewardController::Save();
  CloudServicesController::LogEventMoneyItem({.item = feat.chapter_achieve_reward_item_ref,
                                              .amount = feat.chapter_achieve_reward_count,
                                              .reason = reason,
                                              .reason_detail = fmt::format("{}-{}", part, chapter)});
  return rewards;
}

Rewards ChapterFeats::Claim(PartType mode, int part, int chapter, int index) {
  const std::string reason = LogReasonOf(mode);
  Rewards rewards = Take(mode, part, chapter, index, reason);
  for (const auto& [item, amount] : rewards)
    CloudServicesController::LogEventResourceItem(
        {.item = item, .amount = amount, .reason = reason, .reason_detail = fmt::format("{}-{}", part, chapter)});
  return rewards;
}

Rewards ChapterFeats::ClaimAll(PartType mode, int part, int chapter) {
  Rewards all;
  for (int index = 0; index < StagePartConfigItem::CHAPTER_ACHIEVEMENT_TOTAL; ++index)
    for (const auto& [item, amount] : Take(mode, part, chapter, index, "Achievement")) all[item] += amount;
  return all;
}
