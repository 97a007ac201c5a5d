#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "engine/test/TestWorld.h"

namespace {

constexpr double frame = 1.0 / 60;

/// A world with one object to move and a value to change.
struct TweenTest : testing::Test {
  TestWorld world;
  Object& object = Object::Make(world.Root(), "moved");
  Subscriptions subs;
  float value = 0;
  int ends = 0;

  Tween To(float to, double seconds) {
    return Tween::Float(
               subs, [this] { return value; }, [this](float now) { value = now; }, to, seconds)
        .SetEase(Ease::linear);
  }
  std::function<void()> Count() {
    return [this] { ++ends; };
  }
};

}  // namespace

TEST(Ease, EachOneLeadsFromZeroToOneWithoutAJump) {
  for (const EnumMember& member : EnumMembers<Ease>()) {
    auto ease = static_cast<Ease>(member.value);
    EXPECT_EQ(Eased(ease, 0), 0) << member.name;
    EXPECT_EQ(Eased(ease, 1), 1) << member.name;
    for (int i = 0; i < 1000; ++i)
      ASSERT_NEAR(Eased(ease, static_cast<float>(i) / 1000), Eased(ease, static_cast<float>(i + 1) / 1000), 0.03)
          << member.name << " at " << i;
  }
  EXPECT_FLOAT_EQ(Eased(Ease::outQuad, 0.5f), 0.75f);
  EXPECT_GT(Eased(Ease::outBack, 0.7f), 1);
}

TEST(Curve, RunsThroughItsKeysAndStaysAtTheOutermost) {
  Curve hop{.keys = {{1, 0, 0, 4}, {2, 1, 0, 0}, {3, 0, -4, 0}}};
  EXPECT_EQ(hop.Evaluate(0), 0);
  EXPECT_FLOAT_EQ(hop.Evaluate(1.5f), 1);  // half way up, and the slope carries it
  EXPECT_EQ(hop.Evaluate(2), 1);
  EXPECT_EQ(hop.Evaluate(9), 0);
  EXPECT_EQ(Curve{}.Evaluate(1), 0);
}

TEST_F(TweenTest, LastsAsLongAsAWaitOfTheSameLength) {
  TweenScale(object, {2, 2}, 0.2).OnEnd(Count());
  double end = Clock::Now() + 0.2;
  while (Clock::Now() < end - frame / 2) {
    EXPECT_EQ(ends, 0);
    world.RunFrames(1);
  }
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(object.Scale(), (Vec2{2, 2}));
  EXPECT_EQ(LiveTweens(), 0);
}

TEST_F(TweenTest, TakesItsStartValueWhenItsTurnComes) {
  To(10, 1).SetDelay(0.5);
  world.RunSeconds(0.25);
  value = 8;
  world.RunSeconds(0.75);
  EXPECT_NEAR(value, 9, 0.05);
}

TEST_F(TweenTest, AnExplicitStartShowsAtOnce) {
  TweenScale(object, {1, 1}, 0.2).From(0);
  EXPECT_EQ(object.Scale(), Vec2{});
  TweenPosition(object, {5, 5}, 0.2).SetDelay(1).From(Vec2{1, 2});
  EXPECT_EQ(object.Position(), (Vec2{1, 2}));
}

TEST_F(TweenTest, NoLengthStillEndsWithItsCall) {
  To(3, 0).OnEnd(Count());
  EXPECT_EQ(ends, 0);
  world.RunFrames(1);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(value, 3);
}

TEST_F(TweenTest, TheLaterOneWritesLast) {
  To(100, 1);
  To(-100, 0.5);
  world.RunSeconds(0.4);
  EXPECT_LT(value, 0);
  world.RunSeconds(1);
  EXPECT_EQ(value, 100) << "the older one was never stopped";
}

TEST_F(TweenTest, EndsSilentlyWithItsGroupAndItsObject) {
  To(1, 0.1).OnEnd(Count());
  subs.Clear();
  TweenScale(object, {2, 2}, 0.1).OnEnd(Count());
  Tween::Sequence(subs).Append(TweenPosition(object, {9, 9}, 0.1)).AppendCall(Count()).OnEnd(Count());
  object.Destroy();
  world.RunSeconds(0.5);
  EXPECT_EQ(ends, 0);
  EXPECT_EQ(LiveTweens(), 0);
  To(1, 0.1).OnEnd(Count());
  subs.End();
  To(1, 0.1).OnEnd(Count());
  world.RunSeconds(0.5);
  EXPECT_EQ(ends, 0);
}

