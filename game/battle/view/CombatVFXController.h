#pragma once
#include "engine/base/Geometry.h"
#include "engine/core/Object.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

/// The effects of a battle. Whoever fights asks for them and goes on: nothing that happens waits for what is seen or
/// depends on it, so they may also be missing.
class CombatVFXController : public SceneSingleton<CombatVFXController> {
 public:
  struct Particle {
    VFXType vfxType = VFXType::undefined;
    Vec2 pos;
    Vec2 offset;  // mirrored with flipValue
    float size = 1;
    float flipValue = 1;  // -1: mirrored
    float speed = 1;
    Subscriptions* disposable = nullptr;  // it ends with that group
  };
  static void ShowParticle(const Particle&) {}

  struct Skeleton {
    VFXType vfxType = VFXType::undefined;
    Ref<Object> target;
    bool follows = false;  // or stays where the target was
    float size = 1;
    float flipValue = 1;
    float duration = -1;  // battle time; -1: its own
    Subscriptions* disposable = nullptr;
  };
  static void ShowSkeleton(const Skeleton&) {}

  /// Everything that is shown ends: a stage begins.
  static void ResetData() {}
  /// Units that have a buff glow from now on.
  static void LoadUnitBuffVFX() {}
};
