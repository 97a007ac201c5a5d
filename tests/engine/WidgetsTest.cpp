#include "engine/test/TestWorld.h"
#include "engine/ui/Widgets.h"

namespace {

using Values = std::vector<float>;

struct SliderCase {
  const char* name;
  std::function<void(Slider&)> deed;
  float value;
  Values told;
};

class SliderValues : public testing::TestWithParam<SliderCase> {};

}  // namespace

TEST_P(SliderValues, ClampAndTellEachChangeOnce) {
  TestWorld world;
  auto& slider = world.Make<Slider>("<slider size='100 20' max='10' value='4' wholeSteps='true'/>");
  Subscriptions subs;
  Values told;
  slider.onChange.Subscribe(subs, [&](float value) { told.push_back(value); });
  GetParam().deed(slider);
  EXPECT_EQ(slider.Value(), GetParam().value);
  EXPECT_EQ(told, GetParam().told);
}

INSTANTIATE_TEST_SUITE_P(Widgets, SliderValues,
                         testing::Values(SliderCase{"set", [](Slider& s) { s.SetValue(7.4f); }, 7, {7}},
                                         SliderCase{"equal", [](Slider& s) { s.SetValue(4.2f); }, 4, {}},
                                         SliderCase{"too_much", [](Slider& s) { s.SetValue(99); }, 10, {10}},
                                         SliderCase{"silent", [](Slider& s) { s.SetValueSilently(6); }, 6, {}},
                                         SliderCase{"lower_maximum", [](Slider& s) { s.SetRange(0, 3); }, 3, {3}},
                                         SliderCase{"nothing_to_choose", [](Slider& s) { s.SetRange(0, 0); }, 0, {0}},
                                         SliderCase{"no_number", [](Slider& s) { s.SetValue(NAN); }, 0, {0}}),
                         [](auto& info) { return info.param.name; });

TEST(Widgets, ASliderFollowsTheFinger) {
  TestWorld world;
  auto& slider = world.Make<Slider>(
      "<slider name='bar' size='100 20' max='10'><image name='fill'/><node name='knob' size='30'/></slider>");
  world.Play("tap -20 0");
  EXPECT_FLOAT_EQ(slider.Value(), 3);
  EXPECT_FLOAT_EQ(slider.fill->fill, 0.3f);
  world.Play("drag -20 0 300 5 0.2");
  EXPECT_FLOAT_EQ(slider.Value(), 10);
  EXPECT_EQ(slider.knob->WorldPosition(), (Vec2{50, 0}));
  slider.interactable = false;
  world.Play("tap -20 0");
  EXPECT_FLOAT_EQ(slider.Value(), 10);
}

TEST(Widgets, AToggleTellsClicksAndSetsButNotSilentOnes) {
  TestWorld world;
  auto& toggle = world.Make<Toggle>("<toggle name='tg' size='60'><node name='on'/><node name='off'/></toggle>");
  Subscriptions subs;
  std::vector<bool> told;
  toggle.onChange.Subscribe(subs, [&](bool value) { told.push_back(value); });
  EXPECT_FALSE(toggle.on->IsActive());
  world.Play("tap tg");
  EXPECT_TRUE(toggle.on->IsActive());
  EXPECT_FALSE(toggle.off->IsActive());
  toggle.Set(true);
  toggle.SetSilently(false);
  toggle.Set(true);
  EXPECT_EQ(told, (std::vector{true, true}));
  toggle.onChange = {};
  toggle.Set(false);
  EXPECT_EQ(told.size(), 2u) << "all its handlers were taken away";
}

namespace {

struct TestInput {
  explicit TestInput(const std::string& attributes = "")
      : input(world.Make<TextInput>("<input name='field' size='300 60' " + attributes +
                                    "><label name='label' size='280 60' align='left'/><label name='placeholder' "
                                    "text='Name'/></input>")) {
    input.onEndEdit.Subscribe(subs, [this] { ++ends; });
  }
  TestWorld world;
  TextInput& input;
  int ends = 0;
  Subscriptions subs;
};

}  // namespace

TEST(Widgets, ATextFieldTakesWhatThePlayerTypes) {
  TestInput test;
  EXPECT_TRUE(test.input.placeholder->object().IsActive());
  test.world.Play("tap field\ntype Röwan <b>\nkey Backspace\nkey Home\nkey Delete");
  EXPECT_EQ(test.input.Text(), "öwan <b");
  EXPECT_FALSE(test.input.placeholder->object().IsActive());
  EXPECT_EQ(test.ends, 0);
  test.world.Play("key Return");
  EXPECT_EQ(test.ends, 1);
  Input::FeedText("x");
  test.world.RunFrames(1);
  EXPECT_EQ(test.input.Text(), "öwan <b") << "nobody writes any more";
}

TEST(Widgets, WhatIsTypedJustBeforeAPressElsewhereCounts) {
  TestInput test;
  test.world.Play("tap field");
  Input::FeedText("soup");
  Input::Feed({500, 300}, true);
  test.world.RunFrames(1);
  EXPECT_EQ(test.input.Text(), "soup");
  EXPECT_EQ(test.ends, 1);
}

