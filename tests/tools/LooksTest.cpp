/*
 * Runs the search for layout faults over small scenes written as XML. A case holds a scene and a
 * part of the expected message, or no message where the scene is to pass. The one test body builds
 * the scene, gives its buttons something to do, lets two frames pass and compares what
 * FindLookFaults returns.
 */
#include <gmock/gmock.h>

#include "engine/test/TestWorld.h"
#include "engine/ui/Widgets.h"
#include "tools/looks/Looks.h"

namespace {

struct Case {
  const char *name, *xml, *fault;  // null: nothing is wrong
};
// GoogleTest finds this by the namespace of Case and prints the name instead of the raw bytes of
// the struct.
void PrintTo(const Case& one, std::ostream* out) { *out << one.name; }

class LooksTest : public testing::TestWithParam<Case> {};

}  // namespace

TEST_P(LooksTest, SaysWhatDoesNotFit) {
  TestWorld world;
  world.Make(GetParam().xml);
  Subscriptions subs;
  // A button without a listener is a fault of its own. An empty handler keeps that out of the
  // other cases, and the one named idle goes without.
  for (Button* button : world.Root().GetBelow<Button>())
    if (!button->object().HasName("idle")) button->onClick.Subscribe(subs, [] {});
  world.RunFrames(2);
  const std::vector<LookFault> faults = FindLookFaults();
  if (!GetParam().fault) {
    // The text after the check is evaluated only when it fails, and then faults has a first
    // element to show.
    EXPECT_THAT(faults, testing::IsEmpty()) << faults.front().path << ": " << faults.front().what;
  } else {
    // Exactly one fault is demanded, so a scene may not trip a second rule, and front is sure to
    // exist.
    ASSERT_THAT(faults, testing::SizeIs(1));
    EXPECT_THAT(faults.front().what, testing::HasSubstr(GetParam().fault));
  }
}

// Several cases come in pairs that mark where a rule ends. Overlapping texts are a fault unless
// the node carries Overlaps, and a text may stand below its panel but not stick out of it. The
// case names become test names, so they must be unique and made of letters and digits.
INSTANTIATE_TEST_SUITE_P(
    Each, LooksTest,
    testing::Values(
        Case{"fits", R"(<image picture="ui/panel" size="600 200"><label text="All is well" size="500 60"/></image>)"},
        Case{"cut", R"(<label text="Far more words than this place has room for" size="140 40"/>)", "is cut off"},
        Case{"broken", R"(<label text="Understandable" size="140 90"/>)", "is broken"},
        Case{"tiny", R"(<node scale="0.4"><label text="Small print"/></node>)", "has letters of"},
        Case{"overPanel", R"(<image picture="ui/panel" size="200 200"><label text="Wider than its panel"/></image>)",
             "leaves image"},
        Case{"caption", R"(<image picture="ui/panel" size="100 100"><label text="Stands below it" y="-90"/></image>)"},
        Case{"twoTexts", R"(<node><label text="One text"/><label text="Another one" x="30"/></node>)", "on each other"},
        Case{"meant", R"(<node><Overlaps/><label text="One text"/><label text="Another one" x="30"/></node>)"},
        Case{
            "hidden",
            R"(<node><label text="Below"/><image picture="ui/panel" size="400 200"><label text="Above"/></image></node>)"},
        Case{"sign", R"(<node><label text="Lv. 100"/><image picture="ui/food" x="30" size="40"/></node>)",
             "lies below"},
        Case{"offScreen", R"(<button picture="ui/button-icon" size="88" x="940"/>)", "leaves the screen"},
        Case{"idleButton", R"(<node><button name="idle" picture="ui/button-icon" size="88"/></node>)",
             "nothing happens"},
        Case{"coveredButton",
             R"(<node><button name="btn" size="200 80"/><button name="other" size="150 80" x="40"/></node>)",
             "covers the button"}),
    [](const auto& info) { return info.param.name; });
