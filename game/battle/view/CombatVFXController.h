#pragma once
#include <string>

#include "engine/base/Geometry.h"
#include "engine/core/Object.h"
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

class UnitBase;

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
  /// Whether a character has an effect of its own in place of the usual one, or on top of it.
  static bool ContainCategoryType(const std::string& /*resource_char*/, VFXCategoryType) { return false; }
  /// That effect, with its own place and size on top of the given ones. Nothing where he has none.
  static void ShowCustomized(const std::string& /*resource_char*/, VFXCategoryType, const Particle&) {}
  /// Hangs the picture of what flies on it, until the copy returns to its pool.
  static void ShowProjectile(Object& /*bullet*/, const std::string& /*name*/, bool /*flipped*/) {}
  /// Goes with a part of its wearer until the group ends. He wears each kind once.
  static void ShowAura(const std::string& /*resource_char*/, VFXCategoryType, Ref<Object> /*part*/, Subscriptions&) {}

  /// Around its feet, until it falls.
  static void ShowBossAura(UnitBase& /*boss*/) {}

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

  // Of a castle's skills: what falls from the sky, and the mark on the ground below it.
  static void ShowArrows(TeamType /*caster*/, float /*from*/, float /*to*/, float /*speed*/) {}
  static void ShowSword(TeamType /*caster*/, Vec2 /*pos*/, float /*range*/, float /*speed*/) {}

  /// Where a unit may be placed: `size` around `center`, until the group ends.
  static void ShowPlacement(Vec2 /*center*/, float /*size*/, Subscriptions&) {}

  /// Everything that is shown ends: a stage begins.
  static void ResetData() {}
  /// Units that have a buff glow from now on.
  static void LoadUnitBuffVFX() {}
};
