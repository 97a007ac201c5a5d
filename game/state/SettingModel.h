#pragma once
#include "game/data/Enums.h"
#include "game/state/BasePlayerModel.h"

/// What the player has chosen, and a few facts about his account. Whoever shows a setting reads and sets it here.
class SettingModel : public BasePlayerModel {
 public:
  struct GameSpeedData {
    static constexpr int ModelVersion = 1;
    void ReadOrWrite(IFileStream& stream, int version);

    void SetGameSpeed(GameSpeedType speedType) { speedRx = speedType; }
    GameSpeedType GetGameSpeedValue() const { return speedRx.Get(); }
    const Observable<GameSpeedType>& GetGameSpeedRx() const { return speedRx; }

    Rx<GameSpeedType> speedRx{GameSpeedType::normal};
  };

  int ModelVersion() const override { return 8; }
  void ReadOrWrite(IFileStream& stream, int version) override;
  void OnModelInitializing() override;
  void OnModelLoaded() override;

  void SetGameSpeed(GameSpeedType speedType) { speedRx = speedType; }
  GameSpeedType GetGameSpeedValue() const { return speedRx.Get(); }
  const Observable<GameSpeedType>& GetGameSpeedRx() const { return speedRx; }

  /// Uses one activation of triple speed: a free one while there are any, else one for an advert.
  void BoughtBattleSpeed();
  void SetBoughtBattleSpeed(int value) { battleSpeedBuyLeftRx = value; }
  void SetBattleSpeedTime(DateTime dt) { timeBattleSpeedLeftRx = dt; }

  Rx<Language> language;
  Rx<bool> notice{true}, noticeNight{true};
  Rx<float> musicVolume{1}, soundVolume{1};  // 0 to 1
  bool needToLogin = false;                  // the start-up signs in by itself
  ServerAPIResponseStatus lastLoginStatus = {};
  Rx<std::string> nickName;
  bool isChangeNameFirstTime = false;  // he has changed it once
  bool isNamePostDue = false;          // the leaderboards haven't heard of it
  bool isReviewShowed = false;
  OrderedMap<PartType, GameSpeedData> gameSpeedModes;
  Rx<GameSpeedType> speedRx{GameSpeedType::fast};
  Rx<int> battleSpeedBuyLeftRx{unset}, freeBattleSpeedLeftRx{unset};
  Rx<DateTime> timeBattleSpeedLeftRx;  // the end of the triple speed that runs

 private:
  static constexpr int unset = -1;
};
