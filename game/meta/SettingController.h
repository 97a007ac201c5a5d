#pragma once
#include <string>

/// The player's name, and the triple speed in battle, which he gets for a while at a time.
namespace SettingController {

/// Saves, and tells the leaderboards.
void ChangeNickName(const std::string& nickName);
/// He has changed it once.
void SetNickNameFirstTime();

bool CanBuyBattleSpeed();
/// Adds to the time that is left. False when there is no grant left.
bool BuyBattleSpeed();
bool StillHaveBattleSpeed();

}  // namespace SettingController
