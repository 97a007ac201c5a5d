/*
 * Runs coroutine tasks frame by frame and reads from the shared string trace how far they came. A
 * task runs at once up to its first wait and goes on as world.RunFrames() lets frames pass. It can
 * be ended early by its group, by a newer run or by a reload, but only at a wait; the destructor
 * of Guest then shows that its local variables are gone. SetUp() clears the trace, so each test
 * compares only its own.
 */
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/Task.h"
#include "engine/test/TestWorld.h"

namespace {

std::string trace;

Task<int> Answer(int frames) {
  co_await Frames(frames);
  co_return 42;
}

// The strings are taken by value, since references could dangle once the task waits and its caller
// goes on.
Task<> Write(std::string before, int frames, std::string after) {
  trace += before;
  co_await Frames(frames);
  trace += after;
}

Task<> Fail() {
  co_await Frames(1);
  throw std::runtime_error("the shop is closed");
}

struct Guest {
  ~Guest() { trace += "left"; }
};

Task<> Stay(Subscriptions* ends) {
  Guest guest;
  // If this group holds the running task, the task still goes on to its next wait, so the line
  // below is reached.
  if (ends) ends->Clear();
  trace += "still here, ";
  co_await Frames(1);
  trace += "never";
}

class Shop : public Component {
 public:
  Task<> Pay() {
    co_await Frames(3);
    paid = true;
    trace += "paid";
  }
  Task<> Leave() {
    object().Destroy();
    co_await Frames(2);
    // The object was destroyed two frames ago, so the component has to last until its task is
    // over.
    paid = true;
    trace += "gone";
  }
  bool paid = false;
};
COMPONENT(Shop);

Task<int> AskNobody() {
  Guest guest;
  co_await Frames(1);
  co_await Never{};
  co_return 1;
}
Task<> AwaitNobody() {
  Guest guest;
  co_await AskNobody();
  trace += "never";
}

Task<> Await(int* result) { *result = co_await Answer(2); }

Task<> AwaitAll(std::vector<int>* results) {
  std::vector<Task<int>> tasks;
  // All() is done when the slowest is, after 3 frames. Waiting for 0 frames is allowed.
  for (int frames : {3, 0, 1}) tasks.push_back(Answer(frames));
  *results = co_await All(std::move(tasks));
}

Task<> AwaitFailure() {
  try {
    co_await Fail();
  } catch (const std::exception& error) {
    trace += error.what();
  }
}

// The completion is a copy, yet End() on the caller's reaches it, so copies share one answer.
Task<> AwaitCompletion(Completion<int> answer) { trace += std::to_string(co_await answer); }

class TaskTest : public testing::Test {
 protected:
  void SetUp() override { trace.clear(); }
  TestWorld world;
};

}  // namespace

TEST_F(TaskTest, RunsAtOnceUpToItsFirstWait) {
  Write("a", 2, "b").Detach();
  EXPECT_EQ(trace, "a");
  world.RunFrames(1);
  EXPECT_EQ(trace, "a");
  world.RunFrames(1);
  EXPECT_EQ(trace, "ab");
}

TEST_F(TaskTest, WhoeverAwaitsItGoesOnInTheSameFrame) {
  int result = 0;
  Await(&result).Detach();
  // Answer() ends in the second frame, and Await() stores the result before that frame is over.
  world.RunFrames(2);
  EXPECT_EQ(result, 42);
  std::vector<int> results;
  AwaitAll(&results).Detach();
  world.RunFrames(3);
  EXPECT_EQ(results, (std::vector<int>{42, 42, 42}));
}

TEST_F(TaskTest, ErrorsReachWhoeverAwaitsOrTheLog) {
  AwaitFailure().Detach();
  world.RunFrames(1);
  EXPECT_EQ(trace, "the shop is closed");
  world.ExpectError("the shop is closed");
  Fail().Detach();
  world.RunFrames(1);
}

