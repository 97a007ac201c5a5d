/*
 * Moves the player's settings to and from the save, gives language and nickname their first
 * values, and counts down the activations of triple speed. Loading comes before OnModelLoaded,
 * which fills from the config the counters that the save didn't bring.
 */
#include "game/state/SettingModel.h"

#include "game/base/StaticUtilsRandom.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/services/Platform.h"

// The fields stand in groups by the version that brought them, and an older save stops at its own
// check: version 5 ends after speedRx, and what follows keeps its default. A new field needs a
// higher ModelVersion and a check of its own behind the last group.
void SettingModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model SettingModel has invalid version={0}");
  stream.ReadOrWriteRxEnum(language, "language");
  stream.ReadOrWriteRxBool(notice, "notice");
  stream.ReadOrWriteRxBool(noticeNight, "noticeNight");
  stream.ReadOrWriteRxFloat(musicVolume, "musicVolume");
  stream.ReadOrWriteRxFloat(soundVolume, "soundVolume");
  if (version < 2) return;
  stream.ReadOrWriteBool(needToLogin, "needToLogin");
  stream.ReadOrWriteEnum(lastLoginStatus, "lastLoginStatus");
  if (version < 3) return;
  stream.ReadOrWriteRxString(nickName, "nickName");
  stream.ReadOrWriteBool(isChangeNameFirstTime, "isChangeNameFirstTime");
  stream.ReadOrWriteBool(isReviewShowed, "isReviewShowed");
  if (version < 4) return;
  stream.ReadOrWriteDicEnumObj(gameSpeedModes, "gameSpeedModes");
  if (version < 5) return;
  stream.ReadOrWriteRxEnum(speedRx, "speedRx");
  if (version < 6) return;
  stream.ReadOrWriteRxInt(battleSpeedBuyLeftRx, "battleSpeedBuyLeftRx");
  stream.ReadOrWriteRxDateTime(timeBattleSpeedLeftRx, "timeBattleSpeedLeftRx");
  if (version < 7) return;
  stream.ReadOrWriteRxInt(freeBattleSpeedLeftRx, "freeBattleSpeedLeftRx");
  if (version < 8) return;
  stream.ReadOrWriteBool(isNamePostDue, "isNamePostDue");
}

void SettingModel::GameSpeedData::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion, "model SettingModel.GameSpeedData has invalid version={0}");
  stream.ReadOrWriteRxEnum(speedRx, "speedRx");
}

void SettingModel::OnModelInitializing() {
  language = Platform::SystemLanguage();
  int length = GetConfig<GeneralConfig>().max_length_character_name();
  nickName = StaticUtils::RandomAnUID(length, false, true, true);
}

void SettingModel::OnModelLoaded() {
  const GeneralConfig& settings = GetConfig<GeneralConfig>();
  // Only the mark -1 is replaced. A stored 0 means used up and stays 0, so loading again doesn't
  // refill it.
  if (battleSpeedBuyLeftRx.Get() == unset)
    battleSpeedBuyLeftRx = settings.battle_x3_speed_ad_apply_limit_count().second;
  if (freeBattleSpeedLeftRx.Get() == unset) freeBattleSpeedLeftRx = settings.battle_x3_speed_ad_apply_start_amount();
}

void SettingModel::BoughtBattleSpeed() {
  // A reference, so the subtraction below changes the model's own counter and its observers hear
  // it. With 2 free and 3 for adverts, the free one drops to 1 and the other stays 3.
  Rx<int>& left = freeBattleSpeedLeftRx.Get() >= 1 ? freeBattleSpeedLeftRx : battleSpeedBuyLeftRx;
  left -= 1;
}
