#include "engine/skeleton/Rig.h"

#include <algorithm>

#include "engine/base/Json.h"
#include "engine/base/Log.h"

namespace {

constexpr const char* ways[] = {"smooth", "line", "in", "out", "back", "step"};

template <class K>
const K* Last(const std::vector<K>& keys, float time) {
  const K* last = keys.data();
  for (const K& key : keys) {
    if (key.time > time) break;
    last = &key;
  }
  return last;
}

/// Between the keys around that time; before the first and after the last they stay.
template <class K>
auto At(const std::vector<K>& keys, float time) {
  const K* key = Last(keys, time);
  const K* next = key + 1;
  if (next == keys.data() + keys.size() || time <= key->time) return key->value;
  return Lerp(key->value, next->value, Along(key->way, (time - key->time) / (next->time - key->time)));
}

/// Reads one rig; `where` says what is being read, for messages.
struct Reader {
  Rig& rig;
  std::string where;

  int Drawing(const std::string& name) {
    if (name.empty()) return -1;
    auto found = std::find(rig.drawings.begin(), rig.drawings.end(), name);
    if (found == rig.drawings.end()) found = rig.drawings.insert(found, name);
    return static_cast<int>(found - rig.drawings.begin());
  }

  int Bone(const Json& name) {
    if (name.is_null()) return -1;
    auto wanted = name.get<std::string>();
    for (size_t i = 0; i < rig.bones.size(); ++i)
      if (rig.bones[i].name == wanted) return static_cast<int>(i);
    throw Error("no bone \"{}\" stands before it", wanted);
  }

  int Slot(const std::string& name) {
    for (size_t i = 0; i < rig.slots.size(); ++i)
      if (rig.slots[i].name == name) return static_cast<int>(i);
    throw Error("there is no part \"{}\" in \"draw\"", name);
  }

  template <class K>
  std::vector<K> Keys(const Json& json, size_t values, auto read) {
    std::vector<K> keys;
    for (const Json& one : json) {
      K key;
      key.time = one.at(0);
      if (!keys.empty() && key.time <= keys.back().time) throw Error("its times don't rise at {}", key.time);
      read(key, one);
      if constexpr (requires { key.way; }) {
        if (one.size() > values + 1) {
          auto found = std::find(std::begin(ways), std::end(ways), one.at(values + 1).get<std::string>());
          if (found == std::end(ways)) throw Error("\"{}\" is no way to the next key", one.at(values + 1).dump());
          key.way = static_cast<Way>(found - std::begin(ways));
        }
      }
      keys.push_back(key);
    }
    if (keys.empty()) throw Error("it has no keys");
    return keys;
  }

  void ReadPart(Rig::Animation& animation, const std::string& part, const Json& json) {
    Rig::SlotTrack slot{-1, {}, {}};
    for (auto& [channel, keys] : json.items()) {
      where = fmt::format("{}: {} of {}", animation.name, channel, part);
      auto vector = [](Rig::Key& key, const Json& one) { key.value = {one.at(1), one.at(2)}; };
      if (channel == "rotate") {
        auto angle = [](Rig::Key& key, const Json& one) { key.value.x = one.at(1); };
        animation.tracks.push_back({Rig::Track::Kind::rotate, Bone(part), Keys<Rig::Key>(keys, 1, angle)});
      } else if (channel == "move") {
        animation.tracks.push_back({Rig::Track::Kind::move, Bone(part), Keys<Rig::Key>(keys, 2, vector)});
      } else if (channel == "scale") {
        animation.tracks.push_back({Rig::Track::Kind::scale, Bone(part), Keys<Rig::Key>(keys, 2, vector)});
      } else if (channel == "colour") {
        slot.slot = Slot(part);
        slot.colors = Keys<Rig::ColorKey>(keys, 4, [](Rig::ColorKey& key, const Json& one) {
          key.value = {one.at(1), one.at(2), one.at(3), one.at(4)};
        });
      } else if (channel == "show") {
        slot.slot = Slot(part);
        slot.shows = Keys<Rig::ShowKey>(
            keys, 1, [this](Rig::ShowKey& key, const Json& one) { key.drawing = Drawing(one.at(1)); });
      } else {
        throw Error("nobody knows what that is");
      }
    }
    if (slot.slot >= 0) animation.slots.push_back(std::move(slot));
  }

