/*
 * Looks up entries in designer assets and hands single entries to SaveEntry. Most look-ups go
 * through FindOrAdd, so asking for something unknown lengthens the list in memory; nothing reaches
 * a file until a Save. The const look-ups add nothing: they throw, answer null or false, or fall
 * back to a name. References stay good across later look-ups because the lists that grow are
 * deques.
 */
#include "game/data/ScriptableAssets.h"

#include "game/data/AssetJson.h"
#include "game/data/EffectEnums.h"
#include "game/data/Match.h"

namespace {

/// The entry whose `key` is `value`, or a new one at the end.
template <class List, class Key, class Value>
typename List::value_type& FindOrAdd(List& list, Key key, const Value& value) {
  // Searches from the front, so of several entries with one key the first is used.
  for (auto& entry : list)
    if (entry.*key == value) return entry;
  // The new entry starts with the initial values of its struct; an unknown character thus gets
  // size 1 from GetSize. Appending to a deque leaves references to older entries valid, which a
  // vector would not.
  auto& entry = list.emplace_back();
  entry.*key = value;
  return entry;
}

}  // namespace

// SAVED_FIELDS stands on the types that a Save passes on and on those inside them, ASSET_FIELDS on
// entries of assets without a Save.
SAVED_FIELDS(ScriptableAnimationFrame::Attribute, resource_char, type, time)
ASSET(ScriptableAnimationFrame, attributes)
ScriptableAnimationFrame::Attribute& ScriptableAnimationFrame::GetAttribute(const std::string& resource_name) {
  return FindOrAdd(attributes, &Attribute::resource_char, resource_name);
}
// The list is named as text here, so renaming the member does not change this string. A name not
// yet listed is added first and then saved with its initial values.
void ScriptableAnimationFrame::Save(const std::string& address, const std::string& resource_name) {
  SaveEntry(address, "attributes", resource_name, GetAttribute(resource_name));
}

ASSET_FIELDS(ScriptableAssetTexture::TextureData, nameUse, sprite)
ASSET(ScriptableAssetTexture, textures)
const Picture& ScriptableAssetTexture::GetSpriteUse(const std::string& name) const {
  for (const TextureData& texture : textures)
    if (texture.nameUse == name) return texture.sprite;
  // Nothing can be added in a const method, so a missing picture ends in an error that carries the
  // name.
  throw Error("the pictures have no \"{}\"", name);
}

ASSET(ScriptableColor, colors)

ASSET_FIELDS(ScriptableColorIndex::ColorIndex, index, color)
ASSET(ScriptableColorIndex, colors)
const ScriptableColorIndex::ColorIndex* ScriptableColorIndex::GetColor(int32_t index) const {
  // Compares the index field, not the position: the entry with index 3 may stand anywhere in the
  // list.
  return FirstWhere(colors, [&](const ColorIndex& entry) { return entry.index == index; });
}

ASSET(ScriptableColorStatus, color_on, color_off)

ASSET_FIELDS(ScriptableCurrencyColor::ColorCurrency, type, color)
ASSET(ScriptableCurrencyColor, colors)
const Color& ScriptableCurrencyColor::GetColor(CurrencyType currencyType) {
  // Not const, because an unknown currency is added with the initial Color, and the reference
  // points into that entry.
  return FindOrAdd(colors, &ColorCurrency::type, currencyType).color;
}

ASSET_FIELDS(ScriptableElementalColor::ElementalColor, elementalType, color)
ASSET(ScriptableElementalColor, elements)
const Color& ScriptableElementalColor::GetColorByElemental(ElementalType elementalType) {
  return FindOrAdd(elements, &ElementalColor::elementalType, elementalType).color;
}

SAVED_FIELDS(ScriptableDynamicSize::DynamicSizeData, resource_char, size)
ASSET(ScriptableDynamicSize, datas)
ScriptableDynamicSize::DynamicSizeData& ScriptableDynamicSize::GetData(const std::string& resource_char) {
  return FindOrAdd(datas, &DynamicSizeData::resource_char, resource_char);
}
void ScriptableDynamicSize::Save(const std::string& address, const std::string& resource_char) {
  SaveEntry(address, "datas", resource_char, GetData(resource_char));
}

