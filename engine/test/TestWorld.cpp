/*
 * Gives a test a clean world with a known clock and known chance, and drives it frame by frame.
 * The constructor catches logged errors and sorts them into expected and unexpected; the
 * destructor ends everything, then reports what is left over.
 */
#include "engine/test/TestWorld.h"

#include <algorithm>

#include "engine/app/Script.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/Task.h"
#include "engine/text/Counting.h"
#include "engine/ui/Pointer.h"

TestWorld::TestWorld() {
  EndEverything();
  World::TellBackground(false);
  Clock::Reset();
  Input::Reset();
  Chance().Seed(1);
  ShownChance().Seed(2);
  // Counted after the cleaning: those that outlive a test are no fault of this one.
  subscriptions_ = LiveSubscriptions();
  SetLogSink([this](LogLevel level, const std::string& line) {
    if (level != LogLevel::error) return;
    auto found = std::find_if(expected_.begin(), expected_.end(),
                              [&](auto& part) { return line.find(part) != std::string::npos; });
    if (found != expected_.end())
      expected_.erase(found);
    else
      unexpected_.push_back(line);
  });
}

TestWorld::~TestWorld() {
  EndEverything();
  Counting::Use("en");  // its player may have chosen another language
  // The sink holds `this` and must not outlive it. It goes after EndEverything, so errors while
  // ending still count.
  SetLogSink({});
  for (const std::string& line : unexpected_) ADD_FAILURE() << "logged: " << line;
  for (const std::string& part : expected_) ADD_FAILURE() << "no error said: " << part;
  EXPECT_EQ(World::LiveObjects(), 0) << "objects are left";
  EXPECT_EQ(LiveTasks(), 0) << "tasks are left";
  EXPECT_EQ(LiveSubscriptions(), subscriptions_) << "subscriptions are left";
}

Object& TestWorld::Make(const std::string& xml) { return Instantiate(ParseTemplate(xml), Root()); }

void TestWorld::Frame(double seconds) {
  Loop::Begin(seconds);
  Input::Step();
  Loop::Run();
  Loop::End();
}

void TestWorld::RunFrames(int count, double seconds) {
  for (int i = 0; i < count; ++i) Frame(seconds);
}

void TestWorld::RunSeconds(double seconds) {
  // Rounding in the sum of many frames may leave the clock a hair short of the end, which would
  // cost one frame more.
  double end = Clock::Now() + seconds - 1e-6;
  while (Clock::Now() < end) Frame();
}

bool TestWorld::RunUntil(const std::function<bool()>& test, double seconds) {
  double end = Clock::Now() + seconds;
  // Asked before the clock is, so what is true already takes no frame, and the last frame still
  // counts.
  while (!test()) {
    if (Clock::Now() >= end) {
      ADD_FAILURE() << "it didn't come true within " << seconds << " s";
      return false;
    }
    Frame();
  }
  return true;
}

bool TestWorld::Play(const std::string& commands) {
  try {
    Frame();
    for (Script script(commands); script.Step();) Frame();
    return true;
  } catch (const std::exception& error) {
    ADD_FAILURE() << error.what();
    return false;
  }
}
