#pragma once
#include "engine/core/Fields.h"
#include "game/base/SceneSingleton.h"

/// Starts the game anew: after a sign-out, or when another save takes the place of this one.
class GameReloader : public SceneSingleton<GameReloader> {
  FIELDS(SceneSingleton, loadScene)
  /// At the frame's end, until when everything is still there. Nothing of the old player is left afterwards.
  void Reload();

  std::string loadScene;
};
