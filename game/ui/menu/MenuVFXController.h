#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/core/Template.h"
#include "engine/particle/Emitter.h"
#include "game/base/SceneSingleton.h"
#include "game/data/EffectEnums.h"

/// Effects above the menu, such as the sparks where the player touches it.
class MenuVFXController : public SceneSingleton<MenuVFXController> {
  FIELDS(SceneSingleton, templateVfx)
  void OnUpdate() override;
  /// Sends the effect out once more.
  void ShowParticle(VFXType vfxType, Vec2 pos);

  Template templateVfx;

 private:
  Emitter& GetVfx(VFXType type);
  OrderedMap<VFXType, Ref<Emitter>> cacheVfx_;
};
