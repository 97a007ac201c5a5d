/*
 * Feeds touches to the input frame by frame and compares what pointer targets report with an
 * expected sentence. A Case holds a scene, the touches and that sentence; TellWhoIsConcerned
 * builds the scene and plays one touch in each frame. Listeners append "name.event" to the shared
 * string heard, which a test has to clear first, and may hide or destroy their object or leave the
 * scene from inside a handler. Input has to be fed before Frame(), which takes it up between
 * beginning the loop and running it.
 */
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/test/TestWorld.h"
#include "engine/ui/Pointer.h"

namespace {

std::string heard;

/// Writes down what its object's pointer does; `on` such an event it does `deed`.
class Listener : public Component {
  FIELDS(Component, on, deed)
  void OnCreate() override {
    auto* target = object().Get<PointerTarget>();
    // The handler keeps its own copy of the name, since the string passed in is a temporary that
    // ends with the call.
    auto hear = [&](auto& event, const std::string& name) { event.Subscribe(subs, [this, name] { Hear(name); }); };
    hear(target->onDown, "down");
    hear(target->onUp, "up");
    hear(target->onClick, "click");
    hear(target->onBeginDrag, "begin");
    hear(target->onDrag, "drag");
    hear(target->onEndDrag, "end");
  }
  void Hear(const std::string& name) {
    // Written before the deed, so the event counts even if the object is gone afterwards.
    heard += (heard.empty() ? "" : " ") + object().Name() + "." + name;
    if (on != name) return;
    if (deed == "hide") object().SetActive(false);
    if (deed == "destroy") object().Destroy();
    if (deed == "leave") LoadScene("elsewhere");
  }
  std::string on, deed;
};
COMPONENT(Listener);

void Frame(double seconds = 1.0 / 60) {
  Loop::Begin(seconds);
  Input::Step();
  Loop::Run();
}

struct Touch {
  Vec2 at;
  bool held;
  // The length of the frame in which this state is fed, so a long press needs only a few entries.
  double seconds = 1.0 / 60;
};

struct Case {
  const char* name;
  const char* xml;
  std::vector<Touch> touches;
  const char* heard;
};

class PointerRules : public testing::TestWithParam<Case> {};

/// A press that lasts almost a second.
std::vector<Touch> Slowly() {
  // The finger is down for nine frames of 0.1 s and up in the tenth, 0.9 s after the press.
  std::vector<Touch> touches(10, {{0, 0}, true, 0.1});
  touches.back().held = false;
  return touches;
}

/// So many seconds between one tap and the next.
std::vector<Touch> Taps(double seconds, const std::vector<Vec2>& places) {
  std::vector<Touch> touches;
  for (Vec2 place : places) {
    touches.insert(touches.end(), {{place, true}, {place, false}});
    // The pause is made of idle frames of 0.05 s. With 0 seconds there are none, and the next
    // press comes in the frame right after the release.
    for (double left = seconds; left > 0; left -= 0.05) touches.push_back({place, false, 0.05});
  }
  return touches;
}

// The Listener's tag stays open, so that each use can add `on` and `deed` before it closes the tag
// and the node.
#define TARGET(name, more) "<node name='" name "' size='100'><PointerTarget " more "/><Listener"
// Two targets in the same place; a click hides the upper one and lays the lower one bare. The
// cases tell a second tap made by accident from one that is meant: after 0.3 s and 28 units away
// it reaches nobody, but the lower target gets it after 0.4 s, or without a pause if it is 80
// units away. Of three taps 0.1 s apart the second is lost and the third counts.
#define COVERED "<node>" TARGET("below", "") "/></node>" TARGET("above", "") " on='click' deed='hide'/></node></node>"

}  // namespace

TEST_P(PointerRules, TellWhoIsConcerned) {
  TestWorld world;
  heard.clear();
  world.Make(GetParam().xml);
  // The scene goes through one whole frame before the first touch arrives.
  Frame();
  for (const Touch& touch : GetParam().touches) {
    Input::Feed(touch.at, touch.held);
    Frame(touch.seconds);
  }
  EXPECT_EQ(heard, GetParam().heard);
}

TEST(Pointer, WidgetsAnswerToTheLeftButtonAlone) {
  TestWorld world;
  heard.clear();
  world.Make(TARGET("a", "") "/></node>");
  constexpr int right = 1;
  Input::FeedButton(right, true);
  Frame();
  EXPECT_TRUE(Input::IsDown(right) && Input::IsHeld(right));
  // Without an argument these ask about the left button, which was not pressed.
  EXPECT_FALSE(Input::IsDown() || Input::IsHeld());
  Frame();
  EXPECT_FALSE(Input::IsDown(right)) << "an earlier frame's";
  Input::FeedButton(right, false);
  Frame();
  EXPECT_TRUE(Input::IsUp(right) && !Input::IsHeld(right));
  EXPECT_EQ(heard, "");
}

