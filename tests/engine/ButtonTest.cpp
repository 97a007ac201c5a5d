/*
 * Plays taps and pointer positions into a TestWorld and checks what a Button makes of them.
 * Counter and Worker subscribe to onClick and count what arrives, so a test compares numbers
 * before and after a tap.
 */
#include "engine/core/Task.h"
#include "engine/test/TestWorld.h"
#include "engine/ui/Button.h"

namespace {

struct Counter {
  explicit Counter(Button& button) {
    // The handler holds this counter's address, so a Counter must stay in place while it is
    // subscribed.
    button.onClick.Subscribe(subs, [this] { ++clicks; });
  }
  int clicks = 0;
  Subscriptions subs;
};

/// Works for a while on each click.
class Worker : public Component {
  FIELDS(Component, btnWork)
  void OnStart() override {
    btnWork->onClick.Subscribe(subs, [this] { Work().Detach(); });
  }
  Task<> Work() {
    // The guard lives in the coroutine across the wait, so the button stays busy until the second
    // is over.
    BusyGuard busy{btnWork};
    ++works;
    co_await Seconds(1);
  }
  Ref<Button> btnWork;
  int works = 0;
};
COMPONENT(Worker);

}  // namespace

TEST(Button, ClicksReachItWhileItIsInteractable) {
  TestWorld world;
  auto& button = world.Make<Button>("<button name='btn' size='100'/>");
  Counter counter(button);
  world.Play("tap btn");
  EXPECT_EQ(counter.clicks, 1);
  button.SetInteractable(false);
  world.Play("tap btn");
  EXPECT_EQ(counter.clicks, 1);
  button.Click();
  EXPECT_EQ(counter.clicks, 2) << "a click from code counts all the same";
}

TEST(Button, EveryHandlerHearsAClickThatDestroysIt) {
  TestWorld world;
  auto& button = world.Make<Button>("<button name='btn' size='100'/>");
  Subscriptions subs;
  button.onClick.Subscribe(subs, [&] { button.object().Destroy(); });
  // Subscribed second, so its turn comes after the button's object was destroyed.
  Counter last(button);
  world.Play("tap btn");
  EXPECT_EQ(last.clicks, 1);
}

TEST(Button, IsBusyUntilTheWorkIsDone) {
  TestWorld world;
  auto& worker = world.Make<Worker>("<node><Worker/><button name='btnWork' size='100'/></node>");
  // The second tap falls into the second of work and must not start another.
  world.Play("tap btnWork\ntap btnWork");
  EXPECT_EQ(worker.works, 1);
  world.Play("wait 1\ntap btnWork");
  EXPECT_EQ(worker.works, 2);
  worker.object().Destroy();  // while it works
}

TEST(Button, LooksPressedUntilThePointerLeavesIt) {
  TestWorld world;
  auto& button = world.Make<Button>("<button name='btn' size='100'/>");
  world.RunFrames(1);
  Input::Feed({0, 0}, true);
  world.RunFrames(1);
  EXPECT_TRUE(button.IsPressed());
  EXPECT_NE(button.object().Get<Image>()->sunk, Vec2{});
  // The pointer is still down but has left the button. When it comes back without being lifted,
  // the button is pressed again.
  Input::Feed({90, 0}, true);
  world.RunFrames(1);
  EXPECT_FALSE(button.IsPressed());
  Input::Feed({0, 0}, true);
  world.RunFrames(1);
  EXPECT_TRUE(button.IsPressed());
  button.object().SetActive(false);
  EXPECT_EQ(button.object().Get<Image>()->sunk, Vec2{}) << "it comes back as it was";
}
