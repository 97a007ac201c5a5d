#pragma once
#include "game/battle/flow/GameController.h"

/// The modes whose waves never end: what counts is how far the player came before his castle fell, or before he left.
class WaveModeGameController : public GameController {
 public:
  void OnQuit() override;

 protected:
  /// He left.
  Task<> OnCompleteGameMode() override;
  Task<> OnLoseGameMode() override;

  virtual LeaderboardType Board() const = 0;
  /// Remembers and posts what he reached.
  virtual void SaveHighScore() = 0;
  virtual Task<> ShowResult() = 0;

 private:
  void StoreRun();
};
