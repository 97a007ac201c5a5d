/*
 * Measures the engine's basic costs: telling one listener of a changed value, passing a change
 * through a combination of two values, and updating a thousand components.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Loop.h"
#include "engine/core/Observable.h"
#include "engine/core/World.h"

static void Notification(benchmark::State& state) {
  Subscriptions subs;
  Rx<int> value(0);
  int sum = 0;
  value.Subscribe(subs, [&](int now) { sum += now; });
  // Counts on from 1, so each assignment is a real change from the value held.
  for (int i = 0; auto _ : state) value = ++i;
  benchmark::DoNotOptimize(sum);
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(Notification);

static void Combination(benchmark::State& state) {
  Subscriptions subs;
  Rx<int> price(0);
  Rx<int> purse(5);
  bool enough = false;
  // The remainder is 0 or 1 and the purse stays at 5, so the answer is true throughout.
  Combine(price, purse)
      .Map([](const std::tuple<int, int>& both) { return std::get<0>(both) % 2 <= std::get<1>(both); })
      .Subscribe(subs, [&](bool now) { enough = now; });
  for (int i = 0; auto _ : state) price = ++i;
  benchmark::DoNotOptimize(enough);
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(Combination);

namespace {

class Counting : public Component {
 public:
  void OnUpdate() override { ++updates; }
  int updates = 0;
};
COMPONENT(Counting);

}  // namespace

static void ComponentUpdate(benchmark::State& state) {
  constexpr int count = 1000;
  for (int i = 0; i < count; ++i) Object::Make(World::Root(Lifetime::scene)).Add<Counting>();
  // Done outside the loop, so that only updates are timed.
  World::RunStartSteps();
  for (auto _ : state) World::RunUpdates();
  // A thousand updates a pass, so the rate is for one component.
  state.SetItemsProcessed(state.iterations() * count);
  EndEverything();
}
BENCHMARK(ComponentUpdate)->Unit(benchmark::kMicrosecond);