// A move by (9, 7), about 11.4 units, still clicks. One by 13 begins a drag if the pressed target
// or one it lies in takes drags; without such a taker even 40 units inside the target are a click.
// Between two takers dragAxes decides: (3, 13) goes to the list with '0 1', (13, 3) to the strip
// with '1 0'. The move that begins a drag gives "begin" alone, and the next one "drag". After a
// drag the pressed target hears "up" but no click. Whoever hides, is destroyed or asks for another
// scene hears nothing more.
INSTANTIATE_TEST_SUITE_P(
    Pointer, PointerRules,
    testing::Values(
        Case{"the_topmost_alone",
             "<node>" TARGET("below", "") "/></node>" TARGET("above", "") "/></node></node>",
             {{{0, 0}, true}, {{0, 0}, false}},
             "above.down above.up above.click"},
        Case{"through_one_that_swallows_nothing",
             "<node>" TARGET("below", "") "/></node>" TARGET("above", "swallows='false'") "/></node></node>",
             {{{0, 0}, true}, {{0, 0}, false}},
             "above.down below.down above.up above.click below.up below.click"},
        Case{"a_branch_without_input_still_covers",
             "<node>" TARGET("below", "") "/></node><node><Tint touchable='false'/>" TARGET(
                 "closing", "") "/></node></node></node>",
             {{{0, 0}, true}, {{0, 0}, false}},
             ""},
        Case{"up_wherever_it_happens_but_no_click",
             TARGET("it", "") "/></node>",
             {{{0, 0}, true}, {{300, 0}, true}, {{300, 0}, false}},
             "it.down it.up"},
        Case{"a_shaky_finger_still_clicks",
             "<node size='100'><PointerTarget takesDrags='true'/>" TARGET("it", "") "/></node></node>",
             {{{0, 0}, true}, {{9, 7}, true}, {{9, 7}, false}},
             "it.down it.up it.click"},
        Case{"a_drag_goes_to_the_taker_above",
             "<node name='list' size='400'><PointerTarget takesDrags='true'/><Listener/>" TARGET("it",
                                                                                                 "") "/></node></node>",
             {{{0, 0}, true}, {{13, 0}, true}, {{20, 0}, true}, {{20, 0}, false}},
             "it.down list.begin list.drag it.up list.end"},
        Case{"a_list_scrolls_from_a_strip_of_cards_inside",
             "<node name='list' size='400'><PointerTarget takesDrags='true' dragAxes='0 1'/><Listener/>" TARGET(
                 "strip", "takesDrags='true' dragAxes='1 0'") "/></node></node>",
             {{{0, 0}, true}, {{3, 13}, true}, {{3, 13}, false}, {{0, 0}, true}, {{13, 3}, true}, {{13, 3}, false}},
             "strip.down list.begin strip.up list.end strip.down strip.begin strip.up strip.end"},
        Case{"moving_on_a_large_button_without_a_taker_is_a_click",
             TARGET("it", "") "/></node>",
             {{{0, 0}, true}, {{40, 0}, true}, {{40, 0}, false}},
             "it.down it.up it.click"},
        Case{"a_slow_hand_clicks_too", TARGET("it", "") "/></node>", Slowly(), "it.down it.up it.click"},
        Case{"what_repeats_has_done_it_already", TARGET("it", "repeats='true'") "/></node>", Slowly(), "it.down it.up"},
        Case{"a_double_click_is_for_one", COVERED, Taps(0.3, {{0, 0}, {20, 20}}), "above.down above.up above.click"},
        Case{"but_each_of_its_presses_counts", TARGET("it", "") "/></node>", Taps(0, {{0, 0}, {0, 0}}),
             "it.down it.up it.click it.down it.up it.click"},
        Case{"a_quick_hand_goes_on_elsewhere", COVERED, Taps(0, {{-40, 0}, {40, 0}}),
             "above.down above.up above.click below.down below.up below.click"},
        Case{"who_has_seen_what_came_goes_on_there", COVERED, Taps(0.4, {{0, 0}, {0, 0}}),
             "above.down above.up above.click below.down below.up below.click"},
        Case{"who_taps_on_means_it", COVERED, Taps(0.1, {{0, 0}, {0, 0}, {0, 0}}),
             "above.down above.up above.click below.down below.up below.click"},
        Case{"flicks_through_a_list_follow_quickly",
             "<node name='list' size='400'><PointerTarget takesDrags='true'/><Listener/>" TARGET(
                 "next", "") "/></node>" TARGET("row", "") " on='up' deed='hide'/></node></node>",
             {{{0, 0}, true}, {{20, 0}, true}, {{20, 0}, false}, {{0, 0}, true}, {{20, 0}, true}, {{20, 0}, false}},
             "row.down list.begin row.up list.end next.down list.begin next.up list.end"},
        Case{"hiding_ends_the_hold",
             TARGET("it", "takesDrags='true'") " on='begin' deed='hide'/></node>",
             {{{0, 0}, true}, {{20, 0}, true}, {{30, 0}, true}, {{0, 0}, false}},
             "it.down it.begin"},
        Case{"a_handler_destroys_it",
             TARGET("it", "") " on='up' deed='destroy'/></node>",
             {{{0, 0}, true}, {{0, 0}, false}, {{0, 0}, true}},
             "it.down it.up"},
        Case{"no_input_once_a_scene_was_asked_for",
             TARGET("it", "") " on='up' deed='leave'/></node>",
             {{{0, 0}, true}, {{0, 0}, false}, {{0, 0}, true}},
             "it.down it.up"}),
    [](auto& info) { return info.param.name; });
