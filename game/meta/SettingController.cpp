#include "game/meta/SettingController.h"

#include <algorithm>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/TimeController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"

namespace {
SettingModel& Settings() { return GetPlayerModel<SettingModel>(); }
}  // namespace

void SettingController::ChangeNickName(const std::string& nickName) {
  Settings().nickName = nickName;
  Settings().Save();
  LeaderboardController::ChangeNickNameSever().Detach();
}

void SettingController::SetNickNameFirstTime() {
  Settings().isChangeNameFirstTime = true;
  Settings().Save();
}

bool SettingController::CanBuyBattleSpeed() {
  bool isUnlimited = GetConfig<GeneralConfig>().battle_x3_speed_ad_apply_limit_count().first == ResetType::none;
  return isUnlimited || Settings().battleSpeedBuyLeftRx.Get() > 0 || Settings().freeBattleSpeedLeftRx.Get() > 0;
}

bool SettingController::BuyBattleSpeed() {
  if (!CanBuyBattleSpeed()) return false;
  auto [type, count] = GetConfig<GeneralConfig>().battle_x3_speed_ad_apply_limit_time();
  int64_t minutes = type == ResetType::hour ? 60 * int64_t{count} : count;
  Settings().BoughtBattleSpeed();
  DateTime start = std::max(Settings().timeBattleSpeedLeftRx.Get(), TimeController::UtcNow());
  Settings().SetBattleSpeedTime(start.AddSeconds(60 * minutes));
  Settings().Save();
  return true;
}

bool SettingController::StillHaveBattleSpeed() {
  return Settings().timeBattleSpeedLeftRx.Get() > TimeController::UtcNow();
}
