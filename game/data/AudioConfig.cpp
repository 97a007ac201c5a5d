/*
 * Reads the list of clips and walks it for a key; the first match counts.
 */
#include "game/data/AudioConfig.h"

#include "game/data/AssetJson.h"

ASSET_FIELDS(AudioConfig::AudioConfigItem, key, clip)
ASSET(AudioConfig, items)

const std::string& AudioConfig::GetClip(AudioKey key) const {
  for (const AudioConfigItem& item : items)
    if (item.key == key) return item.clip;
  throw Error("there is no clip for {}", EnumName(key));
}
