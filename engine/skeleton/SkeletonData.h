#pragma once
#include "engine/skeleton/Rig.h"
#include "engine/skeleton/SkeletonView.h"

/// One row of content/skeleton/characters.json.
struct Skeleton::Data {
  /// Drawings and colours. Another skin adds to those of the first.
  struct Skin {
    std::string name;
    std::vector<std::string> art;                // later drawings replace parts of the same name
    std::map<std::string, std::string> colours;  // material to colour, or to another material
  };

  std::string name;
  std::shared_ptr<const Rig> rig;
  float size = 1;
  Rect portrait;  // what its card shows: that of the rig, unless the row says otherwise
  std::map<std::string, std::string> aliases;
  std::vector<Skin> skins;

  /// Null when there is no such movement.
  const Rig::Animation* Find(const std::string& animation) const;
  /// The first one when there is none of that name.
  const Skin& FindSkin(const std::string& skin) const;
};
