/*
 * Leads the player through a stage's list of missions and lets him summon a mercenary for those
 * that allow it. Events of the battle and payments both end in UpdateProgress, which counts only
 * what the current mission asks for. A completed mission without summons gives way to the next at
 * once; one with summons stays until SpawnMercenary has used them up. Changes are announced
 * through NotifyMissionChanged, on which CanSpawnMercenaryRx depends.
 */
#include "game/battle/flow/MercenaryController.h"

#include <algorithm>

#include "engine/text/Counting.h"
#include "game/base/StaticUtilsMath.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/data/StageConfig.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"

COMPONENT(MercenaryController);

using Condition = MercenaryConditionType;

namespace {

/// How far above the mission's mark the castle still is, in percent of its HP.
double LeftToLose(const MercenaryController::Mission& mission) {
  const auto& castle = GameController::instance->GetStatTowerAlly();
  // At 800 of 1000 HP and a mark of 50 this is 80 - 50 = 30; from half the HP downwards it is 0.
  return std::max(0.0, castle.hpRx.Get() / castle.hp_max.GetFinalValue() * 100 - mission.condition_value);
}

}  // namespace

const StageMercenaryConfigItem* MercenaryController::GetCurrentMercenaryConfig() const {
  return GetConfig<StageMercenaryConfig>().GetConfig(GameController::stageCfg().summon_mercenary_ref);
}

const MercenaryController::Mission* MercenaryController::TryGetMercenaryAttribute(int plusStep) const {
  const auto* row = GetCurrentMercenaryConfig();
  // A negative place turns into a huge number here, so the one comparison with the size catches
  // both ends of the list.
  auto place = static_cast<size_t>(missionIndex + plusStep);
  return row && place < row->attributes.size() ? &row->attributes[place] : nullptr;
}

// Missions

void MercenaryController::InitMercenary(bool isSameStage) {
  // When the same stage is played again and the mission is paid for, its state is kept. The flag
  // then makes SpawnMercenary begin the list anew after the last summon.
  missionsWait_ = isSameStage && IsPaidFor();
  if (missionsWait_) return;
  BeginMission(0);
  UpdateProgress(Condition::start_game, 1);
}

void MercenaryController::BeginMission(int index) {
  // Set first, because the lookup below reads it.
  missionIndex = index;
  missionProgressRx = 0;
  const Mission* mission = TryGetMercenaryAttribute();
  cardUsedRx = mission ? mission->num_unitcard_used : 0;
  NotifyMissionChanged();
  // Comes last, since it may complete the mission just begun and call BeginMission again through
  // UpdateProgress. Each such call moves one mission on, so this ends with the list at the latest.
  TrySkipWatchAd();
}

/// No adverts are shown, so what asks for one is done.
void MercenaryController::TrySkipWatchAd() {
  if (IsWatchAdMission()) UpdateProgress(Condition::watch_ad, 1);
}

void MercenaryController::UpdateProgress(Condition type, float value) {
  const Mission* mission = TryGetMercenaryAttribute();
  if (!mission || mission->condition_type != type) return;
  missionProgressRx += value;
  NotifyMissionChanged();
  // One that allows summons stays until they are used up.
  if (IsCompletedMission() && mission->num_unitcard_used == 0 && TryGetMercenaryAttribute(1))
    BeginMission(missionIndex + 1);
}

std::pair<std::string, int64_t> MercenaryController::GetPrice() const {
  const Mission* mission = TryGetMercenaryAttribute();
  if (!mission || !IsOneOf(mission->condition_type, {Condition::gem, Condition::gold})) return {NONE_STR, 0};
  const auto currency = mission->condition_type == Condition::gem ? CurrencyType::gem : CurrencyType::gold;
  return {CurrencyTypeExtension::ToItemIndex(currency), static_cast<int64_t>(mission->condition_value)};
}

Refusal MercenaryController::WhyNotPay() const {
  const auto [item, price] = GetPrice();
  return item == NONE_STR ? Refusal::Silent() : ItemController::WhyNotPay(item, price);
}

bool MercenaryController::Pay() {
  // Also refuses when the mission has no price, so the mission read below can't be null.
  if (WhyNotPay()) return false;
  const auto [item, price] = GetPrice();
  ItemController::Cost(item, price, "SpawnMercenary");
  RewardController::Save();
  // Adds the whole price at once, which for a whole-numbered price completes the mission and may
  // already begin the next.
  UpdateProgress(TryGetMercenaryAttribute()->condition_type, static_cast<float>(price));
  return true;
}

bool MercenaryController::IsCompletedMission() const {
  const Mission* mission = TryGetMercenaryAttribute();
  return mission && mission->condition_type != Condition::none && missionProgressRx.Get() >= mission->condition_value;
}

bool MercenaryController::IsWatchAdMission() const {
  const Mission* mission = TryGetMercenaryAttribute();
  return mission && mission->condition_type == Condition::watch_ad;
}

// Summons

bool MercenaryController::CanSpawnMercenary() const {
  // A stage that lies behind the player's place in the story allows no summons, even with the
  // mission completed.
  return IsCompletedMission() && cardUsedRx.Get() > 0 &&
         GameController::location() >= StageController::GetLocationValue(PartType::mode_story);
}

Observable<bool> MercenaryController::CanSpawnMercenaryRx() const {
  return notifyMissionChangedRx.Map([this] { return CanSpawnMercenary(); });
}

bool MercenaryController::HasRoomForMercenary() const {
  auto& allies = *AllyController::instance;
  return allies.GetCurrentUnitLimitValue() < allies.GetUnitMaxLimit();
}

void MercenaryController::SpawnMercenary() {
  const auto& row = *GetCurrentMercenaryConfig();
  // Expects CanSpawnMercenary() to hold and doesn't test it again. Of two summons the first only
  // leaves 1 and notifies; the second reaches 0 and moves on to a new mission, if there is one.
  cardUsedRx -= 1;
  if (cardUsedRx.Get() == 0 && missionsWait_)
    InitMercenary(false);
  else if (cardUsedRx.Get() == 0 && TryGetMercenaryAttribute(1))
    BeginMission(missionIndex + 1);
  else
    NotifyMissionChanged();
  AllyController::instance->SpawnAlly({.item_index = row.item_unit_unitcard_ref,
                                       .pos = TowerController::instance->towerAlly->GetFootPosition(),
                                       .levelCustom = row.level_applied,
                                       .applyCooldown = false});
}

// Its button

float MercenaryController::GetProgress() const {
  const Mission* mission = TryGetMercenaryAttribute();
  if (!mission || mission->condition_type == Condition::none) return 0;
  if (mission->condition_type != Condition::main_base_hp_remain)
    return missionProgressRx.Get() / mission->condition_value;
  // The castle's HP is read directly. With a mark of 50, full HP gives 0, 80 percent gives 1 - 30
  // / 50 = 0.4, and 50 percent or less gives 1.
  return 1 - static_cast<float>(LeftToLose(*mission)) / mission->condition_value;
}

std::string MercenaryController::GetProgressByString() const {
  const Mission* mission = TryGetMercenaryAttribute();
  if (!mission || CanSpawnMercenary()) return {};
  if (mission->condition_type == Condition::kill_monster)
    return fmt::format("{}", mission->condition_value - missionProgressRx.Get());
  if (mission->condition_type != Condition::main_base_hp_remain) return {};
  double left = LeftToLose(*mission);
  // Shows the share of the way still to go: 30 left of a mark of 50 is 60 percent.
  return left > 0 ? Counting::Percent(left / mission->condition_value * 100) : "0";
}
