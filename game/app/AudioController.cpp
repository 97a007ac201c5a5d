/*
 * Plays music and sounds by key, taking the clips from audioConfig_. The music volume is the
 * player's setting times musicShare_, which HushMusic lowers for a while after victory or defeat.
 */
#include "game/app/AudioController.h"

#include "engine/audio/Audio.h"
#include "engine/core/Tween.h"

COMPONENT(AudioController);

namespace {

/// By how much the pitch varies of what a crowd is heard by.
float VaryOf(AudioKey key) {
  return key == AudioKey::melee_attack || key == AudioKey::range_attack || key == AudioKey::kill_enemy ? 0.06f : 0;
}

}  // namespace

void AudioController::PlayMusic(AudioKey key) {
  Audio::PlayMusic(audioConfig_->GetClip(key));
  // Ends a running fade, which would otherwise go on changing the share under the new tune.
  tune_.Clear();
  musicShare_ = 1;
}

void AudioController::StopMusic() { Audio::StopMusic(); }

void AudioController::PlaySound(AudioKey key) {
  Audio::PlaySound(audioConfig_->GetClip(key), VaryOf(key));
  if (key == AudioKey::victory || key == AudioKey::lose) HushMusic();
}

void AudioController::HushMusic() {
  auto fade = [this](float to, double seconds) {
    return Tween::Float(
        tune_, [this] { return musicShare_.Get(); }, [this](float share) { musicShare_ = share; }, to, seconds);
  };
  tune_.Clear();
  // Down to 15% in 0.2 seconds, held for 4.8, then back in 1.5: 6.5 seconds in all.
  Tween::Sequence(tune_).Append(fade(0.15f, 0.2)).AppendPause(4.8).Append(fade(1, 1.5));
}

void AudioController::ListenChangeSettingModel(const Observable<float>& musicVolume,
                                               const Observable<float>& soundVolume) {
  Combine(musicVolume, soundVolume, musicShare_).Subscribe(subs, [](float music, float sound, float share) {
    // With sounds muted, the music isn't lowered for them.
    Audio::SetMusicVolume(sound > 0 ? music * share : music);
  });
  soundVolume.Subscribe(subs, Audio::SetSoundVolume);
}