  void ReadAnimation(const std::string& name, const Json& json) {
    Rig::Animation& animation = rig.animations[name];
    animation.name = where = name;
    animation.length = json.at("length");
    if (animation.length <= 0) throw Error("it takes no time");
    animation.loop = json.value("loop", false);
    animation.impact = json.value("impact", animation.length);
    for (const Json& shake : Member(json, "shake")) animation.shakes.push_back({shake.at(0), shake.at(1)});
    for (auto& [part, channels] : json.items())
      if (channels.is_object()) ReadPart(animation, part, channels);
  }

  void Read(const Json& json) {
    for (const Json& bone : json.at("bones")) {
      where = "bone " + bone.at(0).get<std::string>();
      rig.bones.push_back({bone.at(0), Bone(bone.at(1)), {bone.at(2), bone.at(3)}});
    }
    for (const std::string slot : json.at("draw")) {
      where = "draw " + slot;
      size_t at = slot.find('@');
      std::string part = slot.substr(0, at);
      rig.slots.push_back({part, Bone(at == std::string::npos ? part : slot.substr(at + 1)), Drawing(part)});
    }
    for (auto& [name, place] : Member(json, "anchors").items()) {
      where = "anchor " + name;
      rig.anchors[name] = static_cast<int>(rig.bones.size());
      rig.bones.push_back({name, Bone(place.at(0)), {place.at(1), place.at(2)}});
    }
    for (auto& [name, animation] : json.at("animations").items()) ReadAnimation(name, animation);
    if (const Json& portrait = Member(json, "portrait"); !portrait.is_null()) {
      where = "portrait";
      Vec2 corner{portrait.at(0), portrait.at(1)};
      rig.portrait = {corner, corner + Vec2{portrait.at(2), portrait.at(3)}};
    }
    where = "aliases";
    for (auto& [name, target] : Member(json, "aliases").items()) rig.aliases[name] = target;
  }
};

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
      return 1 + (t - 1) * (t - 1) * ((swing + 1) * (t - 1) + swing);
    case Way::step:
      return 0;
    default:
      return t * t * (3 - 2 * t);
  }
}

Color Rig::SlotTrack::ColorAt(float time) const { return At(colors, time); }

void Rig::Animation::Pose(float time, Local* locals) const {
  for (const Track& track : tracks) {
    Vec2 value = At(track.keys, time);
    Local& local = locals[track.bone];
    switch (track.kind) {
      case Track::Kind::rotate:
        local.angle = value.x;
        break;
      case Track::Kind::move:
        local.move = value;
        break;
      case Track::Kind::scale:
        local.scale = value;
        break;
    }
  }
}

void Rig::Place(const Local* locals, std::vector<Transform>& places) const {
  places.resize(bones.size());
  for (size_t i = 0; i < bones.size(); ++i) {
    const Bone& bone = bones[i];
    Transform own = Transform::Of(bone.pivot + locals[i].move, locals[i].angle, locals[i].scale);
    own.origin -= own.Turn(bone.pivot);
    places[i] = bone.parent < 0 ? own : places[bone.parent] * own;
  }
}

std::shared_ptr<const Rig> Rig::Load(const std::string& name) {
  static std::map<std::string, std::shared_ptr<const Rig>> rigs;
  if (auto found = rigs.find(name); found != rigs.end()) return found->second;
  auto rig = std::make_shared<Rig>();
  rig->name = name;
  std::string file = "skeleton/" + name + ".json";
  Reader reader{*rig, "start"};
  try {
    reader.Read(ReadJsonContent(file));
  } catch (const std::exception& error) {
    throw Error("{}, {}: {}", file, reader.where, error.what());
  }
  return rigs[name] = rig;
}

int Rig::FindBone(const std::string& wanted) const {
  if (auto anchor = anchors.find(wanted); anchor != anchors.end()) return anchor->second;
  for (size_t i = 0; i < bones.size(); ++i)
    if (bones[i].name == wanted) return static_cast<int>(i);
  return -1;
}
