#include "game/app/AudioController.h"

#include "engine/audio/Audio.h"
#include "game/data/AudioEnums.h"

COMPONENT(AudioController);

void AudioController::PlayMusic(AudioKey key) { Audio::PlayMusic(EnumName(key)); }
void AudioController::StopMusic() { Audio::StopMusic(); }
void AudioController::PlaySound(AudioKey key) {
  if (key != AudioKey::none) Audio::PlaySound(EnumName(key));
}

void AudioController::Follow(const Observable<float>& music, const Observable<float>& sound) {
  music.Subscribe(subs, Audio::SetMusicVolume);
  sound.Subscribe(subs, Audio::SetSoundVolume);
}
