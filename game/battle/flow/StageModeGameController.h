#pragma once
#include "game/app/LocalizedText.h"
#include "game/battle/flow/GameController.h"

/// The modes whose stages are won one after the other: the story and the events.
class StageModeGameController : public GameController {
  FIELDS(GameController, bannerKey, winShakes, lossShakes)

  std::string bannerKey;                  // announces the stage
  float winShakes = 0.5, lossShakes = 1;  // seconds between the blows that bring a castle down

 protected:
  Task<> OnGameModeLoaded() override;
  Task<> OnCompleteGameMode() override;
  Task<> OnLoseGameMode() override;

  virtual TextParameters BannerParameters() const;
  /// The way on is open. `saved` was the next stage to play until now, `next` follows the one that was won.
  virtual void OnWon(int /*saved*/, int /*next*/, bool /*isFirstClear*/) {}

  struct Result {
    CombatRewards rewards;
    bool isStarChanged = false;
    std::string logId;
  };
  virtual Task<> ShowResult(Result result) = 0;

 private:
  CombatRewards GetRewardCompleteGameMode();
  void LogRewards(const CombatRewards& rewards, const std::string& logId) const;
};
