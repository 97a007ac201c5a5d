/*
 * Tests how popups are opened, found and closed, whether by button, back key, code or a change of
 * scene. Opening is a task: the opener gets the popup, fills in its data, and the popup starts
 * after that, so a test runs a frame before it looks at one. A popup that closes leaves the
 * manager's list at once, while its object stays until it has shrunk. The popups write their
 * starts and closings to a shared trace, which the fixture clears for each test.
 */
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/test/TestWorld.h"
#include "game/app/AssetManager.h"
#include "game/app/PopupManager.h"
#include "tests/game/app/ContentFolder.h"

namespace {

// Outside the fixture, because the popups are made from templates and know nothing of the test.
std::string trace;

class PopupNote : public BasePopup {
 public:
  void OnStart() override {
    BasePopup::OnStart();
    trace += "start " + text + ", ";
  }
  void OnClosePopup(bool isRunAnim) override {
    BasePopup::OnClosePopup(isRunAnim);
    trace += "close " + text + ", ";
    // Opens a popup in the middle of closing one, so the manager's list may grow while
    // CloseAllPopup() is at work on it.
    if (opensAnother) PopupManager::instance->OpenPopup<PopupNote>().Detach();
  }
  bool TakesBack() override { return takesBack; }
  std::string text;
  bool opensAnother = false, takesBack = false;
};
COMPONENT(PopupNote);

// Derived from PopupNote to show that a search by type doesn't take it for one.
class PopupLetter : public PopupNote {};
COMPONENT(PopupLetter);

class PopupNotice : public BasePopup {
 public:
  // Belongs to the type, so it can be read before there is an object. A popup with it outlives a
  // change of scene.
  static constexpr bool staysOverScenes = true;
};
COMPONENT(PopupNotice);

class PopupTest : public testing::Test {
 protected:
  PopupTest() {
    trace.clear();
    for (const char* name : {"PopupNote", "PopupLetter", "PopupNotice"})
      content.Write(fmt::format("templates/popups/{}.xml", name), fmt::format(R"(
        <node size="fill"><{} animType="scale"/>
          <node name="content" size="800 600"><button name="btnClose lCloseBtn" y="200" size="100 100" sound=""/></node>
        </node>)",
                                                                              name));
    content.Write("scenes/next.xml", "<scene/>");
    Instantiate(managers, World::Root(Lifetime::game));
    World::Root(Lifetime::game).Add<AssetManager>();
  }

  // The text is taken by value, since the task may go on after the caller's string is gone. What
  // opened points to has to outlive the task.
  Task<> Open(std::string text, Ref<PopupNote>* opened) {
    auto popup = co_await manager->OpenPopup<PopupNote>();
    popup->text = text;  // what the opener says next is there when the popup starts
    *opened = popup;
  }
  // Closes the popup in the same step in which it arrives, before it could start.
  Task<> OpenAndClose() { (co_await manager->OpenPopup<PopupNote>())->ClosePopup(); }
  Ref<PopupNote> OpenNote(const std::string& text) {
    Ref<PopupNote> opened;
    Open(text, &opened).Detach();
    // Lets Open() finish while the local variable it writes to still exists.
    world.RunFrames(1);
    return opened;
  }

  // Has to stand before content: members are made in this order, and from content on, files are
  // looked for in the test's own folder, which has no template of the manager.
  Template managers = LoadTemplate("managers/game/PopupManager");
  ContentFolder content;
  TestWorld world;
  const Ref<PopupManager>& manager = PopupManager::instance;
};

}  // namespace

TEST_F(PopupTest, OpensWithItsDataAndNeverFlashesAtFullSize) {
  // Opened from each phase of a frame.
  auto open = [&] { manager->OpenPopup<PopupNote>().Detach(); };
  open();
  // The first popup is opened outside a frame, this second one from within the third frame.
  EveryFrame(manager->subs, [&, times = 0](float) mutable {
    if (++times == 3) open();
  });
  for (int frame = 0; frame < 8; ++frame) {
    // The frame is run in its parts, because the scale has to be checked after the work of the
    // frame and before its end, when it is what would be drawn.
    Loop::Begin(1.0 / 60);
    Loop::Run();
    for (Ref<BasePopup> popup : manager->lPopups)
      EXPECT_LT(popup->content->Scale().x, 0.9f) << "drawn in frame " << frame;
    Loop::End();
  }
  EXPECT_EQ(manager->countListPopupOpen(), 2);
  auto popup = OpenNote("hello");
  // Only the end is compared, since the two popups before it have started too, with empty texts.
  EXPECT_TRUE(trace.ends_with("start hello, ")) << trace;
  world.RunSeconds(0.3);
  EXPECT_EQ(popup->content->Scale(), (Vec2{1, 1}));
}

TEST_F(PopupTest, ClosedWhileItOpensItShrinksFromItsFullSize) {
  auto popup = OpenNote("a moment");
  popup->ClosePopup();
  // Closing jumps to the full size first, even though the popup had hardly begun to grow.
  EXPECT_EQ(popup->content->Scale(), (Vec2{1, 1}));
  world.RunSeconds(0.3);
  EXPECT_FALSE(popup);
  trace.clear();
  OpenAndClose().Detach();
  world.RunFrames(2);
  EXPECT_EQ(trace, "close , ") << "it never starts";
}