ASSET_FIELDS(ScriptablePathChapterMap::StageData, index, localPosition)
ASSET_FIELDS(ScriptablePathChapterMap::ChapterData, chapter, stageDatas)
ASSET(ScriptablePathChapterMap, chapterDatas)
Vec2& ScriptablePathChapterMap::GetLocalPositionStage(int32_t chapter, int32_t index) {
  // Two steps, each of which may add: (3, 7) on an empty asset leaves chapter 3 with stage 7 in
  // it. Asking for (3, 8) then adds a second stage to the same chapter, and the first reference
  // still holds. Callers can move a stage by writing to the result.
  ChapterData& stages = FindOrAdd(chapterDatas, &ChapterData::chapter, chapter);
  return FindOrAdd(stages.stageDatas, &StageData::index, index).localPosition;
}

ASSET_FIELDS(ScriptableSizeUnitCharacter::Attribute, resource_char, scale)
ASSET(ScriptableSizeUnitCharacter, attributes)
ScriptableSizeUnitCharacter::Attribute& ScriptableSizeUnitCharacter::GetAttribute(const std::string& resourceChar) {
  return FindOrAdd(attributes, &Attribute::resource_char, resourceChar);
}

SAVED_FIELDS(ScriptablePart, partType, offSet, name)
SAVED_FIELDS(ScriptableUnitData, scale, indexName)
SAVED_FIELDS(ScriptableSkeletonCharacter, resource_char, defaultSkin, parts, units)
ASSET(ScriptableSkeletonPart, characters)
const ScriptablePart* ScriptableSkeletonCharacter::GetPart(CharacterPartType partType) const {
  return FirstWhere(parts, [&](const ScriptablePart& part) { return part.partType == partType; });
}
std::string ScriptableSkeletonCharacter::BoneOf(CharacterPartType partType) const {
  // Only a missing part falls back to the enum's name; a part that exists answers with its own
  // name, even an empty one.
  const ScriptablePart* part = GetPart(partType);
  return part ? part->name : EnumName(partType);
}
std::vector<const ScriptablePart*> ScriptableSkeletonCharacter::GetParts(
    const std::function<bool(const ScriptablePart&)>& funcPart) const {
  // The pointers lead into parts, in list order, and stay valid when Add appends another one.
  std::vector<const ScriptablePart*> found;
  for (const ScriptablePart& part : parts)
    if (funcPart(part)) found.push_back(&part);
  return found;
}
ScriptableUnitData& ScriptableSkeletonCharacter::GetUnit(const std::string& unit_index) {
  return FindOrAdd(units, &ScriptableUnitData::indexName, unit_index);
}
ScriptableSkeletonCharacter& ScriptableSkeletonPart::GetCharacter(const std::string& resource_char,
                                                                  const std::string& initialSkin) {
  // A grown list is the sign that the character is new. One first asked for with "skin_2" keeps it
  // when a later call passes "skin_1".
  size_t before = characters.size();
  auto& character = FindOrAdd(characters, &ScriptableSkeletonCharacter::resource_char, resource_char);
  if (characters.size() > before) character.defaultSkin = initialSkin;
  return character;
}
void ScriptableSkeletonPart::Save(const std::string& address, const std::string& resource_char) {
  // A copy, so that the clearing below leaves the units in memory, and references to them, as they
  // are.
  ScriptableSkeletonCharacter saved = GetCharacter(resource_char, "skin_1");
  // GetUnit adds a unit for every name asked for, so those still at the initial 0.005 are left
  // out. They lose nothing, since GetUnit gives a missing unit that same scale; changing the
  // initial value therefore also changes the units left out.
  std::erase_if(saved.units, [](const ScriptableUnitData& unit) { return unit.scale == ScriptableUnitData().scale; });
  SaveEntry(address, "characters", resource_char, saved);
}

ASSET(ScriptableUnitFlip, resource_Chars)
bool ScriptableUnitFlip::IsUnitFlip(const std::string& resource_char) const {
  return Contains(resource_Chars, resource_char);
}