TEST_F(TweenTest, APooledCopyComesBackWithoutOldMovements) {
  Object& part = Object::Make(object, "part");
  object.BeginShowing();
  TweenPosition(part, {50, 0}, 1);
  ShakeRotation(part, 1, 30);
  world.RunSeconds(0.5);
  object.EndShowing();
  object.BeginShowing();
  part.SetPosition({});
  world.RunSeconds(1);
  EXPECT_EQ(part.Position(), Vec2{});
  EXPECT_EQ(part.Rotation(), 0);
}

TEST_F(TweenTest, RunsWhileItsObjectIsHidden) {
  object.SetActive(false);
  TweenScale(object, {2, 2}, 0.1).OnEnd(Count());
  world.RunSeconds(0.2);
  EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, Repeats) {
  struct Case {
    int times;
    Repeat kind;
    float after1_5, atEnd;
  } cases[] = {{2, Repeat::restart, 5, 10}, {2, Repeat::backAndForth, 5, 0}, {3, Repeat::incremental, 15, 30}};
  for (const Case& one : cases) {
    for (bool inSequence : {false, true}) {
      value = 0;
      ends = 0;
      Tween tween = To(10, 1);
      if (inSequence) tween = Tween::Sequence(subs).Append(tween);
      tween.SetRepeat(one.times, one.kind).OnEnd(Count());
      world.RunSeconds(1.5);
      EXPECT_NEAR(value, one.after1_5, 0.2) << EnumName(one.kind) << inSequence;
      EXPECT_EQ(ends, 0);
      world.RunSeconds(1.6);
      EXPECT_NEAR(value, one.atEnd, 1e-4) << EnumName(one.kind) << inSequence;
      EXPECT_EQ(ends, 1);
    }
  }
}

TEST_F(TweenTest, AnEndlessOneGoesOnAndCanBeCompleted) {
  Tween pulse = To(1, 0.5).SetRepeat(-1, Repeat::backAndForth);
  world.RunSeconds(10.25);
  EXPECT_NEAR(value, 0.5, 0.05);
  EXPECT_TRUE(pulse.IsRunning());
  pulse.Complete();
  EXPECT_EQ(value, 1);
  EXPECT_FALSE(pulse.IsRunning());
}

TEST_F(TweenTest, ASequencePlaysInOrderWithJoinsPausesAndCalls) {
  std::string order;
  auto note = [&](const char* what) { return [&order, what] { order += what; }; };
  Tween::Sequence(subs)
      .Append(To(1, 0.1).OnEnd(note("a")))
      .Join(TweenScale(object, {2, 2}, 0.2).OnEnd(note("b")))
      .AppendPause(0.1)
      .AppendCall(note("c"))
      .Append(To(5, 0.1).OnEnd(note("d")))
      .OnEnd(note("e"));
  world.RunSeconds(0.25);
  EXPECT_EQ(order, "ab");
  value = 3;  // the last part starts from here
  world.RunSeconds(0.1);
  EXPECT_EQ(order, "abc");
  EXPECT_GT(value, 3);
  world.RunSeconds(0.1);
  EXPECT_EQ(order, "abcde");
  EXPECT_EQ(value, 5);
}

TEST_F(TweenTest, APartThatIsOverWritesNoMore) {
  Tween::Sequence(subs).Append(To(1, 0.1)).AppendPause(1);
  world.RunSeconds(0.2);
  value = 7;
  world.RunSeconds(0.2);
  EXPECT_EQ(value, 7);
}

TEST_F(TweenTest, ASequenceGoesBackAndForth) {
  Tween::Sequence(subs)
      .Append(To(1, 0.5))
      .AppendCall(Count())
      .Append(TweenScale(object, {3, 3}, 0.5))
      .SetRepeat(4, Repeat::backAndForth);
  world.RunSeconds(1.25);
  EXPECT_NEAR(object.Scale().x, 2.75, 0.3);
  EXPECT_EQ(value, 1);
  world.RunSeconds(0.5);
  EXPECT_NEAR(value, 0.5, 0.05);
  EXPECT_EQ(object.Scale().x, 1);
  world.RunSeconds(3);
  EXPECT_EQ(value, 0);
  EXPECT_EQ(ends, 2) << "calls are made on the way forward only";
}

