/*
 * Moves the player to a chosen stage of a mode by rewriting stars, claimed rewards, tutorials and
 * location together. Rows and the mass button both build a map from mode to target location and
 * hand it to one ClaimReward, which treats the infinite mode as a plain wave count and the others
 * stage by stage. Rewards of all modes gather in one sum that is paid at the end, and the models
 * changed on the way are noted with AddModelUsed before the single save. A separate row overwrites
 * the reward rates in the loaded tables.
 */
#include "game/devtools/cheats/CheatToolTabGameModePresenter.h"

#include "engine/base/Log.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/Match.h"
#include "game/data/StageUtils.h"
#include "game/data/TutorialConfig.h"
#include "game/devtools/Tell.h"
#include "game/meta/CollectionController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/state/CollectionModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TutorialModel.h"
#include "game/ui/menu/ContentController.h"

COMPONENT(CheatToolTabGameModePresenter);

namespace {

constexpr PartType story = PartType::mode_story;

void SetWaves(int waves) {
  auto& model = GetPlayerModel<GameModeInfinityModel>();
  // Both the record and the count of cleared waves are replaced, so a smaller number also lowers
  // the record.
  model.infiniteModeHighestClearRx = waves;
  model.infiniteModeWaveClearRx = waves;
  RewardController::AddModelUsed(model);
}

/// Takes what the stage gives once. What only three stars give goes into `rewards`.
void ClaimSpecialRewards(PartType mode, int location, Rewards& rewards) {
  for (const auto& reward : StageController::GetChapterAttribute(mode, location)->GetValidRewards()) {
    const auto& [condition, value, item, amount, rate, sweepType, sweepValue] = *reward.rewardAtt;
    // Only rewards that are certain count here; one with a rate of 50 is neither summed nor
    // claimed.
    if (rate != 100) continue;
    // Amounts add up per item over all stages: two stages that give 10 each end as one entry of
    // 20. Rewards under other conditions are claimed below without entering the sum.
    if (condition == RewardConditionType::stage_star_collected_stack && value == 3) rewards[item] += amount;
    StageController::ClaimStageSpecialReward(mode, location, reward);
  }
}

void SetStages(PartType mode, int target, Rewards& rewards) {
  for (int location : StageController::GetStages(mode)) {
    auto& stars = *StageController::GetStageAchievementObject(mode, location);
    // The target itself counts as not yet cleared. With stages 1 to 5 and target 4, stages 1 to 3
    // get all three stars and 4 and 5 lose theirs.
    if (location >= target) {
      stars.Clear();
      continue;
    }
    ClaimSpecialRewards(mode, location, rewards);
    for (int star : {0, 1, 2}) AddOnce(stars, star);
  }
  StageController::SetLocation(mode, target);
  RewardController::AddModelUsed(*StageController::GetGameModeModel(mode));
}

/// Those of the stages that are behind the player now; the very first one in any case.
void CompleteTutorials(int target) {
  auto& model = GetPlayerModel<TutorialModel>();
  for (const auto* tutorial : GetConfig<TutorialConfig>().GetConfigs()) {
    // Only the tutorial's first attribute decides; later ones aren't looked at.
    const auto& first = tutorial->GetAttribute(0);
    const bool isBehind = first.script_open_type == TutorialScriptOpenType::enter_stage &&
                          first.script_open_value_location().Location() < target;
    if (isBehind || tutorial->index == "stage_1_1_tutorial_01") model.SetTutorialComplete(tutorial->index);
  }
  RewardController::AddModelUsed(model);
}

}  // namespace

void CheatToolTabGameModePresenter::OnStart() {
  AddRow("Story mode", story);
  AddRow("Infinite Mode", PartType::mode_infinite);
  AddRow("Event Normal", PartType::event_normal);
  AddRow("Event Frozen", PartType::event_frozen);
  setMassActionValue->Set([] { CheatToolGameModeInput::CreateAllMaxedOutLocation().ClaimReward(); });
  setValueSpecialReward->Set(
      "rate", {{100}, 1}, [this] { CheatToolStageSpecialRewardInput{setValueSpecialReward->GetInt()}.ClaimReward(); });
}

void CheatToolTabGameModePresenter::AddRow(const char* caption, PartType mode) {
  const StagePoint last = StageUtils::GetLocation(StageController::GetMaxLocation(mode));
  // In the infinite mode the stage field carries the number of waves, so the last configured stage
  // is no limit for it.
  const int lastStage = mode == PartType::mode_infinite ? 999 : last.stage;  // a location holds no more
  auto& row = Instantiate<CheatToolSetValuePresenter>(setValueTemplates, *parent);
  row.Set(caption, {{last.part, last.chapter, lastStage}, 1}, [&row, mode] {
    CheatToolGameModeInput{{{mode, StageUtils::GetLocation(row.GetInt(0), row.GetInt(1), row.GetInt(2))}}}
        .ClaimReward();
  });
}

CheatToolGameModeInput CheatToolGameModeInput::CreateAllMaxedOutLocation() {
  // The walk goes down from the highest part to the first open one: if 5 is the highest and 4 and
  // 5 are locked, it stops at 3. It relies on at least one part being open.
  int part = GetConfig<StagePartConfig>().GetMaxPart(story);
  while (!ContentController::IsUnlockedFromPartContentIndex(part)) --part;
  return {{{story, StageController::GetMaxLocation(story, part)},
           {PartType::event_normal, StageController::GetMaxLocation(PartType::event_normal)},
           {PartType::event_frozen, StageController::GetMaxLocation(PartType::event_frozen)}}};
}

void CheatToolGameModeInput::ClaimReward() const {
  Rewards rewards;
  // Collection and tutorials follow the story alone, so a target for an event or the infinite mode
  // leaves them untouched.
  if (const int* target = dicLocation.Find(story)) {
    CollectionController::UpdateDataForMonsterFoundCollection(*target, true);
    CompleteTutorials(*target);
  }
  for (const auto& [mode, target] : dicLocation)
    mode == PartType::mode_infinite ? SetWaves(StageUtils::GetStage(target)) : SetStages(mode, target, rewards);
  for (const auto& [item, amount] : rewards) LogInfo("{} {}", item, amount);
  RewardController::Reward(rewards);
  RewardController::Save();
  TellDone("Cheated mode successfully");
}

// The former rates aren't kept, so entering 100 later makes every reward certain rather than
// bringing the old values back.
void CheatToolStageSpecialRewardInput::ClaimReward() const {
  // The rows are constant to the game only.
  for (const auto& chapter : GetConfig<StageChapterConfig>())
    for (auto& stage : const_cast<StageChapterConfigItem&>(chapter).attributes)
      for (auto& reward : stage.rewards) reward.reward_rate = rate;
  TellDone(fmt::format("Special reward stage now will be {} -- Cheated", rate));
}
