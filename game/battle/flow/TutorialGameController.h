#pragma once
#include "game/app/AssetManager.h"
#include "game/battle/flow/GameController.h"

/// The battle that the first tutorial leads through. Nothing is won in it; it ends with the tutorial.
class TutorialGameController : public GameController {
 public:
  Task<> LoadStage(bool loadWave) override;

 protected:
  Task<> OnGameModeLoaded() override;
  Task<> OnCompleteGameMode() override;
  Task<> OnLoseGameMode() override;

 private:
  Task<> PreloadGame();

  AssetGroup skeletons_;
};
