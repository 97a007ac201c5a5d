#pragma once
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Json.h"

/// Values by time, as designers write them: [time, value...] and, when they like, the way to the next key.

enum class Way { smooth, line, in, out, back, step };

/// Part of the way from 0 to 1.
float Along(Way way, float t);

template <class T>
struct Key {
  float time = 0;
  T value{};
  Way way = Way::smooth;
};

/// The key that holds at that time; the first one before it.
template <class K>
const K* LastKey(const std::vector<K>& keys, float time) {
  const K* last = keys.data();
  for (const K& key : keys) {
    if (key.time > time) break;
    last = &key;
  }
  return last;
}

/// Between the keys around that time; before the first and after the last they stay. There must be one.
template <class T>
T ValueAt(const std::vector<Key<T>>& keys, float time) {
  const Key<T>* key = LastKey(keys, time);
  const Key<T>* next = key + 1;
  if (next == keys.data() + keys.size() || time <= key->time) return key->value;
  return Lerp(key->value, next->value, Along(key->way, (time - key->time) / (next->time - key->time)));
}

/// [time, number] gives both parts of a vector.
void ReadKeys(const Json& json, std::vector<Key<float>>& keys);
void ReadKeys(const Json& json, std::vector<Key<Vec2>>& keys);
/// [time, red, green, blue, alpha], each from 0 to 1, or [time, "#rrggbbaa"].
void ReadKeys(const Json& json, std::vector<Key<Color>>& keys);
