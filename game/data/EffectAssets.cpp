/*
 * Finds what designers set about effects by going through the loaded lists from the front. Own
 * effects and limits are matched by equality, while looks and projectiles are matched by patterns
 * with the first fitting entry winning. An entry that isn't there gives null, or INT_MAX for a
 * limit.
 */
#include "game/data/EffectAssets.h"

#include <algorithm>

#include "game/data/AssetJson.h"
#include "game/data/EffectEnums.h"

inline void from_json(const Json& json, Effect& effect) { effect = Effect::Load(json.get<std::string>()); }

namespace {

// The pointer leads into the list itself, and is const when the list is.
template <class List, class Member, class Value>
auto* FindIn(List& list, Member member, const Value& value) {
  auto found = std::find_if(list.begin(), list.end(), [&](auto& entry) { return entry.*member == value; });
  return found == list.end() ? nullptr : &*found;
}

// Each * takes any run of characters, also an empty one. With "fire_big" and "fire*g", the rest
// "g" is tried on "_big", "big", "ig" and then "g", which fits.
bool Fits(std::string_view name, std::string_view pattern) {
  size_t star = pattern.find('*');
  if (star == std::string_view::npos) return name == pattern;
  std::string_view rest = pattern.substr(star + 1);
  // A name shorter than the part before the star fails here, so the loop never starts beyond its
  // end.
  if (name.substr(0, star) != pattern.substr(0, star)) return false;
  // The end itself is tried too; without it "a*" would fit nothing, as its empty rest equals only
  // an empty remainder.
  for (size_t at = star; at <= name.size(); ++at)
    if (Fits(name.substr(at), rest)) return true;
  return false;
}

}  // namespace

// ---- What characters have of their own

SAVED_FIELDS(ScriptableVFXType, type, vfxType, size, offset, z, delay)
SAVED_FIELDS(ScriptableVFXData, resource_char, vfxTypes)
ASSET(ScriptableCustomizeVFX, datas)

const ScriptableVFXType* ScriptableVFXData::Find(VFXCategoryType type) const {
  return FindIn(vfxTypes, &ScriptableVFXType::type, type);
}

const ScriptableVFXType* ScriptableCustomizeVFX::Find(const std::string& resource_char, VFXCategoryType type) const {
  const auto* data = FindIn(datas, &ScriptableVFXData::resource_char, resource_char);
  return data ? data->Find(type) : nullptr;
}

ScriptableVFXData& ScriptableCustomizeVFX::Get(const std::string& resource_char) {
  auto* data = FindIn(datas, &ScriptableVFXData::resource_char, resource_char);
  // Adding at the end of a deque leaves references to earlier entries valid, so callers may keep
  // theirs.
  return data ? *data : datas.emplace_back(ScriptableVFXData{resource_char, {}});
}

void ScriptableCustomizeVFX::Save(const std::string& address, const std::string& resource_char) {
  // Get adds an empty entry for an unknown character, so that one is saved as well.
  SaveEntry(address, "datas", resource_char, Get(resource_char));
}

// ---- Limits

ASSET_FIELDS(ScriptableVFXOvercap::Data, vfxType, maxCapacity)
ASSET_FIELDS(ScriptableVFXOvercap::DataProjectile, projectileName, maxCapacity)
ASSET(ScriptableVFXOvercap, datas, dataProjectiles)

int ScriptableVFXOvercap::Limit(VFXType type) const {
  const Data* data = FindIn(datas, &Data::vfxType, type);
  return data ? data->maxCapacity : INT_MAX;
}

int ScriptableVFXOvercap::Limit(const std::string& projectileName) const {
  const DataProjectile* data = FindIn(dataProjectiles, &DataProjectile::projectileName, projectileName);
  return data ? data->maxCapacity : INT_MAX;
}

// ---- Looks

ASSET_FIELDS(ScriptableEffectLooks::Look, name, effect, size, tint)
ASSET_FIELDS(ScriptableEffectLooks::Projectile, name, picture, size, spin, angle, trail, tint)
ASSET(ScriptableEffectLooks, looks, projectiles)

namespace {

template <class List>
auto* FirstFitting(List& list, const std::string& name) {
  // Order in the list matters: a "*" before other entries hides all of them.
  auto found = std::find_if(list.begin(), list.end(), [&](auto& entry) { return Fits(name, entry.name); });
  return found == list.end() ? nullptr : &*found;
}

}  // namespace

const ScriptableEffectLooks::Look* ScriptableEffectLooks::Find(const std::string& name) const {
  return FirstFitting(looks, name);
}

const ScriptableEffectLooks::Projectile* ScriptableEffectLooks::FindProjectile(const std::string& name) const {
  return FirstFitting(projectiles, name);
}
