/*
 * Checks values, lists and events that call handlers when something happens. A handler lives as
 * long as the Subscriptions group it was added to, so most tests end groups or change values while
 * handlers run. Rx and what is derived from it hold a value and tell it, while an Event holds none
 * and passes on each raise. The expected lists show the order of the calls, which matters where
 * one handler sets off another round.
 */
#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "engine/core/RxList.h"
#include "engine/test/TestWorld.h"

using Ints = std::vector<int>;

TEST(Observable, TellsTheValueAtOnceAndThenOnlyChanges) {
  TestWorld world;
  Subscriptions subs;
  Rx<int> gold(3);
  Ints seen, changes;
  gold.Subscribe(subs, [&](int value) { seen.push_back(value); });
  gold.OnChange(subs, [&](int value) { changes.push_back(value); });
  // Setting the same value is silent, while Notify tells it again without a change. So seen gets 3
  // at once, then 5 and 5.
  gold = 3;
  gold = 5;
  gold.Notify();
  EXPECT_EQ(seen, (Ints{3, 5, 5}));
  EXPECT_EQ(changes, (Ints{5, 5}));
}

TEST(Observable, LaterSubscribersHearOnlyTheNewestValue) {
  TestWorld world;
  Subscriptions subs;
  Rx<int> hp(10);
  Ints seen;
  // Setting 0 in here starts a round of its own, in which the second handler hears 0. The outer
  // round with -4 is then out of date and must not reach it afterwards.
  hp.OnChange(subs, [&](int value) {
    if (value < 0) hp = 0;
  });
  hp.OnChange(subs, [&](int value) { seen.push_back(value); });
  hp = -4;
  EXPECT_EQ(seen, (Ints{0}));
}

TEST(Observable, HandlersMayEndOthersAndThemselvesWhileTheyRun) {
  TestWorld world;
  Subscriptions subs, others;
  Rx<int> value(0);
  int first = 0, second = 0, third = 0, added = 0;
  value.OnChange(subs, [&] {
    ++first;
    // Ends the second handler before its turn and puts a new one into the same group, all within
    // the running round. A cleared group can be used again.
    others.Clear();
    value.OnChange(others, [&] { ++added; });
  });
  value.OnChange(others, [&] { ++second; });
  Subscriptions own;
  value.OnChange(own, [&] {
    ++third;
    // The handler ends itself while it runs, so it has to stay alive until it returns.
    own.Clear();
  });
  value = 1;
  EXPECT_EQ(first, 1);
  EXPECT_EQ(second, 0) << "a subscription that has ended is not called in the running round";
  EXPECT_EQ(third, 1);
  EXPECT_EQ(added, 0) << "a new one hears of the next change";
  value = 2;
  EXPECT_EQ(third, 1);
}

TEST(Observable, MayBeDestroyedByItsOwnHandler) {
  TestWorld world;
  Subscriptions subs;
  auto value = std::make_unique<Rx<std::string>>("a");
  std::string seen;
  // The value is gone before the second handler is called, so the round has to hold on to the text
  // and the handlers itself. The text is long so that it lies on the heap, where a short one might
  // seem to survive.
  value->OnChange(subs, [&] { value.reset(); });
  value->OnChange(subs, [&](const std::string& text) { seen = text; });
  *value = "a text that is too long for the small buffer";
  EXPECT_EQ(seen, "a text that is too long for the small buffer");
}

TEST(Observable, CombinationsFollowEachSourceAndLeaveNothingBehind) {
  TestWorld world;
  Rx<int> level(1), price(10);
  Rx<bool> open(false);
  int before = LiveSubscriptions();
  {
    Subscriptions subs;
    Ints totals;
    // Starts with 1 * 10. Level 2 makes 20 and price 5 makes 10 again; opening changes neither
    // source, so no fourth total follows.
    Combine(level, price).Map([](int l, int p) { return l * p; }).Subscribe(subs, [&](int total) {
      totals.push_back(total);
    });
    Observable<bool> canBuy = AllTrue({open, level.Map([](int l) { return l > 1; })});
    // Nobody subscribes to this one, so Get has to work from the sources as they are now.
    EXPECT_FALSE(canBuy.Get());
    level = 2;
    price = 5;
    open = true;
    EXPECT_EQ(totals, (Ints{10, 20, 10}));
    EXPECT_TRUE(canBuy.Get());
  }
  // Derived values subscribe to their sources, and these subscriptions must end with them.
  EXPECT_EQ(LiveSubscriptions(), before);
  // With no sources the results are the neutral ones: true for all, 0 for a sum.
  EXPECT_TRUE(AllTrue({}).Get());
  EXPECT_EQ(Sum<int>({}).Get(), 0);
}

