/*
 * Builds characters from the rows of one JSON file and answers questions by name. Load takes a
 * row, fills it up from the row it is "like", adds the shared rig with its aliases and skins, and
 * keeps the result for all later skeletons of that character. The questions about movements go
 * through Data::Find, which follows aliases first. A Skeleton without data answers with zero,
 * false or an empty list.
 */
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/skeleton/Tints.h"

namespace {

constexpr const char* file = "skeleton/characters.json";

// Read at the first call and kept, so references to its rows stay valid.
const Json& Characters() {
  static const Json characters = ReadJsonContent(file);
  return characters;
}

/// A row may be "like" another one: its drawings come on top, what else it says replaces.
Json Whole(const Json& row, int depth = 0) {
  const Json& like = Member(row, "like");
  if (like.is_null()) return row;
  // Ends rows that lead back to each other. Up to nine links are followed before this throws.
  if (depth > 8) throw Error("it is like itself");
  Json whole = Whole(Characters().at(like.get<std::string>()), depth + 1);
  for (auto& [name, value] : row.items()) {
    // Lists are joined with the base first: art ["body"] and ["hat"] give ["body", "hat"], and the
    // later file wins in SkeletonArt. Objects are merged by key, one level deep. A member the base
    // lacks starts as null and is simply set.
    Json& member = whole[name];
    if (value.is_array() && member.is_array())
      member.insert(member.end(), value.begin(), value.end());
    else if (value.is_object() && member.is_object())
      member.update(value);
    else
      member = value;
  }
  return whole;
}

std::shared_ptr<const Skeleton::Data> Read(const std::string& name, const Json& row) {
  auto data = std::make_shared<Skeleton::Data>();
  data->name = name;
  data->rig = Rig::Load(row.at("rig"));
  data->size = row.value("size", 1.f);
  data->portrait = data->rig->portrait;
  if (const Json& own = Member(row, "portrait"); !own.is_null()) data->portrait = Rig::ReadPortrait(own);
  data->aliases = data->rig->aliases;
  // Comes after the rig's aliases, so the character's own target wins for the same name.
  for (auto& [alias, target] : Member(row, "animations").items()) data->aliases[alias] = target;
  data->skins.push_back({"default", row.at("art"), row.value("colours", std::map<std::string, std::string>())});
  Json skins = data->rig->skins;
  // A skin of the character replaces the rig's skin of that name as a whole; the two are not
  // mixed.
  if (const Json& own = Member(row, "skins"); !own.is_null()) skins.update(own);
  for (auto& [skin, json] : skins.items()) {
    // Each further skin starts as a copy of the default one, so it lists only what differs: its
    // art goes on top and its colours replace those of the same material.
    Skeleton::Data::Skin more = data->skins.front();
    more.name = skin;
    for (const std::string art : Member(json, "art")) more.art.push_back(art);
    for (auto& [material, colour] : Member(json, "colours").items()) more.colours[material] = colour;
    data->skins.push_back(std::move(more));
  }
  // The list of skins has to be complete after this, because SkeletonArt::Of remembers art by the
  // address of a skin.
  AddTints(data->skins);
  return data;
}

}  // namespace

// Aliases are tried before the rig's movements, so an alias hides a movement of the same name. The
// limit of four steps also ends aliases that lead in a circle. Null when the last name is no
// movement.
const Rig::Animation* Skeleton::Data::Find(const std::string& animation) const {
  const std::string* wanted = &animation;
  // An alias may lead to another one: a special attack to the attack, and that to a swing.
  for (int steps = 0; steps < 4; ++steps) {
    auto alias = aliases.find(*wanted);
    if (alias == aliases.end()) break;
    wanted = &alias->second;
  }
  auto found = rig->animations.find(*wanted);
  return found == rig->animations.end() ? nullptr : &found->second;
}

// A name that no skin has gets the first one, "default".
const Skeleton::Data::Skin& Skeleton::Data::FindSkin(const std::string& skin) const {
  for (const Skin& one : skins)
    if (one.name == skin) return one;
  return skins.front();
}

Skeleton Skeleton::Load(const std::string& character) {
  static std::map<std::string, std::shared_ptr<const Data>> loaded;
  Skeleton skeleton;
  // Makes an empty entry at once. If reading throws it stays empty, and the next call tries again.
  auto& data = loaded[character];
  if (!data) {
    auto row = Characters().find(character);
    if (row == Characters().end()) throw Error("there is no character \"{}\" in {}", character, file);
    try {
      data = Read(character, Whole(*row));
    } catch (const std::exception& error) {
      throw Error("{}, \"{}\": {}", file, character, error.what());
    }
  }
  skeleton.data_ = data;
  return skeleton;
}

bool Skeleton::Exists(const std::string& character) { return Characters().contains(character); }

std::vector<std::string> Skeleton::Names() {
  std::vector<std::string> names;
  for (auto& [name, row] : Characters().items()) names.push_back(name);
  return names;
}

float Skeleton::Length(const std::string& animation) const {
  const Rig::Animation* found = data_ ? data_->Find(animation) : nullptr;
  return found ? found->length : 0;
}

// The rig gives the width in its own units; the character's size scales it.
float Skeleton::ShadowWidth() const { return data_ ? data_->rig->shadow * data_->size : 0; }
int Skeleton::PartCount() const { return data_ ? static_cast<int>(data_->rig->slots.size()) : 0; }

bool Skeleton::Has(const std::string& animation) const { return data_ && data_->Find(animation); }

float Skeleton::Impact(const std::string& animation) const {
  const Rig::Animation* found = data_ ? data_->Find(animation) : nullptr;
  return found ? found->impact : 0;
}

std::vector<std::string> Skeleton::Animations() const {
  std::vector<std::string> names;
  if (!data_) return names;
  for (auto& [name, animation] : data_->rig->animations) names.push_back(name);
  for (auto& [name, target] : data_->aliases)
    if (!data_->rig->animations.contains(name) && data_->Find(name)) names.push_back(name);
  return names;
}

std::vector<std::string> Skeleton::Skins() const {
  std::vector<std::string> names;
  if (!data_) return names;
  for (const Data::Skin& skin : data_->skins) names.push_back(skin.name);
  return names;
}

std::vector<std::string> Skeleton::Bones() const {
  std::vector<std::string> names;
  if (!data_) return names;
  for (const Rig::Bone& bone : data_->rig->bones) names.push_back(bone.name);
  return names;
}

// No name gives a skeleton without data, while an unknown one throws in Load.
void ReadField(const std::string& character, Skeleton& skeleton) {
  skeleton = character.empty() ? Skeleton() : Skeleton::Load(character);
}
