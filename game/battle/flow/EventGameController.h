#pragma once
#include "game/battle/flow/StageModeGameController.h"

/// A battle of the normal event.
class EventNormalGameController : public StageModeGameController {
 protected:
  Task<> OnGameModeEndLoaded() override;
  Task<> ShowResult(Result result) override;
};

/// A battle of the frozen event. A tutorial that is about to speak does so before the stage is announced.
class EventFrozenGameController : public StageModeGameController {
 protected:
  Task<> OnGameModeLoaded() override;
  Task<> OnGameModeEndLoaded() override;
  Task<> ShowResult(Result result) override;
};