TEST_F(TweenTest, CompleteRewindAndKill) {
  struct Case {
    const char* name;
    void (*act)(Tween&);
    float value;
    int ends;
  } cases[] = {{"complete", [](Tween& t) { t.Complete(); }, 4, 2},
               {"complete silently", [](Tween& t) { t.Complete(false); }, 4, 0},
               {"rewind", [](Tween& t) { t.Rewind(); }, 0, 0},
               {"kill", [](Tween& t) { t.Kill(); }, 1, 0}};
  for (const Case& one : cases) {
    value = 0;
    ends = 0;
    Tween tween = Tween::Sequence(subs).Append(To(2, 0.5)).AppendCall(Count()).Append(To(4, 0.5)).OnEnd(Count());
    world.RunSeconds(0.25);
    one.act(tween);
    for (int i = 0; i < 2; ++i) {
      EXPECT_NEAR(value, one.value, 0.05) << one.name;
      EXPECT_EQ(ends, one.ends) << one.name;
      EXPECT_FALSE(tween.IsRunning());
      world.RunSeconds(1);
    }
  }
}

TEST_F(TweenTest, RewindsInsideItsOwnEndCall) {
  Tween sequence = Tween::Sequence(subs).Append(To(1, 0.1)).Append(To(2, 0.1));
  sequence.AppendCall([this, sequence]() mutable {
    ++ends;
    sequence.Rewind();
  });
  sequence.OnEnd(Count());
  world.RunSeconds(0.5);
  EXPECT_EQ(value, 0);
  EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, EverythingOfAnObjectAtOnce) {
  Object& other = Object::Make(world.Root(), "other");
  auto start = [&] {
    object.SetScale(1);
    object.SetPosition({});
    TweenScale(object, {2, 2}, 1).OnEnd(Count());
    Tween::Sequence(subs).Append(TweenPosition(object, {10, 0}, 1)).AppendPause(1);
    To(1, 1).SetObject(object);
    TweenScale(other, {2, 2}, 1);
    world.RunSeconds(0.5);
  };
  start();
  CompleteTweens(object);
  EXPECT_EQ(object.Scale().x, 2);
  EXPECT_EQ(object.Position().x, 10);
  EXPECT_EQ(value, 1);
  EXPECT_EQ(ends, 1);
  start();
  RewindTweens(object);
  EXPECT_EQ(object.Scale().x, 1);
  EXPECT_EQ(object.Position().x, 0);
  start();
  KillTweens(object);
  float scale = object.Scale().x;
  world.RunSeconds(1);
  EXPECT_EQ(object.Scale().x, scale);
  EXPECT_EQ(other.Scale().x, 2) << "others go on";
}

TEST_F(TweenTest, AShakeEndsInThePoseItBeganWith) {
  object.SetPosition({3, 4});
  ShakePosition(object, 0.5, {10, 10});
  float furthest = 0;
  for (int i = 0; i < 15; ++i) {
    world.RunFrames(1);
    furthest = std::max(furthest, Distance(object.Position(), {3, 4}));
  }
  EXPECT_GT(furthest, 3);
  ShakePosition(object, 0.5, {10, 10});  // begins from the pose, not from where the old one had got
  world.RunSeconds(0.6);
  EXPECT_EQ(object.Position(), (Vec2{3, 4}));
  ShakePosition(object, 0.5, {10, 10});
  world.RunSeconds(0.2);
  KillTweens(object);
  EXPECT_EQ(object.Position(), (Vec2{3, 4}));
}

TEST_F(TweenTest, ACallMayEndOrDestroyEverything) {
  Tween sequence = Tween::Sequence(subs);
  sequence.Append(TweenScale(object, {2, 2}, 0.1)).AppendCall([&] {
    subs.Clear();
    object.Destroy();
    To(1, 0).OnEnd(Count());
  });
  sequence.AppendCall([] { ADD_FAILURE() << "the sequence had ended"; });
  world.RunSeconds(0.5);
  EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, AnErrorInACallIsLoggedAndTheEndStillComes) {
  world.ExpectError("no such thing");
  Tween::Sequence(subs).AppendCall([] { throw std::runtime_error("no such thing"); }).OnEnd(Count());
  world.RunFrames(1);
  EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, CanBeAwaited) {
  static std::string order;
  order.clear();
  struct Runs {
    static Task<> It(Tween tween, const char* name) {
      co_await tween.Done();
      order += name;
    }
  };
  Tween killed = To(1, 1);
  Runs::It(killed, "killed ").Detach();
  Runs::It(To(1, 0.1).OnEnd([] { order += "end "; }), "awaited ").Detach();
  world.RunSeconds(0.2);
  EXPECT_EQ(order, "end awaited ");
  killed.Kill();
  world.RunFrames(1);
  EXPECT_EQ(order, "end awaited killed ");
  Runs::It(killed, "over").Detach();
  EXPECT_EQ(order, "end awaited killed over");
}
