/*
 * Adds the story's own parts to the stage flow: tutorials, doubled rewards, the place the menu
 * returns to, the ranking and a box for stars. BannerParameters, OnWon and ShowResult replace the
 * base's versions, while the other overrides call them as well. On a win the reward methods run
 * first, then OnWon, and ShowResult comes last, after the castle has fallen. The static counters
 * add up over battles and aren't reset here.
 */
#include "game/battle/flow/StoryModeGameController.h"

#include "game/app/PopupManager.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/result/PopupCompleteNormalMode.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GuideEnums.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/CollectionController.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModel.h"
#include "game/ui/rewards/PopupBoxSelection.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(StoryModeGameController);

Task<> StoryModeGameController::LoadStage(bool loadWave) {
  co_await StageModeGameController::LoadStage(loadWave);
  StagePoint stage = StageUtils::GetLocation(location());
  // Logged whenever this stage is loaded, also when it is played again.
  if (stage.chapter == 1 && stage.stage == 1) CloudServicesController::LogEventTutorialEntryChapter1Stage1();
}

Task<> StoryModeGameController::OnGameModeLoaded() {
  // This is no coroutine: the count goes up at the call itself, and the base's task is passed on.
  ++battle_count;
  return StageModeGameController::OnGameModeLoaded();
}

Task<> StoryModeGameController::OnGameModeEndLoaded() {
  co_await StageModeGameController::OnGameModeEndLoaded();
  TutorialController::TrySetupTutorial(TutorialOpenContentType::stage_battle_story_mode, location(),
                                       {TutorialScriptOpenType::clear_stage});
}

TextParameters StoryModeGameController::BannerParameters() const {
  // Two values where the base gives one, so the text behind bannerKey has to take the chapter
  // first and then the stage.
  return {StageUtils::GetChapter(location()), StageUtils::GetStage(location())};
}

// Rewards: what a stage gives at every win is given twice.

CombatRewards StoryModeGameController::OnStageReward(int location, bool first_clear) {
  CombatRewards rewards = StageModeGameController::OnStageReward(location, first_clear);
  // The count is taken before the loop, as the list grows inside it; otherwise the copies would be
  // visited and could be doubled again.
  for (size_t i = 0, count = rewards.size(); i < count; ++i) {
    // A copy and not a reference, since push_back may move the whole list. Gold 100 and a treasure
    // become gold 100, the treasure, and gold 100 marked stage_reward_ad.
    CombatRewardImprove again = rewards[i];
    bool isTreasure = GetRow<ItemConfig>(again.key).item_type == ItemType::treasure_item;
    if (again.IsRewardSpecial() || isTreasure) continue;
    again.locationType = RewardLocationType::stage_reward_ad;
    // The second helping is given right here; the entry added below tells the logs and the result
    // popup about it.
    RewardController::Reward(again.key, again.value);
    rewards.push_back(std::move(again));
  }
  return rewards;
}

CombatRewards StoryModeGameController::OnChapterReward(int location, int nextLocation, bool isFirstClear) {
  CombatRewards rewards = StageModeGameController::OnChapterReward(location, nextLocation, isFirstClear);
  AddChapterRewards(rewards, location, isFirstClear, RewardLocationType::chapter_reward_ad);
  return rewards;
}

void StoryModeGameController::OnWon(int saved, int next, bool isFirstClear) {
  ++stage_win;
  battle_time += timeStart;
  MenuController::returnPartType = PartType::mode_story;
  // Taken from `next` and not from the stage that was won, so after the last stage of a chapter
  // the menu is pointed to the following one. This holds for repeated wins too.
  MenuController::returnPartIndex = StageUtils::GetPart(next);
  MenuController::returnChapterIndex = StageUtils::GetChapter(next);
  MenuController::locationClearedStoryMode = location();
  std::vector<int> deck = DeckGameController::instance->GetDeckValue();
  LeaderboardController::SetMyLeaderboard(LeaderboardType::stage_ranking, location(), deck).Detach();
  if (TutorialController::IsTutorialComplete() &&
      TutorialController::IsTutorialSameLocation(TutorialOpenContentType::stage_battle_story_mode))
    TutorialController::RemoveTutorial();
  // A repeated win ends here, so it can't set the story's markers back to an earlier stage.
  if (!isFirstClear) return;
  MenuController::nextLocationStoryModeRx = next;
  // With 12 as the next stage until now and 13 after this win, the cleared location becomes 12 and
  // the next one 13.
  GetPlayerModel<GameModeStoryModel>().storyModeClearedLocationRx = saved;
  CollectionController::UpdateDataForMonsterFoundCollection(0, true);
}

// Results

Task<> StoryModeGameController::LogDataAnalytics(PlayEnd playEnd) {
  bool hasBoss = StageController::IsStageContainMonster(partType(), CharacterType::boss, location(), -1);
  // Filled in here for wins and losses alike, so the base's callers don't have to pass either
  // value.
  playEnd.modeDifficulty = hasBoss ? "Boss" : "Normal";
  playEnd.achieveScore = TotalAchievementPass();
  return StageModeGameController::LogDataAnalytics(std::move(playEnd));
}

Task<> StoryModeGameController::ShowResult(Result result) {
  auto& popups = *PopupManager::instance;
  const auto& bonus = StageController::GetChapterAttribute(partType(), location())->stageAchievesBonus;
  int stars = StageController::GetTotalStarCollectedInStage(partType(), location());
  const bool hasBox = bonus.achieve_additional_reward_item_ref != NONE_STR;
  // The star count must have changed in this very win. If 3 are asked for, going from 2 to 3 opens
  // the box, but winning again with 3 doesn't.
  if (hasBox && result.isStarChanged && stars >= bonus.achieve_additional_reward_star_count) {
    auto box = co_await popups.OpenPopup<PopupBoxSelection>();
    box->goesOn = isBreakthroughRx.Get();
    box->Setup({.locationType = RandomBoxLocationType::stage_bonus_reward,
                .type = partType(),
                .location = location(),
                .boxName = bonus.achieve_additional_reward_item_ref});
    // Holds back the result popup until the box is closing. The box may also be gone by then, so
    // the reference is tested first.
    co_await Until([box] { return !box || box->IsClosing(); });
  }
  auto popup = co_await popups.OpenPopup<PopupCompleteNormalMode>();
  popup->Setup(result.rewards, result.isStarChanged, location(), result.logId);
}

Task<> StoryModeGameController::OnLoseGameMode() {
  // Counted before the base's task shows the fall, so the numbers are right even while that still
  // runs.
  ++stage_loss;
  battle_time += timeStart;
  return StageModeGameController::OnLoseGameMode();
}
