/*
 * Keeps count of what earns a stage's stars, judges each star and pays for the new ones. A load
 * fills stars_ from the chapter's table, the battle adds to the counts by condition, and
 * OnStageAchievementReward then records and grants what was passed. Time limits use no count: they
 * read starTime_, which stops at a win.
 */
#include "engine/base/Random.h"
#include "game/battle/flow/GameController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"

using Condition = StageAchieveConditionType;

void GameController::InitProgressAchievement() {
  stars_.Clear();
  int place = -1;
  for (const auto& star : StageController::GetChapterAttribute(partType(), location())->stageAchieves) {
    ++place;
    // Rows without a condition have moved place on as well, so the keys stay the places in the
    // table. Only a pointer to the row is kept, so the table must stay where it is during the
    // battle.
    if (star.stage_achieve_condition != Condition::none) stars_[place] = {&star};
  }
  notifyAchievementUpdateRx = Condition::undefined;
}

void GameController::UpdateProgressAchievement(Condition type, double val) {
  for (auto& [place, star] : stars_)
    if (star.row->stage_achieve_condition == type) star.count += val;
  // Goes through Change so that the same type twice in a row is still told, even when no star of
  // this stage asks for it.
  notifyAchievementUpdateRx.Change([type](Condition& changed) { changed = type; });
}

std::optional<double> GameController::GetAchieveProgress(int star) const {
  const Star* found = stars_.Find(star);
  if (!found) return std::nullopt;
  return found->row->stage_achieve_condition == Condition::stage_time_limit ? starTime_ : found->count;
}

bool GameController::IsAchievementPass(int star) const {
  const Star* found = stars_.Find(star);
  if (!found) return false;
  const int needed = found->row->stage_achieve_condition_value;
  switch (found->row->stage_achieve_condition) {
    case Condition::stage_clear_stage:
      return found->count > 0;
    case Condition::stage_time_limit:
      // Strictly less: with a limit of 60, 59.9 passes and 60 doesn't.
      return starTime_ < needed;
    case Condition::stage_use_food_higher:
    case Condition::stage_product_unit_higher:
    case Condition::stage_mon_kill_count:
    case Condition::stage_boss_kill_count:
    case Condition::elixir_skill_upgrade:
      return found->count >= needed;
    case Condition::stage_use_food_less:
    case Condition::stage_product_unit_less:
    case Condition::stage_battle_use_count:
      // Passed from the start, at a count of 0, and lost once the count goes over: with a limit of
      // 5, 5 passes and 6 doesn't.
      return found->count <= needed;
    case Condition::stage_clear_reward_rate:
      return true;
    default:  // nothing counts cleared waves
      return false;
  }
}

int GameController::TotalAchievementPass() const {
  return static_cast<int>(
      std::count_if(stars_.begin(), stars_.end(), [&](const auto& star) { return IsAchievementPass(star.first); }));
}

CombatRewards GameController::OnStageAchievementReward() {
  CombatRewards rewards;
  for (const auto& [place, star] : stars_) {
    const auto& row = *star.row;
    if (!IsAchievementPass(place)) continue;
    // This one always earns its star, but what it brings is a matter of luck.
    bool isDue = row.stage_achieve_condition != Condition::stage_clear_reward_rate ||
                 Chance().NextInt(0, 100) < row.stage_achieve_condition_value;
    if (StageController::IsStarCollected(partType(), location(), place)) continue;
    // Recorded before the luck is looked at: a missed roll still uses up the star, and later wins
    // skip it.
    StageController::SaveStageAchievementReward(partType(), location(), place);
    if (row.stage_achieve_reward_item_ref == NONE_STR || !isDue) continue;
    RewardController::Reward(row.stage_achieve_reward_item_ref, row.stage_achieve_reward_count);
    rewards.push_back({.key = row.stage_achieve_reward_item_ref,
                       .value = row.stage_achieve_reward_count,
                       .locationType = RewardLocationType::stage_achievement_reward,
                       .rewardRate = row.stage_achieve_condition_value,
                       .partType = partType(),
                       .location = location(),
                       .achieveCondition = row.stage_achieve_condition});
  }
  return rewards;
}
