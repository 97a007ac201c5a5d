#include "game/ui/menu/RedDotController.h"

#include <algorithm>

#include "game/data/AttendanceConfig.h"
#include "game/data/ConfigManager.h"
#include "game/data/MissionConfig.h"
#include "game/meta/AttendanceController.h"
#include "game/meta/MissionController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SummonModel.h"
#include "game/ui/menu/ContentController.h"

COMPONENT(RedDotController);

void RedDotController::OnCreate() {
  SceneSingleton::OnCreate();
  Bound(subs, Begin());
}

/// One feature after the other, with frames between them, so that the menu opens without a jolt. One that fails takes
/// none of the others with it.
Task<> RedDotController::Begin() {
  constexpr void (RedDotController::* steps[])() = {
      &RedDotController::FollowUpgrades, &RedDotController::FollowBattle, &RedDotController::FollowMissions,
      &RedDotController::FollowAttendance, &RedDotController::FollowSummons};
  for (auto step : steps) {
    co_await Frames(2);
    Guarded(this, "badges", [&] { (this->*step)(); });
  }
}

void RedDotController::FollowUpgrades() {
  Combine(AnyTrue({unitUpgradeState, towerUpgradeState, promoState}),
          ContentController::GetObservableUnlocked(ContentIndex::main_upgrade_open))
      .Subscribe(subs, [this](bool any, bool isOpen) { upgradeState = any && isOpen; });
}

void RedDotController::FollowBattle() {
  AnyTrue({achievementState, bonusChestState, boosterState}).Subscribe(subs, [this](bool any) { battleState = any; });
}

void RedDotController::FollowMissions() {
  using Category = MissionCategoryType;
  for (Category type :
       {Category::daily_mission, Category::weekly_mission, Category::monthly_mission, Category::achievement})
    MissionController::GetObservableNotifyClaimAll(type).Subscribe(subs, [this, type] {
      for (const auto* mission : GetConfig<MissionConfig>().GetConfigs(type))
        GetMissionState(mission->index) = MissionController::CanClaimReward(mission->index);
      GetMissionCategoryState(type) = MissionController::CanClaimAllReward(type);
      missionState = std::any_of(missionCategories_.begin(), missionCategories_.end(),
                                 [](const auto& category) { return category.second.Get(); });
    });
}

void RedDotController::FollowAttendance() {
  std::vector<Observable<bool>> calendars;
  for (const auto& calendar : GetConfig<AttendanceConfig>()) {
    calendars.push_back(AttendanceController::CanClaimRx(calendar.index));
    calendars.back().Subscribe(subs,
                               [this, number = calendar.index_num](bool can) { GetAttendanceState(number) = can; });
  }
  AnyTrue(calendars).Subscribe(subs, [this](bool any) { attendanceState = any; });
}

void RedDotController::FollowSummons() {
  const auto& model = GetPlayerModel<SummonModel>();
  Combine(model.countRx, model.rewardReceiveRx).Subscribe(subs, [this] {
    const int levels = GetConfig<SummonLevelConfig>().GetConfig(SummonType::summon)->index_num;
    GetSummonState(SummonType::summon) = SummonController::IsCanTakeReward(levels);
  });
  Combine(GetSummonState(SummonType::summon), ContentController::GetObservableUnlocked(ContentIndex::main_summon_open))
      .Subscribe(subs, [this](bool any, bool isOpen) { summonState = any && isOpen; });
}

RedDotController::Flag& RedDotController::GetUnitPromoStar(int index_num, int slot, int statIndex) {
  return unitPromoStars_[index_num][fmt::format("{}_{}", slot, statIndex)];
}
