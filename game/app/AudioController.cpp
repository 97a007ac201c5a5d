#include "game/app/AudioController.h"

#include "engine/audio/Audio.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"

COMPONENT(AudioController);

void AudioController::PlayMusic(AudioKey key) { Audio::PlayMusic(EnumName(key)); }
void AudioController::StopMusic() { Audio::StopMusic(); }
void AudioController::PlaySound(AudioKey key) { Audio::PlaySound(EnumName(key)); }

void AudioController::ListenChangeSettingModel() {
  auto& settings = GetPlayerModel<SettingModel>();
  settings.musicVolume.Subscribe(subs, Audio::SetMusicVolume);
  settings.soundVolume.Subscribe(subs, Audio::SetSoundVolume);
}
