/*
 * Checks, charges and stores a change of nickname, and works out how long the faster battle speed
 * lasts. BuyNickName is the way for the player: it asks WhyNotBuyNickName, takes the price, stores
 * the name and then notes that the first change is used up. ChangeNickName alone neither checks
 * nor charges. The settings model holds the state for all of this.
 */
#include "game/meta/SettingController.h"

#include <algorithm>

#include "engine/text/Unicode.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/meta/ItemController.h"
#include "game/meta/LeaderboardController.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"

namespace {

SettingModel& Settings() { return GetPlayerModel<SettingModel>(); }

// The flag is set once the first change has been made, so that one is free and later ones cost
// gems.
int NamePrice() { return Settings().isChangeNameFirstTime ? GetConfig<GeneralConfig>().change_name_cost() : 0; }

constexpr char32_t lastOfBasicPlane = 0xFFFF;

/// Letters of every script and plain digits; no blanks, signs or emoji, and nothing that can't be seen.
bool MayStandInName(char32_t code) {
  constexpr char32_t firstAccented = 0xC0;
  // Below the accented letters just ASCII letters and digits pass, which also shuts out the signs
  // from 0x80 to 0xBF.
  if (code < firstAccented)
    return (code >= 'a' && code <= 'z') || (code >= 'A' && code <= 'Z') || (code >= '0' && code <= '9');
  return code <= lastOfBasicPlane && !IsSymbol(code) && !IsBlank(code) && !IsUnseen(code);
}

}  // namespace

Refusal SettingController::WhyNotBuyNickName(const std::string& nickName) {
  if (Refusal why = ItemController::WhyNotPay(CurrencyTypeExtension::ToItemIndex(CurrencyType::gem), NamePrice()))
    return why;
  if (nickName == Settings().nickName.Get()) return "uitext_change_name_input_same_current_nickname";
  // Length is counted in code points: an accented letter takes two bytes in UTF-8 but should count
  // once.
  const std::u32string letters = FromUtf8(nickName);
  // An emoji counts twice: a single one isn't too short, but no letter.
  const auto emoji = std::ranges::count_if(letters, [](char32_t code) { return code > lastOfBasicPlane; });
  const int length = static_cast<int>(letters.size()) + static_cast<int>(emoji);
  const int shortest = GetConfig<GeneralConfig>().min_length_character_name();
  const int longest = GetConfig<GeneralConfig>().max_length_character_name();
  if (length < shortest || length > longest) return {"uitext_change_name_nickname_length", {shortest, longest}};
  return std::ranges::all_of(letters, MayStandInName) ? Refusal() : "uitext_change_name_unsupported_character";
}

bool SettingController::BuyNickName(const std::string& nickName) {
  if (WhyNotBuyNickName(nickName)) return false;
  // The price must be taken before SetNickNameFirstTime below, which would make even the first
  // change cost gems.
  if (Settings().isChangeNameFirstTime)
    ItemController::Cost(CurrencyTypeExtension::ToItemIndex(CurrencyType::gem), NamePrice(), "ChangeName");
  ChangeNickName(nickName);
  SetNickNameFirstTime();
  return true;
}

void SettingController::ChangeNickName(const std::string& nickName) {
  Settings().nickName = nickName;
  // Saved together with the name before the post starts, so that a restart in between still finds
  // the post due.
  Settings().isNamePostDue = true;
  Settings().Save();
  LeaderboardController::ChangeNickNameSever().Detach();
}

int64_t SettingController::GetBattleSpeedTime() {
  auto [unit, count] = GetConfig<GeneralConfig>().battle_x3_speed_ad_apply_limit_time();
  // Any unit but the hour counts as minutes: 2 hours give 7200 seconds, 30 minutes give 1800.
  // Widening comes before the multiplication, so the product can't overflow an int.
  return int64_t{count} * (unit == ResetType::hour ? 3600 : 60);
}

int64_t SettingController::GetLongestBattleSpeedTime() {
  const GeneralConfig& general = GetConfig<GeneralConfig>();
  const int aDay = general.battle_x3_speed_ad_apply_limit_count().second;
  // Both counts are of uses already spent, found as the allowance less what is left.
  const int free = general.battle_x3_speed_ad_apply_start_amount() - Settings().freeBattleSpeedLeftRx.Get();
  const int today = aDay - Settings().battleSpeedBuyLeftRx.Get();
  // Adds one more full daily allowance to what was spent. With 2 free uses, 1 today, 5 a day and
  // 1800 seconds each, it is 8 * 1800 = 14400.
  return (free + today + aDay) * GetBattleSpeedTime();
}

void SettingController::SetNickNameFirstTime() {
  Settings().isChangeNameFirstTime = true;
  Settings().Save();
}
