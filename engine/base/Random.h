#pragma once
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

/// A seeded source of chance. The same seed gives the same draws on every machine.
class Random {
 public:
  explicit Random(uint64_t seed = 1) { Seed(seed); }
  void Seed(uint64_t seed);

  uint64_t Next();
  /// In [min, max); `min` when there is nothing in between. One draw in every case.
  int NextInt(int min, int max);
  float NextFloat(float min = 0, float max = 1);
  double NextDouble(double min = 0, double max = 1);
  /// True in `percent` of 100 cases; one draw also for 0 and 100.
  bool Chance(double percent) { return NextDouble(0, 100) < percent; }
  /// An index by weight. A weight of 0 or less is never drawn; when all are, the answer is 0.
  size_t Weighted(std::span<const double> weights);
  template <class T>
  void Shuffle(std::vector<T>& items) {
    for (size_t n = items.size(); n > 1; --n)
      std::swap(items[n - 1], items[static_cast<size_t>(NextInt(0, static_cast<int>(n)))]);
  }
  /// A generator of its own, seeded from this one.
  Random Derive() { return Random(Next()); }

 private:
  uint64_t state_[4];
};

/// For everything that decides something.
Random& Chance();
/// For what is only seen, so that what is shown never changes what happens.
Random& ShownChance();
