/*
 * Steps a bare HitBase by battle time and frame time, the two arguments of Step, and checks when
 * crowd control lets it go.
 */
#include "engine/test/TestWorld.h"
#include "game/battle/units/HitBase.h"

TEST(CrowdControl, RunsOutInBattleTimeAndFasterWithEachCall) {
  TestWorld world;
  HitBase hit;
  hit.ccStun.CrowdControl(2);
  hit.Step(0, 1);
  EXPECT_TRUE(hit.isCC()) << "not while the battle is paused";
  // Two calls of 2 leave about 1: it holds after 0.9 and is over after 1.1.
  hit.ccStun.CrowdControl(2);
  hit.Step(0.9f, 0.9f);
  EXPECT_TRUE(hit.isCC());
  hit.Step(0.2f, 0.2f);
  EXPECT_FALSE(hit.isCC());
}

TEST(CrowdControl, TheFrostPushesInFrameTime) {
  TestWorld world;
  HitBase hit;
  hit.ccFreeze.Setup(nullptr, 1, 0.5f);
  hit.Step(0, 0.4f);
  EXPECT_TRUE(hit.isCC());
  hit.Step(0, 0.2f);
  EXPECT_FALSE(hit.isCC());
  hit.ccStun.CrowdControl(CrowdControlBase::UNLIMITED);
  hit.Step(1000, 1000);
  EXPECT_TRUE(hit.isCC());
  hit.Reset();
  EXPECT_FALSE(hit.isCC());
}
