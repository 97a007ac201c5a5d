#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/particle/Emitter.h"
#include "engine/ui/Image.h"
#include "game/base/SceneSingleton.h"
#include "game/data/EffectAssets.h"
#include "game/data/EffectEnums.h"

class IObjectBase;
class UnitBase;

/// The effects of a battle. Whoever fights asks for them and goes on: nothing that happens waits for what is seen or
/// depends on it, so they may also be missing.
class CombatVFXController : public SceneSingleton<CombatVFXController> {
  FIELDS(SceneSingleton, looks, dataCustomizeVFX, dataOvercapVFX, wornEffect, projectile)
  void OnUpdate() override;

  struct Particle {
    VFXType vfxType = VFXType::undefined;
    Vec2 pos;
    Vec2 offset;  // mirrored with flipValue
    float z = 0;  // lies over those with a lower one
    float size = 1;
    float flipValue = 1;                  // -1: mirrored
    float speed = 1;                      // of its playing
    bool hurries = false;                 // plays even faster in a fast battle
    Subscriptions* disposable = nullptr;  // when that group ends before it began, it doesn't come
  };
  /// Nothing while too many of its kind are seen.
  static void ShowParticle(const Particle& particle) { Show(particle, 0); }
  /// A character's own effect, in place of the usual one or on top of it. Null when it has none.
  static const ScriptableVFXType* GetCustomizeVFX(const std::string& resource_char, VFXCategoryType category);
  static bool ContainCategoryType(const std::string& resource_char, VFXCategoryType category) {
    return GetCustomizeVFX(resource_char, category);
  }
  /// That effect, with its own place and size on top of the given ones. Nothing where he has none.
  static void ShowCustomized(const std::string& resource_char, VFXCategoryType category, const Particle& particle);
  /// Hangs the picture of what flies on it, until the copy returns to its pool: the caster's own, or that of his skill.
  /// Nothing while too many of that skill's are in the air.
  static void ShowProjectile(Object& bullet, const std::string& resource_vfx, const std::string& resource_char,
                             bool flipped);
  /// Goes with a part of its wearer until the group ends. He wears each kind once. The category names the look of those
  /// who have none of their own.
  static void ShowAura(const std::string& resource_char, VFXCategoryType category, Ref<Object> part,
                       Subscriptions& group, float size = 1);

  /// Around its feet, until it falls.
  static void ShowBossAura(UnitBase& boss);

  struct Skeleton {
    VFXType vfxType = VFXType::undefined;
    Ref<Object> target;
    bool follows = false;  // or stays where the target was
    float size = 1;
    float flipValue = 1;
    Subscriptions* disposable = nullptr;  // one that follows goes with that group
  };
  static void ShowSkeleton(const Skeleton& skeleton);

  // Of a castle's skills: what falls from the sky, and the mark on the ground below it.
  static void ShowArrows(TeamType caster, float from, float to);
  static void ShowSword(TeamType caster, Vec2 pos, float range);

  /// Where a unit may be placed, until the group ends.
  static void ShowPlacement(const Rect& area, Subscriptions& group);

  /// Everything that is shown ends: a stage begins.
  static void ResetData();
  /// Units that have a buff glow from now on.
  static void LoadUnitBuffVFX();

  Asset<ScriptableEffectLooks> looks{"battle-effects"};
  Asset<ScriptableCustomizeVFX> dataCustomizeVFX{"unit-effects"};
  Asset<ScriptableVFXOvercap> dataOvercapVFX{"effect-caps"};
  Template wornEffect, projectile;

 private:
  using Look = ScriptableEffectLooks::Look;
  struct Glow {
    Ref<Object> unit;
    Keep<GroupItem> effect;
  };

  static void Show(const Particle& particle, float delay);
  void Emit(const Look& look, const Particle& particle);
  Emitter& Sender(const Look& look, const Particle& particle);
  /// As many of a limited type are seen as may be.
  bool IsOvercappedVfx(VFXType type);
  /// Counts one for as long as it is seen.
  void AddIfOvercapVFX(VFXType type, float seconds);
  /// Null when the look or the part is missing. It ends with the group or the answer.
  Keep<GroupItem> Wear(const std::string& look, Object* part, Vec2 scale, Subscriptions& group);
  Keep<GroupItem> Wear(VFXType type, Object* part, Vec2 scale, Subscriptions& group) {
    return Wear(EnumName(type), part, scale, group);
  }
  /// At its feet until it falls.
  Keep<GroupItem> WearAlive(VFXType type, UnitBase& unit, float size = 1);
  /// On the ground, that wide in the world.
  void Mark(VFXType type, Vec2 center, float width, float seconds);
  void FollowBuffs();
  void Glowing(std::vector<Glow>& glows, const std::vector<IObjectBase*>& units, bool any, VFXType type);

  /// One for all of a look at that z, one for the mirrored, and the same for those that hurry.
  struct SenderKey {
    float z;
    const Look* look;
    bool mirrored, hurries;
    auto operator<=>(const SenderKey&) const = default;
  };
  std::map<SenderKey, Ref<Emitter>> senders_;
  double now_ = 0;                               // frame time
  std::map<VFXType, std::vector<double>> ends_;  // when those of a limited type will have gone
  std::vector<Ref<Emitter>> worn_;
  friend class VFXProjectile;
  std::map<std::string, int> flying_;  // by the skill's name of them
  std::vector<Glow> buffed_, weakened_;
  Subscriptions stage_;
};

/// What flies: its picture, what it leaves in the air, and the smaller ones beside it.
class VFXProjectile : public Component {
  FIELDS(Component, image, anglerObjects, trail)
  void OnHide() override;
  void OnUpdate() override;
  void Setup(const std::string& resource_vfx, const ScriptableEffectLooks::Projectile& look, bool flipped);

  Ref<Image> image;
  std::vector<Ref<Image>> anglerObjects;
  Ref<Emitter> trail;

 private:
  void ShowPicture(Image& shown, const ScriptableEffectLooks::Projectile& look, float size, bool flipped);
  void DoMoveAngler();

  std::string counted_;  // among what flies
  float spin_ = 0;
  float drift_ = 0;  // of those beside it, for each unit of its way
  Vec2 from_;
};
