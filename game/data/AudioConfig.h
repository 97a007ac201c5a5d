#pragma once
#include <string>
#include <vector>

#include "game/data/AudioEnums.h"
#include "game/data/DesignerAsset.h"

/// The clip of content/audio that is heard for each key. Keys may share one.
struct AudioConfig {
  struct AudioConfigItem {
    AudioKey key = AudioKey::none;
    std::string clip;
  };
  std::vector<AudioConfigItem> items;

  static AudioConfig Read(const std::string& address);
  /// Throws when the key has none.
  const std::string& GetClip(AudioKey key) const;
};
