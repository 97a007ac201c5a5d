#pragma once
#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/audio/Audio.h"

/// A sound device that nobody hears, while it lives. `Mix_Playing(-1)` counts what sounds.
struct SilentAudio {
  SilentAudio() {
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    Audio::Open();
  }
  ~SilentAudio() { Audio::Close(); }
  SilentAudio(const SilentAudio&) = delete;
};
