#pragma once
#include "game/app/SceneSingleton.h"
#include "game/data/Enums.h"

/// Music and sounds by their names.
class AudioController : public SceneSingleton<AudioController> {
 public:
  /// Takes the place of the piece before.
  void PlayMusic(AudioKey key);
  void StopMusic();
  void PlaySound(AudioKey key);
  /// Both volumes follow the settings from now on.
  void ListenChangeSettingModel();
};