TEST(Observable, FiltersHaveNoValueUntilOnePasses) {
  TestWorld world;
  Subscriptions subs;
  Rx<int> value(1);
  Ints even;
  // 1 doesn't pass, so nothing is told on subscribing, unlike with a plain value.
  value.Where([](int v) { return v % 2 == 0; }).Subscribe(subs, [&](int v) { even.push_back(v); });
  for (int v : {2, 3, 4}) value = v;
  EXPECT_EQ(even, (Ints{2, 4}));
}

TEST(Observable, AnErrorInAHandlerStopsNobodyElse) {
  TestWorld world;
  world.ExpectError("no such gold");
  Subscriptions subs;
  Rx<int> value(0);
  int heard = 0;
  // The error stops at the handler that threw it, so the assignment returns as usual and the next
  // handler is still called.
  value.OnChange(subs, [] { throw std::runtime_error("no such gold"); });
  value.OnChange(subs, [&] { ++heard; });
  value = 1;
  EXPECT_EQ(heard, 1);
}

TEST(Observable, ReadingAFilePutsANewValueObjectInPlace) {
  TestWorld world;
  Subscriptions subs;
  Rx<int> value(1);
  Ints old;
  value.Subscribe(subs, [&](int v) { old.push_back(v); });
  // The handlers stay with the former value object and hear neither 7 nor 8. Whoever holds on to a
  // value across a renewal has to subscribe again.
  value.Renew(7);
  value = 8;
  EXPECT_EQ(old, (Ints{1}));
  EXPECT_EQ(value.Get(), 8);
}

TEST(Observable, AGroupEndsWhatIsAddedAfterItsEnd) {
  TestWorld world;
  Subscriptions subs, second;
  Rx<int> value(0);
  int heard = 0;
  auto subscription = value.OnChange(subs, [&] { ++heard; });
  second.AddToo(subscription);
  second.Clear();
  value = 1;
  EXPECT_EQ(heard, 0) << "one subscription may sit in two groups";
  // After End, unlike after Clear, the group takes nothing more. What is added ends at once and
  // isn't even told the current value.
  subs.End();
  value.Subscribe(subs, [&] { ++heard; });
  value = 2;
  EXPECT_EQ(heard, 0);
}

TEST(Event, EachRaiseReachesEveryHandler) {
  TestWorld world;
  Subscriptions subs;
  Event<int> event;
  Ints first, second;
  event.Subscribe(subs, [&](int n) {
    first.push_back(n);
    // The inner raise reaches both handlers before the outer one goes on, so the second hears 2
    // and then 1. No raise is dropped, unlike an outdated value of an Rx.
    if (n == 1) event.Raise(2);
  });
  event.Subscribe(subs, [&](int n) { second.push_back(n); });
  event.Raise(1);
  EXPECT_EQ(first, (Ints{1, 2}));
  EXPECT_EQ(second, (Ints{2, 1}));
}

TEST(Event, AClickReachesEveryHandlerThatTheButtonHad) {
  TestWorld world;
  Subscriptions subs;
  Event<> click;
  int later = 0;
  click.Subscribe(subs, [&] { subs.Clear(); });
  click.Subscribe(subs, [&] { ++later; });
  // Calls even those handlers that an earlier one has ended in the same round, so a click isn't
  // lost when the first handler clears the group.
  click.RaiseToAll();
  EXPECT_EQ(later, 1);
}

TEST(RxList, TellsChangesAndTheCountOnlyWhenItChanges) {
  TestWorld world;
  Subscriptions subs;
  RxList<int> list({4, 5});
  Ints counts;
  int changes = 0;
  list.Count().Subscribe(subs, [&](int count) { counts.push_back(count); });
  list.OnChange(subs, [&] {
    ++changes;
    if (list.Contains(4)) list.Remove(4);
  });
  // Gives {4, 6} with the count unchanged. The handler then removes the 4, which is the second
  // change and makes the count 1; adding 7 is the third and makes it 2 again.
  list.Set(1, 6);
  list.Add(7);
  EXPECT_EQ(list.Get(), (Ints{6, 7}));
  EXPECT_EQ(counts, (Ints{2, 1, 2}));
  EXPECT_EQ(changes, 3);
}
