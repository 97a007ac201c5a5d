#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/Picture.h"
#include "engine/particle/Emitter.h"
#include "game/data/DesignerAsset.h"
#include "game/data/EffectEnums.h"
#include "game/data/Enums.h"

// What designers set about the effects of a battle.

/// An effect of a character's own.
struct ScriptableVFXType {
  VFXCategoryType type = VFXCategoryType::undefined;
  VFXType vfxType = VFXType::undefined;
  float size = 1;
  Vec2 offset;  // mirrored with the character
  float z = 0;  // lies over effects with a lower one
  float delay = 0;
};

struct ScriptableVFXData {
  std::string resource_char;
  std::deque<ScriptableVFXType> vfxTypes;

  /// Null when there is none.
  const ScriptableVFXType* Find(VFXCategoryType type) const;
};

struct ScriptableCustomizeVFX {
  std::deque<ScriptableVFXData> datas;

  static ScriptableCustomizeVFX Read(const std::string& address);
  /// One without effects is added when there is none.
  ScriptableVFXData& Get(const std::string& resource_char);
  void Save(const std::string& address, const std::string& resource_char);
  const ScriptableVFXType* Find(const std::string& resource_char, VFXCategoryType type) const;
};

/// How many of a kind may be seen at once. What isn't listed has no limit.
struct ScriptableVFXOvercap {
  struct Data {
    VFXType vfxType = VFXType::undefined;
    int maxCapacity = 1000;
  };
  struct DataProjectile {
    std::string projectileName;
    int maxCapacity = 1000;
  };
  std::vector<Data> datas;
  std::vector<DataProjectile> dataProjectiles;

  static ScriptableVFXOvercap Read(const std::string& address);
  int Limit(VFXType type) const;
  int Limit(const std::string& projectileName) const;
};

/// Which drawings stand behind the types and projectiles. A type takes the first look whose name fits; * stands for
/// anything.
struct ScriptableEffectLooks {
  struct Look {
    std::string name;
    Effect effect;
    float size = 1;
    Color tint;
  };
  struct Projectile {
    std::string name;
    Picture picture;
    float size = 1;
    float spin = 0;   // degrees a second
    float angle = 0;  // at which a smaller one parts from it above, and another below; 0: none
    Effect trail;
    Color tint;  // of the trail
  };
  std::vector<Look> looks;
  std::vector<Projectile> projectiles;

  static ScriptableEffectLooks Read(const std::string& address);
  const Look* Find(const std::string& name) const;
  const Projectile* FindProjectile(const std::string& name) const;
};
