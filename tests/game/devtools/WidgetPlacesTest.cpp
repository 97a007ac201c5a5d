/*
 * Shows that the overlay for widget places swallows taps while it is open, and that the back key
 * gives them back to the button.
 */
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/devtools/ToolWidgetPlaces.h"
#include "tests/game/battle/TestBattle.h"

TEST(WidgetPlacesTest, ATapTellsWhereAWidgetStandsAndTouchesNothing) {
  TestBattle game;
  Object& screen = Instantiate(ParseTemplate(R"(
    <node size="400 300" x="100">
      <Sorting layer="popups"/>
      <button name="btnBuy" at="right top" x="-60" y="-50" size="100 80" picture="ui/plain"><label name="txt" size="fill"/></button>
    </node>)"),
                               game.world.Root());
  int clicks = 0;
  Subscriptions subs;
  screen.FindBelow("btnBuy")->Get<Button>()->onClick.Subscribe(subs, [&] { ++clicks; });
  ToolWidgetPlaces::Open();
  // The right top corner of 400 by 300 lies at 200, 150 from the centre; less 60 and 50 that is
  // 140, 100. The node's own x of 100 makes the tap 240, 100. A second tap on the same spot moves
  // on to another widget there.
  game.world.Play(
      "wait 0.1\ntap 240 100\nwait 0.1\n"
      "expect txtPlaces Own place: 0, 0    Anchored: 0, 0\ntap 240 100\nwait 0.1\n"
      "expect txtPlaces Own place: 140, 100    Anchored: -60, -50\nkey back\nwait 0.4");
  EXPECT_EQ(clicks, 0);
  game.world.Play("tap btnBuy");
  EXPECT_EQ(clicks, 1) << "the back key has ended it";
  screen.Destroy();
}
