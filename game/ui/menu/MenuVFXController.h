#pragma once
#include "engine/core/Template.h"
#include "engine/particle/Emitter.h"
#include "game/base/SceneSingleton.h"

/// Sparks where the player touches the menu.
class MenuVFXController : public SceneSingleton<MenuVFXController> {
  FIELDS(SceneSingleton, tap)
  void OnStart() override;
  void OnUpdate() override;

  Ref<Emitter> tap;
};
