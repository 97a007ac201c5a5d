#include "engine/audio/Audio.h"

// Silence, as on a machine without a sound device.
void Audio::PlayMusic(const std::string&) {}
void Audio::StopMusic() {}
void Audio::PlaySound(const std::string&, float) {}
void Audio::SetMusicVolume(float) {}
void Audio::SetSoundVolume(float) {}
void Audio::PauseAll(bool) {}
