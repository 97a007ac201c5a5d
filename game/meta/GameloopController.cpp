/*
 * Compares the clock with the deadlines kept in TimeModel and runs the reset of a period whose
 * deadline has passed. OnStart arranges a look each second; Run goes through a table that ties a
 * deadline to the function for the following one and to a reset. The resets are lists of guarded
 * steps, several of which first ask the config whether they follow this period. Run then moves the
 * deadline on, saves it and, except for the minute, uploads the player's data.
 */
#include "game/meta/GameloopController.h"

#include <algorithm>
#include <initializer_list>

#include "engine/core/Clock.h"
#include "game/base/StaticUtilsTime.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/MissionConfig.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/data/ShopConfig.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/BuffController.h"
#include "game/meta/EndlessController.h"
#include "game/meta/MissionController.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/meta/TimeController.h"
#include "game/state/BuffModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/ShopModel.h"
#include "game/state/StatisticModel.h"
#include "game/state/TimeModel.h"

COMPONENT(GameloopController);

namespace {

struct Period {
  DateTime TimeModel::* next;
  DateTime (*following)(DateTime);
  void (*reset)();
  bool startsWithReset = false;  // also when it was never due before
};
const Period periods[] = {
    {&TimeModel::nextDayReset, StaticUtils::NextDay, GameloopController::ResetDaily},
    {&TimeModel::nextWeekReset, StaticUtils::NextWeek, GameloopController::ResetWeekly},
    {&TimeModel::nextMonthReset, StaticUtils::NextMonth, GameloopController::ResetMonthly},
    {&TimeModel::nextMinuteReset, StaticUtils::NextMinute, GameloopController::ResetMinute, true},
    {&TimeModel::nextYearReset, StaticUtils::NextYear, GameloopController::ResetAnnually, true},
};

/// One that fails is logged and keeps no other from its turn: a reset doesn't come twice.
void Steps(std::initializer_list<void (*)()> steps) {
  for (void (*step)() : steps) Guarded(nullptr, "a reset", step);
}

/// What all periods but the minute have in common.
template <ResetType type, MissionCategoryType missions = MissionCategoryType::undefined>
void ResetPeriod() {
  // The lambdas become plain function pointers and can't capture: they see the type and the
  // missions because those are template parameters.
  Steps({[] { GameloopController::ResetShop(type); },
         [] { GameloopController::ResetEntries(type, PartType::mode_infinite); },
         [] { GameloopController::ResetEntries(type, PartType::mode_endless); },
         [] { GameloopController::ResetEndlessModeRank(type); }, [] { GameloopController::ResetMission(missions); },
         [] { GameloopController::ResetBuffBooster(type); },
         [] { GameloopController::ResetBuyBattleSpeedLeft(type); }});
}

}  // namespace

void GameloopController::OnStart() { Interval(subs, 1, Run); }

/// What only counts is saved once a minute, so the last one would be missing.
void GameloopController::OnQuit() {
  if (!PlayerModelManager::AreModelsLoaded()) return;
  GetPlayerModel<StatisticModel>().Save();
}

void GameloopController::Run() {
  if (!TimeController::IsTimeKnown()) return;
  auto& time = GetPlayerModel<TimeModel>();
  DateTime now = TimeController::UtcNow();
  for (const Period& period : periods) {
    // Counted from now and not from the missed deadline: after three days away the day's reset
    // runs once, and the new deadline lies ahead.
    DateTime next = time.*period.next, following = period.following(now);
    // Between two resets the deadline equals the following one, so the second comparison must
    // allow equality; without it this would save and upload at each look. A deadline that was
    // never set gets its first value below without a reset, unless startsWithReset is true.
    if (now < next && next <= following) continue;
    // A time further away than that was set while the clock was ahead: nothing is due, but it must not stay away.
    if (now >= next && (next.IsSet() || period.startsWithReset)) period.reset();
    time.*period.next = following;  // rules look at the old one during the reset
    // This also saves the day that ResetDaily has counted. Until then the stored deadline is the
    // old one.
    time.Save();
    if (period.reset != ResetMinute) PlayerModelManager::instance->UploadPlayerData().Detach();
  }
}

