/*
 * Reads lists of keys from JSON and shapes the way from one key to the next. The ReadKeys
 * overloads share Read, which handles the time, the order and the optional way; each passes a
 * function that reads its own kind of value. Along is what ValueAt uses to blend between two keys.
 */
#include "engine/core/Keys.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/core/Fields.h"

namespace {

// In the order of the enum Way, since the index found here is cast to it.
constexpr const char* ways[] = {"smooth", "line", "in", "out", "back", "step"};

/// `read` takes the values behind the time and says how many they were.
template <class T, class F>
void Read(const Json& json, std::vector<Key<T>>& keys, F read) {
  for (const Json& one : json) {
    Key<T> key{.time = one.at(0)};
    // Equal times are refused too, as ValueAt divides by the distance between two keys. Keys
    // already in the list count as well, because it isn't cleared.
    if (!keys.empty() && key.time <= keys.back().time) throw Error("its times don't rise at {}", key.time);
    // The index behind the value: in [0, 10, 20, "in"] two numbers are read, so the way is at 3.
    // Without one the key stays smooth.
    size_t next = 1 + read(key.value, one);
    if (next < one.size()) {
      auto found = std::find(std::begin(ways), std::end(ways), one.at(next).template get<std::string>());
      if (found == std::end(ways)) throw Error("{} is no way to the next key", one.at(next).dump());
      key.way = static_cast<Way>(found - std::begin(ways));
    }
    keys.push_back(key);
  }
  if (keys.empty()) throw Error("it has no keys");
}

}  // namespace

float Along(Way way, float t) {
  constexpr float swing = 1.70158f;  // goes a tenth beyond
  switch (way) {
    case Way::line:
      return t;
    case Way::in:
      return t * t;
    case Way::out:
      return t * (2 - t);
    case Way::back:
      // Passes 1 and comes back: about 1.1 at t = 0.6.
      return 1 + (t - 1) * (t - 1) * ((swing + 1) * (t - 1) + swing);
    case Way::step:
      // Holds the key's value until the next key's time, when LastKey moves on to that one.
      return 0;
    default:
      return t * t * (3 - 2 * t);
  }
}

void ReadKeys(const Json& json, std::vector<Key<float>>& keys) {
  Read(json, keys, [](float& value, const Json& one) {
    value = one.at(1);
    return 1;
  });
}

void ReadKeys(const Json& json, std::vector<Key<Vec2>>& keys) {
  Read(json, keys, [](Vec2& value, const Json& one) {
    // In [0, 3, "in"] the third entry is text, so 3 serves for both parts and the way follows it
    // directly.
    bool both = one.size() > 2 && one.at(2).is_number();
    value = {one.at(1), one.at(both ? 2 : 1)};
    return both ? 2 : 1;
  });
}

void ReadKeys(const Json& json, std::vector<Key<Color>>& keys) {
  Read(json, keys, [](Color& value, const Json& one) {
    if (one.at(1).is_string()) {
      ReadField(one.at(1).get<std::string>(), value);
      return 1;
    }
    value = {one.at(1), one.at(2), one.at(3), one.at(4)};
    return 4;
  });
}
