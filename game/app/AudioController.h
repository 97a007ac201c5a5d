#pragma once
#include "engine/core/Observable.h"
#include "game/base/SceneSingleton.h"
#include "game/data/AudioConfig.h"

/// Music and sounds by their keys. One without a clip throws.
class AudioController : public SceneSingleton<AudioController> {
 public:
  /// Takes the place of the piece before.
  void PlayMusic(AudioKey key);
  void StopMusic();
  /// While a victory or a defeat plays its own tune, the music steps back; another piece begins as loud as usual.
  void PlaySound(AudioKey key);
  /// Both volumes, from now on.
  void ListenChangeSettingModel(const Observable<float>& musicVolume, const Observable<float>& soundVolume);

 private:
  void HushMusic();

  Asset<AudioConfig> audioConfig_{"sounds"};
  Rx<float> musicShare_{1};  // of the player's volume
  Subscriptions tune_;
};
