/*
 * Checks Audio through SDL_mixer itself: each test calls Audio, lets the time of the world pass
 * and asks the mixer what plays. The gap between equal sounds runs by the world's time, so the
 * tests run the world between calls that should all be heard.
 */
#include "engine/test/SilentAudio.h"
#include "engine/test/TestWorld.h"

namespace {

struct AudioTest : testing::Test {
  AudioTest() { Audio::SetSoundVolume(1); }  // a player may have turned it down
  TestWorld world;
  SilentAudio audio;
};

}  // namespace

TEST_F(AudioTest, EqualSoundsAtOnceAreHeardTwiceAtMost) {
  for (int i = 0; i < 10; ++i) Audio::PlaySound("victory", 0.06f);
  EXPECT_EQ(Mix_Playing(-1), 2);
  // This is the gap that was passed to PlaySound, so two more may join the two that still play.
  world.RunSeconds(0.06);
  for (int i = 0; i < 10; ++i) Audio::PlaySound("victory", 0.06f);
  EXPECT_EQ(Mix_Playing(-1), 4);
}

TEST_F(AudioTest, TheOldestGivesWay) {
  Audio::PlaySound("lose");
  Mix_Chunk* first = Mix_GetChunk(0);
  // One "lose" and 31 times "victory" make 32 sounds, each far enough from the last not to be
  // dropped as its equal.
  for (int i = 0; i < 31; ++i) {
    world.RunSeconds(0.06);
    SDL_Delay(1);  // the mixer tells by its own clock who is older
    Audio::PlaySound("victory");
  }
  EXPECT_EQ(Mix_Playing(-1), 32);
  EXPECT_EQ(Mix_GetChunk(0), first);
  world.RunSeconds(0.06);
  Audio::PlaySound("victory");
  EXPECT_EQ(Mix_Playing(-1), 32);
  EXPECT_NE(Mix_GetChunk(0), first);
}

TEST_F(AudioTest, MusicGoesOnUntilAnotherComes) {
  Audio::PlayMusic("music_main_menu");
  EXPECT_TRUE(Mix_PlayingMusic());
  Audio::PauseAll(true);
  EXPECT_TRUE(Mix_PausedMusic());
  Audio::PlayMusic("music_combat");
  // Music chosen during a pause takes over but stays paused until PauseAll(false).
  EXPECT_TRUE(Mix_PausedMusic());
  Audio::PauseAll(false);
  EXPECT_FALSE(Mix_PausedMusic());
  Audio::StopMusic();
  EXPECT_FALSE(Mix_PlayingMusic());
}

TEST_F(AudioTest, MusicGoesOnWithTheNextDevice) {
  Audio::PlayMusic("music_main_menu");
  // No driver has this name, so no device can be opened.
  SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "nothing", SDL_HINT_OVERRIDE);
  Audio::OpenAnew();
  world.RunSeconds(12);
  EXPECT_FALSE(Mix_PlayingMusic());
  // There is no device to play this, yet the wish must be kept for the next one.
  Audio::PlayMusic("music_combat");
  SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
  world.RunSeconds(6);
  EXPECT_TRUE(Mix_PlayingMusic());
}

TEST_F(AudioTest, AMissingSoundIsSaidOnceAndAMissingDeviceNever) {
  world.ExpectError("no sound \"applause\"");
  Audio::PlaySound("applause");
  Audio::PlaySound("applause");
  Audio::Close();
  SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "nothing", SDL_HINT_OVERRIDE);
  Audio::Open();
  Audio::PlayMusic("music_combat");
  Audio::PlaySound("star1");
  Audio::SetMusicVolume(0.5f);
  Audio::StopMusic();
}
