#pragma once
#include "engine/core/Fields.h"

/// A short way into the game: the player has all tutorials behind him from the next load of his saves. Tests and tools
/// say so by `isWanted`, a script by F3 in its first line.
class ExperiencedPlayer : public Component {
 public:
  void OnUpdate() override;

  static inline bool isWanted = false;
};
