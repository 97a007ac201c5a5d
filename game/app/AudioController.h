#pragma once
#include "engine/core/Observable.h"
#include "game/base/SceneSingleton.h"
#include "game/data/AudioEnums.h"
#include "game/data/Enums.h"

/// Music and sounds by their names.
class AudioController : public SceneSingleton<AudioController> {
 public:
  /// Takes the place of the piece before.
  void PlayMusic(AudioKey key);
  void StopMusic();
  void PlaySound(AudioKey key);
  /// Both volumes, from now on.
  void Follow(const Observable<float>& music, const Observable<float>& sound);
};