TEST(Widgets, WhatIsMarkedInATextFieldGivesWayToTheNextLetter) {
  constexpr int control = Input::control, shift = Input::shift;
  struct Case {
    std::vector<std::pair<const char*, int>> keys;
    const char *marked, *typed;
  };
  for (const auto& [keys, marked, typed] : std::initializer_list<Case>{
           {{{"A", control}}, "Röwan", "x"},
           {{{"A", control}, {"Left Ctrl", control}}, "Röwan", "x"},
           {{{"Home", 0}, {"Right", shift}, {"Right", shift}}, "Rö", "xwan"},
           {{{"End", 0}, {"Home", shift}, {"Right", shift}}, "öwan", "Rx"},
           {{{"A", control}, {"Left", 0}}, "", "xRöwan"},
           {{{"A", control}, {"Right", 0}}, "", "Röwanx"},
           {{{"Home", 0}, {"End", shift}, {"Backspace", 0}}, "", "x"},
       }) {
    TestInput test("value='Röwan' limit='6'");
    test.world.Play("tap field");
    for (const auto& [name, modifiers] : keys) Input::FeedKey(name, modifiers);
    test.world.RunFrames(1);
    EXPECT_EQ(test.input.MarkedText(), marked);
    test.world.Play("type x");
    EXPECT_EQ(test.input.Text(), typed);
  }
}

TEST(Widgets, ATextFieldShowsWhatAnInputMethodComposes) {
  TestInput test("value='가'");
  test.world.Play("tap 140 0");
  Input::FeedComposing("나");
  test.world.RunFrames(1);
  EXPECT_EQ(test.input.label->Text(), "가나");
  EXPECT_EQ(test.input.Text(), "가");
  Input::FeedComposing("");
  Input::FeedText("날");
  test.world.RunFrames(1);
  EXPECT_EQ(test.input.Text(), "가날");
  test.world.Play("key Backspace");
  EXPECT_EQ(test.input.Text(), "가");
  Input::FeedComposing("다");
  Input::Feed({500, 300}, true);
  test.world.RunFrames(1);
  EXPECT_EQ(test.input.Text(), "가다") << "a press elsewhere settles it";
}

TEST(Widgets, TheBackKeyGoesBackAtOnceFromAFieldWhereNothingWasTyped) {
  TestInput test("value='Röwan'");
  for (const char* typed : {"", "x"}) {
    test.input.BeginWriting();
    if (*typed) Input::FeedText(typed);
    Input::FeedBack();
    test.world.RunFrames(1);
    EXPECT_FALSE(test.input.IsWriting());
    EXPECT_EQ(Input::IsBack(), *typed == 0);
  }
  EXPECT_EQ(test.input.Text(), "x") << "what stood there was marked";
}

TEST(Widgets, ATextFieldKeepsItsLimits) {
  TestInput number("digitsOnly='true' limit='4'");
  number.world.Play("tap field\ntype 12a3-45");
  EXPECT_EQ(number.input.Text(), "1234");
}

TEST(Widgets, AHandlerMayRewriteWhatWasTyped) {
  TestInput test;
  test.input.onChange.Subscribe(test.subs, [&](const std::string& text) {
    if (text.size() > 3) test.input.SetText("max");
  });
  test.world.Play("tap field\ntype long\nkey back");
  EXPECT_EQ(test.input.Text(), "max");
  EXPECT_EQ(test.ends, 1) << "back leaves the field and nothing else";
  EXPECT_FALSE(Input::IsBack());
}

TEST(Widgets, AScrollViewGlidesAndStaysInside) {
  TestWorld world;
  auto& view = world.Make<ScrollView>("<scroll name='view' size='100'><node name='content' size='100 500'/></scroll>");
  EXPECT_EQ(view.object().Size(), (Vec2{100, 100}));
  EXPECT_EQ(view.Position(), (Vec2{0, 1}));
  world.Play("drag 0 -30 0 10 0.1");
  float afterDrag = view.Offset().y;
  EXPECT_GT(afterDrag, 15);
  world.RunSeconds(3);
  EXPECT_GT(view.Offset().y, afterDrag + 20);
  world.Play("drag 0 -30 0 40 0.3\ndrag 0 40 0 -40 0.1\ndrag 0 40 0 -40 0.1\ndrag 0 40 0 -40 0.1\nwait 3");
  EXPECT_EQ(view.Offset().y, 0) << "pulled beyond its end it comes back";
  view.ScrollTo({0, 1000}, 0.2);
  world.RunSeconds(0.3);
  EXPECT_FLOAT_EQ(view.Position().y, 0);
  Input::Feed({0, 0}, false, {0, 1});
  world.RunSeconds(0.5);
  EXPECT_GT(view.Position().y, 0.3f) << "the wheel";
}

TEST(Widgets, AScrollViewCentresWhatIsSmallerAndScrollsWhatIsLarger) {
  TestWorld world;
  auto& view = world.Make<ScrollView>(
      "<scroll name='view' horizontal='true' vertical='false' centred='true' size='100'><node name='content' size='40 "
      "100'/></scroll>");
  EXPECT_EQ(view.content->Position().x, 0);
  view.content->SetSize({300, 100});
  world.RunFrames(1);
  EXPECT_EQ(view.content->Position().x, 100) << "its beginning is seen";
}

TEST(Widgets, EveryWheelMovesWhatRunsSideways) {
  TestWorld world;
  auto& view = world.Make<ScrollView>(
      "<scroll name='view' horizontal='true' vertical='false' size='100'><node name='content' size='900 "
      "100'/></scroll>");
  auto offsetAfter = [&](Vec2 wheel) {
    Input::Feed({0, 0}, false, wheel);
    world.RunSeconds(0.5);
    return view.Offset().x;
  };
  const float step = offsetAfter({0, -1});
  EXPECT_GT(step, 0);
  EXPECT_EQ(offsetAfter({1, 0}), 2 * step);
  EXPECT_EQ(offsetAfter({-1, 0}), step);
  for (int i = 0; i < 10; ++i) Input::Feed({0, 0}, false, {0, 0.1f});  // a touchpad's
  EXPECT_NEAR(offsetAfter({}), 0, 0.01f);
}