TEST_F(PopupTest, ClosesOnceAndTakesNoInputMeanwhile) {
  auto below = OpenNote("below"), popup = OpenNote("top");
  world.RunSeconds(0.3);
  EXPECT_FALSE(world.Root().IsDestroyed());
  // The index counts from 0, so this is the upper of the two. After 0.05 seconds it is off the
  // list but still shrinking.
  world.Play("tap PopupNote[1]/btnClose\nwait 0.05\n");
  EXPECT_EQ(manager->countListPopupOpen(), 1) << "off the list at once";
  ASSERT_TRUE(popup);
  // Neither this call nor the click after it may close the popup a second time; trace below has
  // "close top" once.
  popup->ClosePopup();
  popup->lCloseBtn[0]->Click();
  world.RunSeconds(0.3);
  EXPECT_FALSE(popup);
  EXPECT_EQ(trace, "start below, start top, close top, ");
  below->allowClose = false;
  below->lCloseBtn[0]->Click();
  EXPECT_FALSE(below->IsClosing());
}

TEST_F(PopupTest, AHastySecondClickOpensNoSecondOne) {
  auto& button = world.Make<Button>("<button size='100' sound=''/>");
  button.onClick.Subscribe(manager->subs, [&] { manager->OpenPopup<PopupNote>().Detach(); });
  // Three quick taps, each of which asks for a popup, give only one.
  ASSERT_TRUE(world.Play("tap 0 0 x3\nwait 0.3"));
  EXPECT_EQ(manager->countListPopupOpen(), 1);
  ASSERT_TRUE(world.Play("key back\nwait 0.3\ntap 0 0\nwait 0.1"));
  EXPECT_EQ(manager->countListPopupOpen(), 1) << "the next one comes as before";
}

TEST_F(PopupTest, TheBackKeyGoesToTheTopmostTakerAlone) {
  int back = 0;
  manager->onClickBtnBack.Subscribe(manager->subs, [&] { ++back; });
  auto below = OpenNote("below"), top = OpenNote("top");
  top->canCloseByBackKey = false;
  world.Play("key back\nwait 0.1");
  // A popup that can't be closed by the key still takes it, so neither the popup below nor the
  // manager's own handler gets it.
  EXPECT_EQ(manager->countListPopupOpen(), 2) << "swallowed";
  top->canCloseByBackKey = true;
  // A popup that wants the key itself comes before one above it that would merely close.
  below->takesBack = true;
  world.Play("key back\nwait 0.1");
  below->takesBack = false;
  EXPECT_EQ(manager->countListPopupOpen(), 2) << "it belongs to the one below";
  world.Play("key back\nwait 0.1");
  EXPECT_TRUE(top->IsClosing() && !below->IsClosing());
  EXPECT_EQ(back, 0);
  // The first press closes the lower popup. With none left, the second one reaches the manager's
  // handler.
  world.Play("key back\nwait 0.3\nkey back\nwait 0.1");
  EXPECT_EQ(back, 1);
}

TEST_F(PopupTest, FindsOneByItsExactType) {
  manager->OpenPopup<PopupLetter>().Detach();
  world.RunFrames(1);
  EXPECT_FALSE(manager->GetPopup<PopupNote>());
  auto first = OpenNote("first"), second = OpenNote("second");
  EXPECT_EQ(manager->GetPopup<PopupNote>(), first);
  // Destroyed without being closed, it must be neither found nor counted: the letter and the
  // second note make 2.
  first->object().Destroy();  // past the manager
  EXPECT_EQ(manager->GetPopup<PopupNote>(), second);
  EXPECT_EQ(manager->countListPopupOpen(), 2);
}

TEST_F(PopupTest, ClosingAllLeavesWhatTheirClosingOpens) {
  auto first = OpenNote("first"), second = OpenNote("second");
  first->opensAnother = true;
  manager->CloseAllPopup();
  // Both are gone at once, without shrinking. The popup that the first one opened arrives in the
  // next frames and stays.
  EXPECT_FALSE(first || second);
  world.RunFrames(2);
  EXPECT_EQ(manager->countListPopupOpen(), 1);
}

TEST_F(PopupTest, EndsWithItsSceneWithoutItsClosingWork) {
  auto note = OpenNote("note");
  manager->OpenPopup<PopupNotice>().Detach();
  world.RunFrames(1);
  Ref<PopupNote> late;
  // Runs inside a frame, so the popup is asked for first and the scene changes before its template
  // has arrived.
  After(manager->subs, 0, [&] {
    Open("late", &late).Detach();  // its template arrives when the scene is gone
    LoadScene("next");
  });
  world.RunFrames(3);
  EXPECT_FALSE(note || late);
  EXPECT_TRUE(manager->GetPopup<PopupNotice>());
  EXPECT_EQ(manager->countListPopupOpen(), 1);
  // Neither a closing of the note nor a start of the late one is in trace: the end of a scene
  // removes popups without calling OnClosePopup().
  EXPECT_EQ(trace, "start note, ");
  EXPECT_EQ(LiveTasks(), 0) << "who waited for the late one ends quietly";
}
