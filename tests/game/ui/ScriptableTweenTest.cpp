/*
 * Runs tween sequences on one small image and samples its scale, position and alpha at chosen
 * moments. A sequence plays its steps in turn, the tweens within a step together, and calls back
 * once after the last step's pause. The first tests build their sequences in code, while later
 * ones load the button and popup effects from assets. Sample times lie a little off the step
 * boundaries where exact values are compared, so changed durations need changed waits.
 */
#include "engine/base/Files.h"
#include "engine/test/TestWorld.h"
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"
#include "game/ui/widgets/ScriptableTween.h"

namespace {

class DesignedTweens : public testing::Test {
 protected:
  static ScriptableTween ScaleTo(float to, double seconds) {
    return {.duration = seconds, .ease = Ease::linear, .scale = {true, {to, to}}};
  }
  void Run(const ScriptableSequenceTween& sequence) {
    sequence.Run(subs, object, {&image, [this] { ++ends; }});
  }

  // The order of these members matters: image is made by world, and object is taken from image. On
  // destruction subs goes before world.
  TestWorld world;
  Subscriptions subs;
  Image& image = world.Make<Image>("<image size='10'/>");
  Object& object = image.object();
  int ends = 0;
};

}  // namespace

TEST_F(DesignedTweens, StepsFollowEachOtherAndTheirPartsGoTogether) {
  ScriptableTween fade{.duration = 0.2, .ease = Ease::linear, .fade = {true, 0}};
  // The first step lasts as long as its longer part, 0.2, and the second 0.1 plus a pause of 0.1,
  // which makes 0.4. At 0.1 the scale is done and the fade halfway; at 0.32 only the pause is
  // left; at 0.42 the end has been called.
  Run({.sequenceStepConfigs = {{{ScaleTo(2, 0.1), fade}, 0}, {{ScaleTo(1, 0.1)}, 0.1}}});
  world.RunSeconds(0.1);
  EXPECT_NEAR(object.Scale().x, 2, 0.2);
  EXPECT_NEAR(image.color.a, 0.5f, 0.1f);
  world.RunSeconds(0.22);
  EXPECT_FLOAT_EQ(object.Scale().x, 1);
  EXPECT_EQ(ends, 0) << "the pause belongs to it";
  world.RunSeconds(0.1);
  EXPECT_EQ(ends, 1);
}

TEST_F(DesignedTweens, AHoldKeepsTheNextStepWaiting) {
  const ScriptableSequenceTween sequence{
      .sequenceStepConfigs = {{{{.duration = 0, .interval = 0.2}}, 0.1}, {{ScaleTo(2, 0.1)}, 0}}};
  // A tween without duration still fills its interval: 0.2 held, 0.1 pause and 0.1 scaling give
  // 0.4. Scaling therefore starts at 0.3, after the first sample at 0.28.
  EXPECT_NEAR(sequence.TotalDuration(), 0.4, 0.001);
  Run(sequence);
  world.RunSeconds(0.28);
  EXPECT_FLOAT_EQ(object.Scale().x, 1);
  world.RunSeconds(0.15);
  EXPECT_FLOAT_EQ(object.Scale().x, 2);
  EXPECT_EQ(ends, 1);
}

TEST_F(DesignedTweens, PutBackWhatTheyMoved) {
  object.SetWorldPosition({30, 40});
  ScriptableTween away{.duration = 0.2, .move = {true, {50, 0}}, .randomMove = {true, {90, 20}}};
  Run({.sequenceStepConfigs = {{{away}, 0}}, .resetPos = true});
  world.RunSeconds(0.15);
  EXPECT_GT(object.WorldPosition().x, 60);
  world.RunSeconds(0.1);
  // Position returns to the 30 set before the run, not to 0.
  EXPECT_NEAR(object.WorldPosition().x, 30, 0.01);

  Run({.sequenceStepConfigs = {{{ScaleTo(3, 0.1)}, 0}}, .resetAll = true});
  world.RunSeconds(0.2);
  EXPECT_FLOAT_EQ(object.Scale().x, 1);
  EXPECT_EQ(ends, 2);
}

TEST_F(DesignedTweens, AReturnGoesWhereTheObjectStoodAtFirst) {
  // The second step has no target of its own; it goes back to the place held before the first
  // step, x 0, and not to where that step began or ended at 50.
  Run({.sequenceStepConfigs = {{{{.duration = 0.1, .move = {true, {50, 0}}}}, 0},
                               {{{.duration = 0.1, .returnMove = true}}, 0}}});
  world.RunSeconds(0.1);
  EXPECT_GT(object.WorldPosition().x, 40);
  world.RunSeconds(0.15);
  EXPECT_NEAR(object.WorldPosition().x, 0, 0.01);
}

TEST_F(DesignedTweens, AReturnHoldsWhileTheParentGrows) {
  auto& part = world.Make("<node><image name='part' size='10' x='30' y='40'/></node>");
  Object& child = *part.Children().front();
  // At this scale the child stands at (3, 4) in the world when the effect starts. Once the parent
  // is at full size it must end at (30, 40), so a return point kept in world space would miss.
  part.SetScale(0.1f);
  Asset<ScriptableEffects>("tweens/popups")->GetSequence(PopupEffectType::fade_in_upside).Run(subs, child);
  world.RunSeconds(0.1);
  part.SetScale(1);
  world.RunSeconds(0.4);
  EXPECT_NEAR(child.WorldPosition().x, 30, 0.01);
  EXPECT_NEAR(child.WorldPosition().y, 40, 0.01);
}

TEST_F(DesignedTweens, EveryEffectIsThereAndLeavesItsObjectAsItWas) {
  Asset<ScriptableEffects> buttons("tweens/buttons"), popups("tweens/popups");
  std::vector<const ScriptableSequenceTween*> all;
  for (auto type : {ButtonEffectType::balloon, ButtonEffectType::bigger}) all.push_back(&buttons->GetSequence(type));
  for (auto type : {PopupEffectType::center_open, PopupEffectType::fade_in_upside})
    all.push_back(&popups->GetSequence(type));
  // All effects run on the same image, one after another, so whatever one leaves changed would
  // spoil the next. Each must be over within 0.55 seconds.
  for (const auto* sequence : all) {
    Run(*sequence);
    world.RunSeconds(0.05);
    // Only scale and alpha are looked at here, so an effect that merely moved its object would
    // fail.
    EXPECT_TRUE(object.Scale().x != 1 || image.color.a != 1) << sequence->nameTween << " moves nothing";
    world.RunSeconds(0.5);
    EXPECT_NEAR(object.Scale().x, 1, 0.001) << sequence->nameTween;
    EXPECT_NEAR(object.WorldPosition().y, 0, 0.01) << sequence->nameTween;
    EXPECT_FLOAT_EQ(image.color.a, 1) << sequence->nameTween;
  }
  EXPECT_EQ(ends, 4);
}

TEST_F(DesignedTweens, AButtonPlaysItsEffectAtEveryPress) {
  auto& button = world.Make<Button>(
      "<button size='100'><MyButtonEffect btn='.' effect='tweens/buttons' open_type='bigger'/><node "
      "name='objs'/></button>");
  world.RunFrames(1);
  // The second press shows that the effect can be replayed; 0.38 seconds after each click the
  // scale must be back at 1.
  for (int press = 0; press < 2; ++press) {
    button.Click();
    world.RunSeconds(0.08);
    EXPECT_GT(button.object().Children().front()->Scale().x, 1.05f);
    world.RunSeconds(0.3);
    EXPECT_FLOAT_EQ(button.object().Children().front()->Scale().x, 1);
  }
}
