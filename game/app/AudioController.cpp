#include "game/app/AudioController.h"

#include "engine/audio/Audio.h"

COMPONENT(AudioController);

void AudioController::PlayMusic(AudioKey key) { Audio::PlayMusic(audioConfig_->GetClip(key)); }
void AudioController::StopMusic() { Audio::StopMusic(); }
void AudioController::PlaySound(AudioKey key) { Audio::PlaySound(audioConfig_->GetClip(key)); }

void AudioController::ListenChangeSettingModel(const Observable<float>& musicVolume,
                                               const Observable<float>& soundVolume) {
  musicVolume.Subscribe(subs, Audio::SetMusicVolume);
  soundVolume.Subscribe(subs, Audio::SetSoundVolume);
}
