#include <benchmark/benchmark.h>

#include "engine/core/Observable.h"

static void Notification(benchmark::State& state) {
  Subscriptions subs;
  Rx<int> value(0);
  int sum = 0;
  value.Subscribe(subs, [&](int now) { sum += now; });
  for (int i = 0; auto _ : state) value = ++i;
  benchmark::DoNotOptimize(sum);
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(Notification);
