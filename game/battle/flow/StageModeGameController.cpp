/*
 * Leads a stage from its banner to its result. After a win it gives the rewards, moves the saved
 * location on, logs and saves, and then shows the castle's fall and the result, so progress
 * doesn't wait for what is shown. After a loss it logs and saves, lets the player's castle fall,
 * removes bought buffs and opens the popup for a loss. Derived modes join in through the reward
 * methods, OnWon and ShowResult.
 */
#include "game/battle/flow/StageModeGameController.h"

#include "game/app/PopupManager.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/result/PopupLoseStage.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/StageUtils.h"
#include "game/meta/StageController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/PlayerModelManager.h"

namespace {

/// Of the first entry that isn't a second helping.
int Earned(const CombatRewards& rewards, CurrencyType currency) {
  // With gold 100 and a second helping of gold 100 in the list, this finds 100 and not 200.
  const auto* reward = FirstWhere(rewards, [&](const CombatRewardImprove& one) {
    return !one.IsAdsReward() && one.key == CurrencyTypeExtension::ToItemIndex(currency);
  });
  return reward ? reward->value : 0;
}

void Append(CombatRewards& rewards, CombatRewards more) {
  rewards.insert(rewards.end(), std::make_move_iterator(more.begin()), std::make_move_iterator(more.end()));
}

void RemoveBoughtBuffs() {
  // Goes through all rows of this kind in the shop, bought or not, so nobody has to remember the
  // purchases.
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff))
    CombatBuffController::instance->TryRemoveCombatBuff(row->index_num);
}

}  // namespace

TextParameters StageModeGameController::BannerParameters() const { return {StageUtils::GetStage(location())}; }

Task<> StageModeGameController::OnGameModeLoaded() {
  auto& display = *UIMainGameplay::instance;
  display.DisplayUI(false);
  co_await display.ShowBanner(bannerKey, BannerParameters(), true);
  co_await Frames(1);
  display.DisplayUI(true);
}

// A win

CombatRewards StageModeGameController::GetRewardCompleteGameMode() {
  // Behind the last stage there is no next one, so `next` is then the same as `won`.
  const int won = location(), next = StageController::TryGetNextStage(partType(), won).value_or(won);
  const int saved = StageController::GetLocationValue(partType());
  // With 7 saved, winning 7 leads to 8 and is a first clear. Winning 5 again leads to 6, which
  // isn't beyond 7, so progress can't go back.
  const bool isFirstClear = next > saved && next != won;
  CombatRewards rewards = OnStageReward(won, isFirstClear);
  Append(rewards, OnStageAchievementReward());
  Append(rewards, OnChapterReward(won, next, isFirstClear));
  Append(rewards, OnPartReward(won, next, isFirstClear));
  // `saved` was read before this, so OnWon still gets the old value. The model is saved after
  // OnWon, which may write to it, as the story does.
  if (isFirstClear) StageController::SetLocation(partType(), next);
  OnWon(saved, next, isFirstClear);
  if (isFirstClear) StageController::SaveGameModeModel(partType());
  return rewards;
}

Task<> StageModeGameController::OnCompleteGameMode() {
  auto stars = [] { return StageController::GetTotalStarCollectedInStage(partType(), location()); };
  // Has to be read before the rewards are worked out: isStarChanged is the difference between this
  // count and the one after them.
  const int starsBefore = stars();
  // One id for the analytics, the item logs and the result, so entries of the same win can be
  // matched.
  Result result{.rewards = GetRewardCompleteGameMode(), .logId = CloudServicesController::GenerateLogID()};
  result.isStarChanged = stars() != starsBefore;
  LogDataAnalytics({.resultType = ResultPlayContentType::Win,
                    .goldEarned = Earned(result.rewards, CurrencyType::gold),
                    .gemEarned = Earned(result.rewards, CurrencyType::gem),
                    .logId = result.logId})
      .Detach();
  LogRewards(result.rewards, result.logId);
  SaveModel();
  PlayerModelManager::instance->UploadPlayerData().Detach();
  co_await TowerController::instance->towerEnemy->ShowFall(winShakes);
  co_await ShowResult(std::move(result));
}

void StageModeGameController::LogRewards(const CombatRewards& rewards, const std::string& logId) const {
  for (const CombatRewardImprove& reward : rewards) {
    // A second helping gets a reason of its own, and the usual reason moves into the detail: "A"
    // and "3" become "A_3".
    const bool again = reward.IsAdsReward();
    ItemLog log{.item = reward.key,
                .amount = reward.value,
                .resource_result = "Reward",
                .reason = again ? "SkipAdsReward" : LogReason(),
                .reason_detail = again ? LogReason() + "_" + LogDetail() : LogDetail(),
                .u_play_id = logId,
                .isItemAds = again};
    CloudServicesController::LogEventResourceItem(log);
    CloudServicesController::LogEventMoneyItem(log);
  }
}

// A loss

Task<> StageModeGameController::OnLoseGameMode() {
  LogDataAnalytics({.resultType = ResultPlayContentType::Lose}).Detach();
  SaveModel();
  co_await TowerController::instance->towerAlly->ShowFall(lossShakes);
  // Belongs to the loss alone; OnCompleteGameMode doesn't touch these buffs.
  RemoveBoughtBuffs();
  co_await PopupManager::instance->OpenPopup<PopupLoseStage>();
}
