/*
 * Plays text scripts against a small scene and checks what they press and how they fail. Step() is
 * called until it returns false, with a frame of the world after each step, so that the scene can
 * answer what the script did. A failure comes as an exception that names the script, the line, the
 * command and the reason.
 */
#include <csignal>

#include "engine/app/Program.h"
#include "engine/app/Script.h"
#include "engine/base/Files.h"
#include "engine/test/TestWorld.h"
#include "engine/ui/Widgets.h"

namespace {

// Both rows and their parts share their names, so it takes an index to reach the second. "cover"
// comes later and is larger, so it lies above "covered".
constexpr const char* screen = R"(
  <node name="screen">
    <node name="row" x="-300"><button name="btn" size="100"/><label name="txt" text="first one"/></node>
    <node name="row" x="300"><button name="btn" size="100"/><label name="txt" text="second"/></node>
    <node name="covered" y="300" size="100"><PointerTarget/></node>
    <node name="cover" y="300" size="400"><PointerTarget/></node>
  </node>)";

struct Case {
  const char* name;
  const char* commands;
  const char* error;
};

class ScriptErrors : public testing::TestWithParam<Case> {};

}  // namespace

TEST_P(ScriptErrors, NameTheLineAndTheReason) {
  TestWorld world;
  world.Make(screen);
  world.RunFrames(1);
  std::string error;
  try {
    for (Script script(GetParam().commands, "tour"); script.Step();) world.Frame();
  } catch (const std::exception& thrown) {
    error = thrown.what();
  }
  EXPECT_EQ(error, GetParam().error);
}

INSTANTIATE_TEST_SUITE_P(
    Script, ScriptErrors,
    testing::Values(
        Case{"none",
             "# a comment\n\ntap btn\ntap row[1]/btn\nexpect row[0] first one\nexpect Label[1] second\nquit\nwhat", ""},
        Case{"covered", "\ntap covered", "tour:2: tap covered: scene/screen/cover lies above it"},
        Case{"missing", "tap row[2]/btn", "tour:1: tap row[2]/btn: there is no row[2]/btn"},
        Case{"never_comes", "until btnLate 0.1", "tour:1: until btnLate 0.1: it didn't come within 0.1 s"},
        Case{"another_text", "expect row second", "tour:1: expect row second: it says \"first one\""},
        Case{"unknown", "press btn", "tour:1: press btn: there is no such command"},
        Case{"no_number", "wait long", "tour:1: wait long: \"long\" is no number"},
        Case{"bad_index", "tap row[x]", "tour:1: tap row[x]: \"row[x]\" has no index from 0"},
        Case{"nobody_writes", "type hello", "tour:1: type hello: no text field is in use"}),
    [](auto& info) { return info.param.name; });

TEST(Script, PressesTheRowThatWasMeant) {
  TestWorld world;
  Object& made = world.Make(screen);
  int clicks[2] = {};
  Subscriptions subs;
  // The handler copies i, because it is called long after the loop is over.
  for (size_t i : {0, 1}) made.GetBelow<Button>()[i]->onClick.Subscribe(subs, [&clicks, i] { ++clicks[i]; });
  // Two paths lead to the second button. The first is pressed by its place on the canvas and then
  // held for 1 s, which is a click, too.
  world.Play("tap row[1]/btn\ntap screen/row[1]/btn\ntap -300 0\nhold row[0]/btn 1");
  EXPECT_EQ(clicks[0], 2);
  EXPECT_EQ(clicks[1], 2);
}

TEST(Script, ThatHangsEndsWhenItIsTold) {
  // In this style the child process runs the test again from its start, so it writes the script
  // itself.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const std::string folder = testing::TempDir(), file = folder + "hanging.txt";
  Files::Write(file, "wait 1");
  const char* words[] = {"", "--data", folder.c_str(), "--script", file.c_str()};
  // The signal comes while the script still has to wait. If Run() returned instead, the process
  // would exit normally and the test would fail.
  EXPECT_EXIT(std::exit(Program::Run(5, words, {.start = [] { std::raise(SIGTERM); }})),
              testing::KilledBySignal(SIGTERM), "");
  std::filesystem::remove(file);
}
