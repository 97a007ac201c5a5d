/*
 * Reads a rig from JSON into flat lists and answers questions about its movements. Names become
 * indices while reading, so each section may name only what was read before it. Load keeps one
 * shared rig for each name. For a frame, Pose first fills one Local for each bone from an
 * animation's tracks, and Place then turns these into transforms, parents before children.
 */
#include "engine/skeleton/Rig.h"

#include <algorithm>

#include "engine/base/Json.h"
#include "engine/base/Log.h"

namespace {

/// Reads one rig; `where` says what is being read, for messages.
struct Reader {
  Rig& rig;
  // Kept up to date while reading, since Load puts it into the message when anything below throws.
  std::string where;

  // The index of a drawing, which is added at its first mention, so slots and "show" keys with the
  // same name share one. With two drawings known, a new name gets 2. An empty name means no
  // drawing, -1.
  int Drawing(const std::string& name) {
    if (name.empty()) return -1;
    auto found = std::find(rig.drawings.begin(), rig.drawings.end(), name);
    if (found == rig.drawings.end()) found = rig.drawings.insert(found, name);
    return static_cast<int>(found - rig.drawings.begin());
  }

  // Searches only the bones read so far. A parent must therefore stand earlier in the list, which
  // Place relies on. Null gives -1, a bone without a parent. Where an anchor and a bone share a
  // name this finds the bone, unlike FindBone.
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

  void ReadPart(Rig::Animation& animation, const std::string& part, const Json& json) {
    // "colour" and "show" of one part go into the same track, which is added once at the end and
    // only if one of them set the slot.
    Rig::SlotTrack slot{-1, {}, {}};
    for (auto& [channel, keys] : json.items()) {
      where = fmt::format("{}: {} of {}", animation.name, channel, part);
      if (channel == "rotate") {
        ReadKeys(keys, animation.tracks.emplace_back(Rig::Track::Kind::rotate, Bone(part)).angles);
      } else if (channel == "move") {
        ReadKeys(keys, animation.tracks.emplace_back(Rig::Track::Kind::move, Bone(part)).values);
      } else if (channel == "scale") {
        ReadKeys(keys, animation.tracks.emplace_back(Rig::Track::Kind::scale, Bone(part)).values);
      } else if (channel == "colour") {
        slot.slot = Slot(part);
        ReadKeys(keys, slot.colors);
      } else if (channel == "show") {
        slot.slot = Slot(part);
        for (const Json& key : keys) slot.shows.push_back({key.at(0), Drawing(key.at(1))});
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
    // Without an impact of its own, an attack lands when the movement ends.
    animation.impact = json.value("impact", animation.length);
    for (const Json& blow : Member(json, "shake")) animation.blows.push_back({blow.at(0), blow.at(1)});
    // Parts stand beside "length", "loop" and "shake" in the same object; only members that are
    // objects themselves are taken as parts.
    for (auto& [part, channels] : json.items())
      if (channels.is_object()) ReadPart(animation, part, channels);
  }

  // The order matters: slots and anchors look up bones, and animations look up bones and slots.
  void Read(const Json& json) {
    for (const Json& bone : json.at("bones")) {
      where = "bone " + bone.at(0).get<std::string>();
      rig.bones.push_back({bone.at(0), Bone(bone.at(1)), {bone.at(2), bone.at(3)}});
    }
    for (const std::string slot : json.at("draw")) {
      where = "draw " + slot;
      // "sword@hand" is the part "sword" with the drawing "sword" on the bone "hand"; a plain
      // "hand" sits on the bone of its own name.
      size_t at = slot.find('@');
      std::string part = slot.substr(0, at);
      rig.slots.push_back({part, Bone(at == std::string::npos ? part : slot.substr(at + 1)), Drawing(part)});
    }
    for (auto& [name, place] : Member(json, "anchors").items()) {
      where = "anchor " + name;
      // The size before the push is the index the new bone gets. Anchors are bones at the end of
      // the list, so Place moves them like the others.
      rig.anchors[name] = static_cast<int>(rig.bones.size());
      rig.bones.push_back({name, Bone(place.at(0)), {place.at(1), place.at(2)}});
    }
    for (auto& [name, animation] : json.at("animations").items()) ReadAnimation(name, animation);
    if (const Json& portrait = Member(json, "portrait"); !portrait.is_null()) {
      where = "portrait";
      rig.portrait = Rig::ReadPortrait(portrait);
    }
    rig.shadow = json.value("shadow", 0.f);
    rig.skins = Member(json, "skins");
    where = "aliases";
    for (auto& [name, target] : Member(json, "aliases").items()) rig.aliases[name] = target;
  }
};

}  // namespace

Rect Rig::ReadPortrait(const Json& json) {
  Vec2 corner{json.at(0), json.at(1)};
  // Width and height become the opposite corner: 10, 20, 100, 50 gives (10, 20) to (110, 70).
  return {corner, corner + Vec2{json.at(2), json.at(3)}};
}

// Writes only what has a track and leaves the rest of each Local alone, so `locals` needs an entry
// for every bone, at rest. Of two tracks of the same kind for one bone the later wins.
void Rig::Animation::Pose(float time, Local* locals) const {
  for (const Track& track : tracks) {
    Local& local = locals[track.bone];
    switch (track.kind) {
      case Track::Kind::rotate:
        local.angle = ValueAt(track.angles, time);
        break;
      case Track::Kind::move:
        local.move = ValueAt(track.values, time);
        break;
      case Track::Kind::scale:
        local.scale = ValueAt(track.values, time);
        break;
    }
  }
}

float Rig::Animation::BlowBetween(float from, float to) const {
  float strongest = 0;
  for (Vec2 blow : blows) {
    const bool isBehind = from <= blow.x, isBefore = blow.x < to;
    // The start counts and the end does not, so a blow at 0.3 belongs to the step from 0.3 and not
    // to the one before it. After a restart, from 0.9 to 0.1 takes blows at 0.95 and 0.05 but not
    // at 0.5.
    if (from <= to ? isBehind && isBefore : isBehind || isBefore) strongest = std::max(strongest, blow.y);
  }
  return strongest;
}

void Rig::Place(const Local* locals, std::vector<Transform>& places) const {
  places.resize(bones.size());
  for (size_t i = 0; i < bones.size(); ++i) {
    const Bone& bone = bones[i];
    Transform own = Transform::Of(bone.pivot + locals[i].move, locals[i].angle, locals[i].scale);
    // Makes the bone turn and scale about its pivot instead of the drawing's origin. At rest this
    // leaves the identity.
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
  // Stored only after a complete read, so a file that failed is read again at the next call.
  return rigs[name] = rig;
}

int Rig::FindBone(const std::string& wanted) const {
  if (auto anchor = anchors.find(wanted); anchor != anchors.end()) return anchor->second;
  for (size_t i = 0; i < bones.size(); ++i)
    if (bones[i].name == wanted) return static_cast<int>(i);
  return -1;
}