TEST_F(TaskTest, GoesOnAfterItsWidgetIsGone) {
  Shop& shop = world.Add<Shop>();
  shop.Pay().Detach();
  shop.object().Destroy();
  world.RunFrames(3);
  EXPECT_EQ(trace, "paid");
  world.Add<Shop>().Leave().Detach();
  world.RunFrames(2);
  EXPECT_EQ(trace, "paidgone") << "a task may destroy its own object";
}

TEST_F(TaskTest, EndsWithItsGroupAtItsWait) {
  Subscriptions group;
  Bound(group, Stay(nullptr));
  EXPECT_EQ(trace, "still here, ");
  group.Clear();
  // Clear() takes the waiting task apart on the spot, its guest included, without a frame.
  EXPECT_EQ(trace, "still here, left");
  world.RunFrames(2);
  EXPECT_EQ(LiveTasks(), 0);
}

namespace {
Task<> ClearsItself(Subscriptions* group) {
  co_await Frames(1);
  // The group holds this task and not Stay(), but what it awaits ends along with it.
  co_await Stay(group);
}
}  // namespace

TEST_F(TaskTest, MayEndItsOwnGroup) {
  Subscriptions group;
  Bound(group, ClearsItself(&group));
  world.RunFrames(3);
  EXPECT_EQ(trace, "still here, left");
  EXPECT_EQ(LiveTasks(), 0);
}

TEST_F(TaskTest, OfSeveralRunsTheLastWins) {
  Latest latest;
  latest.Start([] { return Write("a", 2, "A"); });
  latest.Start([] { return Write("b", 2, "B"); });
  world.RunFrames(3);
  // The second Start() ends the first run at its wait, so there is no "A".
  EXPECT_EQ(trace, "abB");
}

TEST_F(TaskTest, AReloadEndsTasksAtTheirWait) {
  world.Add<Shop>().Pay().Detach();
  Write("a", 1, "b").Detach();
  Object::Make(World::Root(Lifetime::application)).Add<Shop>().Pay().Detach();
  // Ends the scene's shop and the loose Write() at their waits, so "b" and one "paid" are missing
  // below.
  EndTasks(true);
  world.RunFrames(4);
  EXPECT_EQ(trace, "apaid") << "only that of the application's component goes on";
}

TEST_F(TaskTest, ACompletionEndsOnce) {
  Completion<int> answer;
  AwaitCompletion(answer).Detach();
  AwaitCompletion(answer).Detach();
  // Both who wait go on inside this call, without a frame; the second End() changes nothing.
  answer.End(1);
  answer.End(2);
  EXPECT_EQ(trace, "11");
}

TEST_F(TaskTest, TimersNeitherCatchUpNorOutliveTheirGroup) {
  Subscriptions subs;
  int ticks = 0, frames = 0, once = 0;
  Interval(subs, 0.25, [&] { ++ticks; });
  EveryFrame(subs, [&](float) { ++frames; });
  After(subs, 0.5, [&] { ++once; });
  Loop::RunEveryFrame();
  EXPECT_EQ(frames, 0) << "first in the next frame";
  world.RunFrames(10, 0.1);
  // Ticks are due at 0.25, 0.5, 0.75 and 1 s and come with the frames that reach these times.
  // Counting afresh from each tick would give only three, at 0.3, 0.6 and 0.9 s.
  EXPECT_EQ(ticks, 4);
  EXPECT_EQ(frames, 10);
  EXPECT_EQ(once, 1);
  subs.Clear();
  world.RunFrames(10, 0.1);
  EXPECT_EQ(frames, 10);
}

TEST_F(TaskTest, OneThatWaitsForNothingEndsQuietlyWithAllWhoAwaitIt) {
  AwaitNobody().Detach();
  Task<int> held = AskNobody();  // somebody may still ask for this one
  world.RunFrames(2);
  // The guests of AwaitNobody() and of the task it awaits have left. The third stays as long as
  // `held` exists.
  EXPECT_EQ(trace, "leftleft");
  EXPECT_FALSE(held.IsDone());
}
