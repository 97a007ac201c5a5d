#pragma once
#include <string>

/// Sounds by address: "star1" is content/audio/star1.ogg. Without a sound device everything stays silent and nothing
/// fails.
namespace Audio {

/// Before that, and after Close, nothing is heard: tests are quiet.
void Open();
void Close();
/// The device has gone, or the desktop's sound with it: the music goes on as soon as there is one again.
void OpenAnew();

/// One piece at a time, looping, each from its beginning.
void PlayMusic(const std::string& address);
void StopMusic();
/// At most 32 at once, the oldest gives way. The same one within 50 ms sounds at most twice. `vary` changes the pitch
/// by up to that share, so that a crowd doesn't sound like a machine.
void PlaySound(const std::string& address, float vary = 0);
/// From 0 to 1, heard at once.
void SetMusicVolume(float volume);
void SetSoundVolume(float volume);
/// The music goes on where it was; sounds that are asked for meanwhile are left out.
void PauseAll(bool paused);

}  // namespace Audio
