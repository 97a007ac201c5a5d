#pragma once
#include <string>

#include "game/app/Refusal.h"

/// The player's name, and how long battles may run at triple speed.
namespace SettingController {

/// A name that can't be one, or the gems for it: only the first change is free.
Refusal WhyNotBuyNickName(const std::string& nickName);
bool BuyNickName(const std::string& nickName);
/// Saves, and tells the leaderboards.
void ChangeNickName(const std::string& nickName);
/// He has changed it once.
void SetNickNameFirstTime();

/// Seconds at triple speed, for one grant.
int64_t GetBattleSpeedTime();
/// The most that can be left: of all grants since yesterday.
int64_t GetLongestBattleSpeedTime();

}  // namespace SettingController
