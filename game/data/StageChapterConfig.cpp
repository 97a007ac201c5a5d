/*
 * Answers questions about a single stage and finds a stage, with its chapter, by its reference.
 * The first search after a filling walks all chapters once and fills entryOfStage_; later ones
 * only read that map.
 */
#include "game/data/StageChapterConfig.h"

using Stage = StageChapterConfigItem::Attribute;
using Star = StageChapterConfigItem::StageAchieveAttribute;

std::vector<Stage::RewardValid> Stage::GetValidRewards() const {
  std::vector<RewardValid> valid;
  // The slot number goes along because skipping loses it: with slots 0 and 2 filled, the indices
  // are 0 and 2.
  for (size_t i = 0; i < rewards.size(); ++i)
    if (rewards[i].reward_item_ref != NONE_STR) valid.push_back({&rewards[i], static_cast<int32_t>(i)});
  return valid;
}

const Star& Stage::GetStageAchieveByStar(int32_t star_numb) const {
  // Accepts 0 to 2; at() throws for anything else, and a negative number becomes huge in the cast
  // and throws too.
  return stageAchieves.at(static_cast<size_t>(star_numb));
}
std::vector<const Star*> Stage::GetStageAchieve(StageAchieveConditionType type) const {
  std::vector<const Star*> stars;
  for (const Star& star : stageAchieves)
    if (star.stage_achieve_condition == type) stars.push_back(&star);
  return stars;
}

StageChapterConfig::Entry StageChapterConfig::GetConfigByStageRef(const std::string& stage_ref) const {
  // try_emplace keeps the first entry when two stages share a reference.
  if (entryOfStage_.empty())
    for (const Item& chapter : *this)
      for (const Stage& stage : chapter.attributes) entryOfStage_.try_emplace(stage.stage_ref, &chapter, &stage);
  auto found = entryOfStage_.find(stage_ref);
  return found == entryOfStage_.end() ? Entry() : found->second;
}
