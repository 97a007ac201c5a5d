/*
 * Plays looping music and short sounds through SDL_mixer. One shared State keeps the volumes, the
 * pause and the address of the music even while no device is open, and OpenDevice takes volumes
 * and music from there. Sounds are loaded when first played, and Close frees them with their
 * varied copies before it closes the device. When the device is lost, OpenAnew goes through Close
 * and OpenDevice and repeats that every few seconds until one opens.
 */
#include "engine/audio/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <map>
#include <set>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/core/Clock.h"

namespace {

constexpr int rate = 44100, channels = 2, voices = 32;
constexpr int pitches = 7;                // ways to vary a sound, the middle one as it is
constexpr double togetherSeconds = 0.05;  // the same sound twice in that time, not more often

struct FreeChunk {
  void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};
struct FreeMusic {
  void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};
using Chunk = std::unique_ptr<Mix_Chunk, FreeChunk>;

struct Sound {
  Chunk plain;
  std::map<int, Chunk> varied;  // by thousandths of its pitch
  std::array<double, 2> last{-1, -1};
};

struct State {
  bool open = false, paused = false;
  float musicVolume = 1, soundVolume = 1;
  std::string musicAddress;
  std::unique_ptr<Mix_Music, FreeMusic> music;
  std::map<std::string, Sound> sounds;
  std::set<std::string> missing;
  Subscriptions retry;
};

// It is never destroyed, so no chunk or music is freed at exit, when the mixer may have closed
// already.
State& All() {
  static auto* all = new State;
  return *all;
}

/// Empty when there is no such sound: then it says so once, also when nobody could hear it.
std::string FileOf(const std::string& address) {
  std::filesystem::path file = Files::Below(Files::Content(), "audio/" + address + ".ogg");
  if (std::filesystem::exists(file)) return file;
  if (All().missing.insert(address).second) LogError("there is no sound \"{}\"", address);
  return {};
}

// From 0 to 1 onto SDL_mixer's 0 to 128, so 0.5 gives 64; what lies outside is clamped.
int Level(float volume) { return static_cast<int>(std::lround(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME)); }

/// Played faster it sounds higher.
Chunk Faster(const Mix_Chunk& plain, float speed) {
  // One 16-bit value for each side, 4 bytes. This relies on OpenDevice, which allows the mixer no
  // other format.
  constexpr size_t frame = channels * sizeof(int16_t);
  size_t frames = plain.alen / frame, count = static_cast<size_t>(static_cast<float>(frames) / speed);
  if (count == 0) return nullptr;
  auto* bytes = static_cast<uint8_t*>(SDL_malloc(count * frame));
  auto* to = reinterpret_cast<int16_t*>(bytes);
  auto* from = reinterpret_cast<const int16_t*>(plain.abuf);
  for (size_t i = 0; i < count; ++i) {
    // Reads between two frames: at speed 1.5, frame 1 comes from 1.5, halfway between frames 1 and
    // 2. At the end both stay on the last frame.
    float at = static_cast<float>(i) * speed;
    size_t first = std::min(static_cast<size_t>(at), frames - 1), second = std::min(first + 1, frames - 1);
    for (size_t side = 0; side < channels; ++side) {
      float a = from[first * channels + side], b = from[second * channels + side];
      to[i * channels + side] = static_cast<int16_t>(std::lround(a + (b - a) * (at - static_cast<float>(first))));
    }
  }
  Chunk chunk(Mix_QuickLoad_RAW(bytes, static_cast<uint32_t>(count * frame)));
  if (chunk) chunk->allocated = 1;  // its bytes go with it
  return chunk;
}

Mix_Chunk* ChunkFor(Sound& sound, const std::string& file, float vary) {
  if (!sound.plain) sound.plain.reset(Mix_LoadWAV(file.c_str()));
  int step = vary > 0 ? ShownChance().NextInt(0, pitches) - pitches / 2 : 0;
  if (!sound.plain || step == 0) return sound.plain.get();
  // With `vary` 0.1 and step 2 the speed is 1 + 0.1 * 2 / 3, about 1.067, and the copy is kept
  // under 1067 for the next time.
  float speed = 1 + vary * static_cast<float>(step) / (pitches / 2);
  Chunk& varied = sound.varied[static_cast<int>(std::lround(speed * 1000))];
  if (!varied) varied = Faster(*sound.plain, speed);
  return varied.get();
}

/// False when there is none.
bool OpenDevice() {
  State& all = All();
  // What a device wants else is converted on the way to it.
  if (Mix_OpenAudioDevice(rate, AUDIO_S16SYS, channels, 1024, nullptr, 0) != 0) return false;
  // Set first, as the calls below reach the device only when it is.
  all.open = true;
  Mix_AllocateChannels(voices);
  Audio::SetMusicVolume(all.musicVolume);
  Audio::SetSoundVolume(all.soundVolume);
  // The address moves into a variable of its own, because PlayMusic calls StopMusic, which clears
  // the one in the state.
  if (std::string address = std::exchange(all.musicAddress, {}); !address.empty()) Audio::PlayMusic(address);
  return true;
}

}  // namespace

