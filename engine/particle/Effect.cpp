/*
 * Reads effects from JSON files in the content folder and keeps them for later calls. Load walks
 * the layers and hands each key to ReadPart, which looks first in tables of plain members and then
 * among the keys that need more work. Names of drawings and movements are checked while reading,
 * but the pieces to draw are made at the first call of Piece. Effects of one name share the same
 * constant Data.
 */
#include "engine/particle/Effect.h"

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace {

using Layer = Effect::Data::Layer;
using Kind = Effect::Data::Kind;

// In the order of Kind, for ReadPart casts the place in this list: "trail" stands at 2, as
// Kind::trail does.
constexpr const char* kinds[] = {"burst", "stream", "trail", "fan", "clip"};

/// Where drawings of effects stand.
constexpr const char* files[] = {"effects/pieces.svg", "skeleton/effects.svg", "skeleton/heroes.svg"};

const char* FileOf(const std::string& drawing) {
  for (const char* file : files)
    if (SkeletonArt::Exists(file, drawing)) return file;
  throw Error("there is no drawing \"{}\"", drawing);
}

bool IsAddress(const std::string& picture) { return picture.find('/') != std::string::npos; }

/// Calls f for one value as for a list of them.
template <class F>
void ForEach(const Json& json, F f) {
  if (!json.is_array()) return f(json);
  for (const Json& one : json) f(one);
}

// These tables tie a key to its member, whose type picks the Read that fits. Another plain member
// needs an entry here and nothing in ReadPart.
constexpr std::pair<const char*, bool Layer::*> flags[] = {
    {"follows", &Layer::follows}, {"light", &Layer::light}, {"evenly", &Layer::evenly}, {"along", &Layer::along}};
constexpr std::pair<const char*, float Layer::*> numbers[] = {
    {"delay", &Layer::delay},     {"rate", &Layer::rate}, {"seconds", &Layer::seconds}, {"radius", &Layer::radius},
    {"gravity", &Layer::gravity}, {"drag", &Layer::drag}, {"orbit", &Layer::orbit},     {"flat", &Layer::flat}};
constexpr std::pair<const char*, Vec2 Layer::*> vectors[] = {{"offset", &Layer::offset}, {"area", &Layer::area}};
constexpr std::pair<const char*, Effect::Data::Range Layer::*> ranges[] = {
    {"count", &Layer::count}, {"way", &Layer::way},   {"push", &Layer::push}, {"life", &Layer::life},
    {"turn", &Layer::turn},   {"spin", &Layer::spin}, {"size", &Layer::size}};

void Read(const Json& json, bool& value) { value = json; }
void Read(const Json& json, float& value) { value = json; }
void Read(const Json& json, Vec2& value) { value = {json.at(0), json.at(1)}; }
// [2, 4] gives a range from 2 to 4, a single 3 one from 3 to 3.
void Read(const Json& json, Effect::Data::Range& range) {
  if (json.is_array())
    range = {json.at(0), json.at(1)};
  else
    range = {json, json};
}

/// True when `name` is among them.
template <class M>
bool ReadAmong(const M& members, Layer& layer, const std::string& name, const Json& value) {
  for (auto& [known, member] : members) {
    if (name != known) continue;
    Read(value, layer.*member);
    return true;
  }
  return false;
}

void ReadPart(Layer& layer, const std::string& name, const Json& value) {
  if (ReadAmong(flags, layer, name, value) || ReadAmong(numbers, layer, name, value) ||
      ReadAmong(vectors, layer, name, value) || ReadAmong(ranges, layer, name, value))
    return;
  if (name == "make") {
    auto found = std::find(std::begin(kinds), std::end(kinds), value.get<std::string>());
    if (found == std::end(kinds)) throw Error("{} is nothing to make", value.dump());
    layer.kind = static_cast<Kind>(found - std::begin(kinds));
  } else if (name == "picture") {
    ForEach(value, [&](const Json& one) { layer.pictures.push_back(one); });
    // The search is made for its error alone: a wrong name fails now and not at the first drawing.
    for (const std::string& picture : layer.pictures)
      if (!IsAddress(picture)) FileOf(picture);
  } else if (name == "tint") {
    ForEach(value, [&](const Json& one) { ReadField(one.get<std::string>(), layer.tints.emplace_back()); });
  } else if (name == "grow") {
    ReadKeys(value, layer.grow);
  } else if (name == "colour") {
    ReadKeys(value, layer.colours);
  } else if (name == "clip") {
    // The layer's life becomes that of its longest clip: 0.4 and 0.9 seconds make it 0.9, which
    // Length counts with. Born gives a particle the length of its own clip.
    layer.life = {};
    ForEach(value, [&](const Json& one) {
      const Rig::Animation* clip = Skeleton::Load("effects").GetData()->Find(one);
      if (!clip) throw Error("the effects have no movement {}", one.dump());
      layer.clips.push_back(clip);
      layer.life.to = std::max(layer.life.to, clip->length);
    });
    layer.life.from = layer.life.to;
    layer.kind = Kind::clip;
  } else {
    throw Error("nobody knows what that is");
  }
}

}  // namespace

// A fixed value takes no number from the shared chance.
float Effect::Data::Range::Draw() const { return from == to ? from : ShownChance().NextFloat(from, to); }

const SkeletonArt::Piece& Effect::Data::Layer::Piece(size_t picture) const {
  // The first call makes the pieces for all pictures in their order, so both lists share their
  // indices; `picture` must be below their size.
  while (pieces_.size() < pictures.size()) {
    const std::string& wanted = pictures[pieces_.size()];
    pieces_.push_back(IsAddress(wanted) ? SkeletonArt::Piece{Picture::Load(wanted), {}}
                                        : SkeletonArt::Find(FileOf(wanted), wanted));
  }
  return pieces_[picture];
}

Effect Effect::Load(const std::string& name) {
  static std::map<std::string, std::shared_ptr<const Data>> loaded;
  auto& data = loaded[name];
  if (!data) {
    auto fresh = std::make_shared<Data>();
    fresh->name = name;
    // `where` follows the reading, so that a failure names the layer, counted from 1, and the key.
    std::string file = "effects/" + name + ".json", where = "start";
    try {
      for (const Json& layer : ReadJsonContent(file)) {
        fresh->layers.emplace_back();
        for (auto& [key, value] : layer.items()) {
          where = fmt::format("layer {}, {}", fresh->layers.size(), key);
          ReadPart(fresh->layers.back(), key, value);
        }
        // Comes after the layer's last key, so a rate makes a stream whatever "make" says and
        // wherever it stands.
        if (fresh->layers.back().rate > 0) fresh->layers.back().kind = Kind::stream;
      }
    } catch (const std::exception& error) {
      throw Error("{}, {}: {}", file, where, error.what());
    }
    // Stored only after a full reading: a broken file throws again at the next call.
    data = fresh;
  }
  Effect effect;
  effect.data_ = data;
  return effect;
}

std::vector<std::string> Effect::Names() { return Files::ContentNames("effects", ".json"); }

// A delay of 0.5, a stream of 2 seconds and a life of up to 1 make 3.5. What is endless stands as
// 0 and adds nothing.
float Effect::Length() const {
  float length = 0;
  if (data_)
    for (const Layer& layer : data_->layers) length = std::max(length, layer.delay + layer.seconds + layer.life.to);
  return length;
}

void ReadField(const std::string& name, Effect& effect) { effect = name.empty() ? Effect() : Effect::Load(name); }
