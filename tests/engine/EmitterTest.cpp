/*
 * Runs particle effects in a TestWorld and judges them by where their quads lie. Seen draws an
 * emitter into a Painter of its own and returns the middle of each quad, which the tests count or
 * compare with places. What is seen changes only when the world runs, so each test moves or sets
 * the emitter first, then runs frames, then looks.
 */
#include "engine/base/Random.h"
#include "engine/particle/Emitter.h"
#include "engine/test/TestWorld.h"

namespace {

/// Where the quads of an emitter lie, in the world.
std::vector<Vec2> Seen(Emitter& emitter) {
  Painter painter;
  // World units are kept as they are, and the bounds are wide enough for the farthest places used
  // here.
  painter.Begin({{1, 0}, {0, 1}, {}}, {{-9999, -9999}, {9999, 9999}});
  painter.PushTransform(emitter.object().ToWorld());
  emitter.OnDraw(painter);
  painter.PopTransform();
  painter.End();
  std::vector<Vec2> middles;
  auto vertices = painter.Vertices();
  // Four vertices make a quad, and the mean of two opposite corners is its middle.
  for (size_t i = 0; i + 3 < vertices.size(); i += 4)
    middles.push_back(Vec2{vertices[i].x + vertices[i + 2].x, vertices[i].y + vertices[i + 2].y} / 2);
  return middles;
}

}  // namespace

class EveryEffect : public testing::TestWithParam<std::string> {};

TEST_P(EveryEffect, ShowsSomethingAndGoes) {
  TestWorld world;
  auto& emitter = world.Add<Emitter>();
  emitter.effect = Effect::Load(GetParam());
  emitter.Play();
  size_t most = 0;
  for (int i = 0; i < 30; ++i) {
    emitter.object().SetPosition({static_cast<float>(i) * 10, 0});
    world.RunFrames(1);
    // The highest count is kept, as a short burst may be gone before the last frame.
    most = std::max(most, Seen(emitter).size());
  }
  EXPECT_GT(most, 0u);
  emitter.Stop();
  // Particles sent just before the stop may still live out their time, hence the whole length and
  // a little more.
  world.RunSeconds(emitter.effect.Length() + 0.1);
  EXPECT_FALSE(emitter.IsAlive());
}
// The names come from the content, so a new effect is tested without a change here.
INSTANTIATE_TEST_SUITE_P(Content, EveryEffect, testing::ValuesIn(Effect::Names()));

TEST(Emitter, ParticlesStayInTheWorldAndOneEmitterServesManyHits) {
  for (const char* effect : {"hit", "skill_cue"}) {  // some layers of the second one follow an emitter that moves
    TestWorld world;
    auto& emitter = world.Add<Emitter>();
    emitter.effect = Effect::Load(effect);
    emitter.object().SetScale(0.5f);
    emitter.Emit(1, {1000, 0});
    emitter.Emit(1, {-1000, 0}, 2);
    world.RunFrames(2);
    // The emitter leaves after sending. Particles that hung on it would now be seen near 5000
    // instead of where they were sent.
    emitter.object().SetPosition({0, 5000});
    std::vector<Vec2> seen = Seen(emitter);
    auto around = [&](Vec2 place) {
      return std::count_if(seen.begin(), seen.end(), [&](Vec2 one) { return Distance(one, place) < 300; });
    };
    EXPECT_GT(around({1000, 0}), 1) << effect;
    EXPECT_EQ(around({1000, 0}), around({-1000, 0})) << effect;
    // The two equal groups make up all that is seen, so nothing went along with the emitter.
    EXPECT_EQ(around({1000, 0}) * 2, static_cast<int>(seen.size())) << effect;
  }
}

TEST(Emitter, AReusedProjectileDrawsNoLineAcrossTheField) {
  TestWorld world;
  auto& emitter = world.Make<Emitter>("<effect effect='arrow_trail'/>");
  auto fly = [&](float from) {
    for (int i = 0; i < 5; ++i) {
      emitter.object().SetPosition({from + static_cast<float>(i) * 10, 0});
      world.RunFrames(1);
    }
  };
  fly(0);
  EXPECT_FALSE(Seen(emitter).empty());
  // Switching off and on stands for the reuse and must forget the first flight, which ended at 40.
  emitter.object().SetActive(false);
  emitter.object().SetActive(true);
  fly(2000);
  // A quad that joined the flights would have its middle near 1020.
  for (Vec2 one : Seen(emitter)) EXPECT_GT(one.x, 1999);
}

TEST(Emitter, PlaysWhenShownAndAtItsOwnSpeed) {
  TestWorld world;
  auto& emitter = world.Make<Emitter>("<effect effect='hit' active='false'/>");
  EXPECT_FALSE(emitter.IsAlive());
  emitter.object().SetActive(true);
  emitter.speed = 0.1f;
  // At a tenth of the speed, a second takes the effect only 0.1 seconds further.
  world.RunSeconds(1);
  EXPECT_TRUE(emitter.IsAlive());
  emitter.speed = 10;
  world.RunSeconds(0.1);
  EXPECT_FALSE(emitter.IsAlive());
}

TEST(Emitter, WhatIsSentFasterIsGoneSooner) {
  TestWorld world;
  auto& emitter = world.Add<Emitter>();
  emitter.effect = Effect::Load("hit");
  emitter.Emit(1, {1000, 0}, 1, 4);
  emitter.Emit(1, {-1000, 0});
  // At four times the speed a quarter of the length is enough, while the hit on the left has three
  // quarters still to go.
  world.RunSeconds(emitter.effect.Length() / 4 + 0.05);
  const std::vector<Vec2> seen = Seen(emitter);
  EXPECT_FALSE(seen.empty());
  for (Vec2 one : seen) EXPECT_LT(one.x, 0);
}

TEST(Emitter, AfterAWeekItGoesOnAsInItsFirstMinute) {
  TestWorld world;
  auto &rays = world.Make<Emitter>("<effect effect='rays'/>"),
       &clouds = world.Make<Emitter>("<effect effect='map_clouds'/>");
  auto turn = [&] {
    const Vec2 before = Seen(rays).front();
    world.RunFrames(30);
    return Distance(before, Seen(rays).front());
  };
  world.RunSeconds(60);
  const float turned = turn();
  const auto sent = static_cast<float>(Seen(clouds).size());
  // 6048 * 100 seconds are 604,800, a week.
  rays.speed = clouds.speed = 6048;
  world.RunSeconds(100);
  rays.speed = clouds.speed = 1;
  // A minute at normal speed lets the clouds settle as they had before the first count.
  world.RunSeconds(60);
  EXPECT_NEAR(turn(), turned, 0.01f * turned);
  EXPECT_NEAR(static_cast<float>(Seen(clouds).size()), sent, 0.3f * sent);
}

TEST(Emitter, WhatIsSeenChangesNoDecision) {
  TestWorld world;
  // This is a copy, so it still gives the number that Chance() would give if no effect had drawn
  // from it.
  Random before = Chance();
  auto& emitter = world.Make<Emitter>("<effect effect='coin_burst'/>");
  world.RunSeconds(1);
  Seen(emitter);
  EXPECT_EQ(Chance().Next(), before.Next());
}
