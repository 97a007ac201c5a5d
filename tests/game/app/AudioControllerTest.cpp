/*
 * Checks that the music drops while a victory sound can be heard, and returns when that sound is
 * muted or over.
 */
#include "engine/test/SilentAudio.h"
#include "engine/test/TestWorld.h"
#include "game/app/AudioController.h"

TEST(AudioController, TheMusicMakesRoomForAVictoryThatIsHeard) {
  Rx<float> music{0.8f}, sound{1};
  TestWorld world;
  const SilentAudio audio;
  auto& controller = world.Add<AudioController>();
  controller.ListenChangeSettingModel(music, sound);
  // With -1 the call only asks for the volume and leaves it as it is.
  const int usual = Mix_VolumeMusic(-1);
  controller.PlaySound(AudioKey::victory);
  world.RunSeconds(1);
  EXPECT_LT(Mix_VolumeMusic(-1), usual / 4);
  sound = 0;
  EXPECT_EQ(Mix_VolumeMusic(-1), usual) << "nobody hears the victory";
  sound = 1;
  world.RunSeconds(7);
  EXPECT_EQ(Mix_VolumeMusic(-1), usual);
}
