/*
 * Checks how the canvas fits the window, in which order objects are drawn, and how clips, tints
 * and errors act on them. Small scenes of Dot and Window are built, then the tests read
 * Stage::DrawingOrder() or the vertices and batches that Stage::Paint() leaves in a Painter, so no
 * image is needed. The window size is shared by all tests, and the fixture sets it back for the
 * next one.
 */
#include "engine/draw/Painter.h"
#include "engine/draw/Stage.h"
#include "engine/test/TestWorld.h"

namespace {

struct StageTest : testing::Test {
  ~StageTest() override { Stage::SetWindowSize(1920, 1080); }
  TestWorld world;

  /// Names from the back to the front.
  static std::string Order() {
    std::string names;
    for (const Stage::Drawn& drawn : Stage::DrawingOrder()) names += drawn.object->Name();
    return names;
  }
};

class Dot : public Component {
  FIELDS(Component, mark)
  void OnDraw(Painter& painter) override {
    // Fails with a clip still pushed, so that a test can see whether the stage takes it back.
    if (mark < 0) {
      painter.PushClip({});
      throw std::runtime_error("no such colour");
    }
    // The mark travels in the red channel and can be read back from the vertices: 7 / 255 becomes
    // the byte 7.
    painter.Fill({{0, 0}, {1, 1}}, {static_cast<float>(mark) / 255, 1, 1, 1});
  }
  int mark = 0;
};
COMPONENT(Dot);

class Window : public Component {
 public:
  void OnDraw(Painter& painter) override { painter.PushClip(object().Area()); }
  // Takes back the clip that OnDraw() pushed; the two have to stay a pair.
  void OnDrawn(Painter& painter) override { painter.PopClip(); }
};
COMPONENT(Window);

}  // namespace

TEST_F(StageTest, TheCanvasShowsMoreInOtherWindows) {
  struct {
    int width, height;
    Vec2 canvas, corner;  // of the upper left pixel
  } cases[] = {
      {1920, 1080, {1920, 1080}, {-960, 540}}, {1280, 720, {1920, 1080}, {-960, 540}},
      {1024, 768, {1920, 1440}, {-960, 720}},  {500, 1000, {1920, 1440}, {-960, 1920}},  // bars above and below
      {2100, 900, {2520, 1080}, {-1260, 540}}, {4200, 900, {2592, 1080}, {-2520, 540}},  // bars at the sides
  };
  // At 1024 by 768 the width stays 1920, so 768 pixels are 1440 units. At 500 by 1000 the height
  // would be 3840, but the canvas ends at 1440, so the corner pixel lies in a bar, at 1920. The
  // width ends at 2592: 4200 by 900 makes 5040 units, with the corner at -2520.
  for (auto& [width, height, canvas, corner] : cases) {
    Stage::SetWindowSize(width, height);
    EXPECT_EQ(Stage::CanvasSize(), canvas) << width;
    EXPECT_NEAR(Distance(Stage::ToCanvas({0, 0}), corner), 0, 0.01) << width;
    EXPECT_EQ(world.Root().Size(), canvas) << width;
  }
}

TEST_F(StageTest, SortingDecidesBeforeTheHierarchy) {
  world.Make(R"(
    <node>
      <node name="d"><Dot mark="4"/><node name="e"><Dot mark="5"/></node></node>
      <node name="g"><Dot mark="7"/><Sorting layer="popups"/><node name="c"><Dot mark="3"/><Sorting layer="battle" order="2"/></node></node>
      <node name="b"><Dot mark="2"/><Sorting layer="battle" order="1"/></node>
      <node name="f"><Dot mark="6"/></node>
      <node name="a"><Dot mark="1"/><Sorting layer="background"/></node>
      <node name="x" active="false"><Dot mark="9"/></node>
    </node>)");
  World::RunStartSteps();
  // Layers count first: background, battle, those without a layer, popups. Then comes `order`,
  // then the hierarchy. "c" lies below "g" but goes by its own Sorting, and "x" is not active.
  EXPECT_EQ(Order(), "abcdefg");
  Painter painter;
  Stage::Paint(painter);
  std::string marks;
  // A dot is one quad of four vertices, and the low byte of its colour is the mark.
  for (size_t i = 0; i < painter.Vertices().size(); i += 4)
    marks += static_cast<char>('0' + (painter.Vertices()[i].color & 255));
  EXPECT_EQ(marks, "1234567") << "seen as it is touched";
}

TEST_F(StageTest, TheBattleIsSeenThroughTheCamera) {
  // The size is half the height that is seen, so 21.6 units share 1080 and get 50 each. The unit
  // is 2 to the right of the camera, hence 100.
  Object& camera = world.Make("<node x='3' y='1'><Camera size='10.8'/></node>");
  Object& unit = world.Make("<node x='5' y='1'><Dot/><Sorting layer='battle'/></node>");
  auto place = [&] { return Stage::DrawingOrder().front().toCanvas.origin; };
  EXPECT_EQ(place(), (Vec2{100, 0})) << "twice the usual height, so half of 100 units each";
  EXPECT_EQ(Camera::Current()->ToCanvas({5, 1}), (Vec2{100, 0}));
  EXPECT_EQ(Camera::Current()->ToWorld({100, 0}), (Vec2{5, 1}));
  camera.Destroy();
  // Without a camera one unit is 100 on the canvas and the world's origin is in the middle.
  EXPECT_EQ(place(), (Vec2{500, 100}));
  unit.Destroy();
}

TEST_F(StageTest, ClipsAndTintsHoldForAllBelow) {
  world.Make(R"(
    <node size="100"><Window/><Tint touchable="false"/>
      <node name="raised"><Dot/><Sorting layer="popups"/></node>
    </node>)");
  World::RunStartSteps();
  const Stage::Drawn& drawn = Stage::DrawingOrder().back();
  EXPECT_EQ(drawn.object->Name(), "raised");
  // Its layer takes "raised" out of its parent's place in the order, but not out of the parent's
  // clip, which is 100 wide around the middle.
  EXPECT_EQ(drawn.clip, (Rect{{-50, -50}, {50, 50}}));
  EXPECT_FALSE(drawn.touchable);
}

TEST_F(StageTest, AnErrorInOneDrawingHarmsNoOther) {
  world.Make("<node><node name='bad'><Dot mark='-1'/></node><node><Dot mark='1'/></node></node>");
  World::RunStartSteps();
  world.ExpectError("drawing of Dot (scene/node/bad): no such colour");
  Painter painter;
  Stage::Paint(painter);
  // Ends the test if it fails, because the next line needs a batch. There the clip is the whole
  // window again, not the empty one of the bad dot.
  ASSERT_EQ(painter.Vertices().size(), 4u);
  EXPECT_EQ(painter.Batches()[0].clip, (Rect{{0, 0}, {1920, 1080}}));
}