void Audio::Open() {
  if (!All().open && !OpenDevice()) LogInfo("there is no sound: {}", Mix_GetError());
}

void Audio::Close() {
  State& all = All();
  // Also without a device, or a retry still waiting would open one after all.
  all.retry.Clear();
  if (!all.open) return;
  Mix_HaltChannel(-1);
  StopMusic();
  all.sounds.clear();
  Mix_CloseAudio();
  Mix_Quit();
  all.open = false;
}

void Audio::OpenAnew() {
  constexpr double secondsToRetry = 5;
  State& all = All();
  // Close clears the address through StopMusic. Handed back before OpenDevice, it plays at once or
  // stays for the next retry.
  std::string music = all.musicAddress;
  Close();
  // A sound server that begins anew must find its devices free: nobody takes them past it meanwhile.
  if (const char* driver = SDL_GetCurrentAudioDriver()) SDL_SetHint(SDL_HINT_AUDIODRIVER, driver);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);  // it knows only the server that has gone
  all.musicAddress = std::move(music);
  if (!OpenDevice()) After(all.retry, secondsToRetry, OpenAnew);
}

void Audio::PlayMusic(const std::string& address) {
  State& all = All();
  const std::string file = FileOf(address);
  if (file.empty()) return;
  // Only now that the file is known to exist: a wrong address leaves the running piece alone.
  StopMusic();
  all.musicAddress = address;
  if (!all.open) return;
  all.music.reset(Mix_LoadMUS(file.c_str()));
  if (!all.music || Mix_PlayMusic(all.music.get(), -1) != 0)
    return LogError("music \"{}\": {}", address, Mix_GetError());
  // Started and then held, so that PauseAll(false) finds it to resume.
  if (all.paused) Mix_PauseMusic();
}

void Audio::StopMusic() {
  State& all = All();
  if (all.music) Mix_HaltMusic();
  all.music.reset();
  all.musicAddress.clear();
}

void Audio::PlaySound(const std::string& address, float vary) {
  State& all = All();
  const std::string file = FileOf(address);
  if (file.empty() || !all.open || all.paused || all.soundVolume <= 0) return;
  Sound& sound = all.sounds[address];
  double now = Clock::Now();
  // The clock may have been set back.
  if (sound.last[0] <= now && now - sound.last[0] < togetherSeconds) return;
  Mix_Chunk* chunk = ChunkFor(sound, file, vary);
  if (!chunk) return LogError("sound \"{}\": {}", address, Mix_GetError());
  // The older start comes first. After starts at 1.00 and 1.02 a third at 1.04 is dropped, one at
  // 1.06 plays. A sound that can't be loaded doesn't count.
  sound.last = {sound.last[1], now};
  int channel = Mix_GroupAvailable(-1);
  // All are busy: playing on a channel ends what it played before.
  if (channel < 0) channel = Mix_GroupOldest(-1);
  Mix_PlayChannel(channel, chunk, 0);
}

void Audio::SetMusicVolume(float volume) {
  All().musicVolume = volume;
  if (All().open) Mix_VolumeMusic(Level(volume));
}

void Audio::SetSoundVolume(float volume) {
  All().soundVolume = volume;
  if (All().open) Mix_Volume(-1, Level(volume));
}

void Audio::PauseAll(bool paused) {
  // Kept without a device too, since PlayMusic looks at it when one opens.
  All().paused = paused;
  if (!All().open) return;
  if (paused) {
    Mix_Pause(-1);
    Mix_PauseMusic();
  } else {
    Mix_Resume(-1);
    Mix_ResumeMusic();
  }
}
