/*
 * Draws numbers that repeat exactly for the same seed. The methods for ranges and weights each use
 * up one call of Next. Chance and ShownChance are separate shared generators, so draws from one
 * don't shift the other.
 */
#include "engine/base/Random.h"

// xoshiro256++, seeded by splitmix64.

void Random::Seed(uint64_t seed) {
  for (uint64_t& part : state_) {
    seed += 0x9e3779b97f4a7c15;
    uint64_t z = seed;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    part = z ^ (z >> 31);
  }
}

uint64_t Random::Next() {
  auto turn = [](uint64_t x, int k) { return (x << k) | (x >> (64 - k)); };
  uint64_t result = turn(state_[0] + state_[3], 23) + state_[0];
  uint64_t t = state_[1] << 17;
  state_[2] ^= state_[0];
  state_[3] ^= state_[1];
  state_[1] ^= state_[2];
  state_[0] ^= state_[3];
  state_[2] ^= t;
  state_[3] = turn(state_[3], 45);
  return result;
}

int Random::NextInt(int min, int max) {
  // Drawn before the test, so that an empty range moves the sequence on as well.
  uint64_t draw = Next() >> 32;
  if (max <= min) return min;
  auto count = static_cast<uint64_t>(static_cast<int64_t>(max) - min);
  // `max` itself isn't reached. The draw is scaled as a fraction of 2^32: with a count of 6, a
  // draw of 2^31 gives min + 3.
  return static_cast<int>(min + static_cast<int64_t>(draw * count >> 32));
}

double Random::NextDouble(double min, double max) {
  // A double holds 53 bits exactly, so the factor stays below 1.
  return min + (max - min) * (static_cast<double>(Next() >> 11) * 0x1p-53);
}

float Random::NextFloat(float min, float max) {
  return min + (max - min) * (static_cast<float>(Next() >> 40) * 0x1p-24f);
}

size_t Random::Weighted(std::span<const double> weights) {
  double sum = 0;
  for (double weight : weights) sum += weight > 0 ? weight : 0;
  double draw = NextDouble(0, sum), running = 0;
  size_t last = 0;
  for (size_t i = 0; i < weights.size(); ++i) {
    if (!(weights[i] > 0)) continue;
    running += weights[i];
    last = i;
    if (running > draw) break;
  }
  // With weights 1, 0, 3, a draw of 2 gives index 2. `last` also answers if rounding keeps the sum
  // from passing the draw; without a positive weight it is 0.
  return last;
}

Random& Chance() {
  static Random random(1);
  return random;
}

Random& ShownChance() {
  static Random random(2);
  return random;
}