void GameloopController::ResetDaily() {
  // Attendance passes go by this count. It grows by one per reset, so days on which the game
  // stayed closed add nothing.
  Steps({[] { GetPlayerModel<TimeModel>().dayLoggedInRx += 1; }});
  ResetPeriod<ResetType::daily, MissionCategoryType::daily_mission>();
  // The login is reported after ResetPeriod has reset the daily missions; the other way round that
  // progress would be wiped at once.
  Steps({ResetInfiniteMode, AttendanceController::ResetDaily, SummonController::DailyResetPickupTime,
         SkillController::RefreshBattleSkill,
         [] { MissionController::UpdateProgress(MissionType::login_daily, 1, true); }});
}
void GameloopController::ResetWeekly() { ResetPeriod<ResetType::weekly, MissionCategoryType::weekly_mission>(); }
void GameloopController::ResetMonthly() { ResetPeriod<ResetType::monthly, MissionCategoryType::monthly_mission>(); }
void GameloopController::ResetAnnually() { ResetPeriod<ResetType::annual>(); }

void GameloopController::ResetMinute() {
  // Time away doesn't add up: after an hour with the game closed, the first look reports 1, not
  // 60.
  Steps({[] { MissionController::UpdateProgress(MissionType::stay_connected, 1, true); }});
}

void GameloopController::ResetShop(ResetType type) {
  auto& shop = GetPlayerModel<ShopModel>();
  for (const auto* row : GetConfig<ShopConfig>().GetConfigs(ResetTypeExtension::ToShopBuyLimitType(type)))
    shop.GetShopItem(row->index_num).buyLeftRx = row->buy_limit_count;
  shop.Save();
}

void GameloopController::ResetEntries(ResetType type, PartType part_type) {
  auto [period, count] = GetConfig<GeneralConfig>().GetEntriesResetValue(part_type);
  if (period != type) return;
  int most = GetConfig<GeneralConfig>().GetEntriesMaxLimit(part_type);
  // Entries that are left are kept, but the sum stops at the limit: with 2 left, 3 added and a
  // limit of 4 he has 4. std::clamp needs a limit that isn't below 0.
  StageController::SetEntryValue(part_type, std::clamp(StageController::GetEntryValue(part_type) + count, 0, most));
  StageController::SaveGameModeModel(part_type);
}

void GameloopController::ResetMission(MissionCategoryType type) {
  for (const auto* row : GetConfig<MissionConfig>().GetConfigs(type)) MissionController::ResetMission(row->index);
}

void GameloopController::ResetBuffBooster(ResetType type) {
  auto [period, count] = GetConfig<GeneralConfig>().GetRefreshLimitBoosterCount();
  if (period != type) return;
  GetPlayerModel<BuffModel>().repeatCountRx = count;
  BuffController::Refresh();
}

void GameloopController::ResetBuyBattleSpeedLeft(ResetType resetType) {
  auto [period, count] = GetConfig<GeneralConfig>().battle_x3_speed_ad_apply_limit_count();
  if (period != resetType) return;
  GetPlayerModel<SettingModel>().SetBoughtBattleSpeed(count);
  GetPlayerModel<SettingModel>().Save();
}

void GameloopController::ResetEndlessModeRank(ResetType resetType) {
  // Both are tried because the config gives each its own period. A ranking reset also starts a
  // detached task that follows the leaderboards' rounds and may outlast this call.
  for (auto reward : {ModeEndlessRewardType::score_point, ModeEndlessRewardType::ranking_reward})
    EndlessController::ResetRewardType(reward, resetType);
}

void GameloopController::ResetInfiniteMode() {
  auto& infinity = GetPlayerModel<GameModeInfinityModel>();
  // With a highest clear of 40 at the reset and 45 by the evening, 40 stays here until the next
  // reset puts 45.
  infinity.infiniteModeDailyWaveRewardRx = infinity.infiniteModeHighestClearRx.Get();
  infinity.infiniteModeDailyClaimRewardRx = false;
  infinity.Save();
}
