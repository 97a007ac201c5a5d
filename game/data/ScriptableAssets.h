#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/Picture.h"
#include "game/data/DesignerAsset.h"
#include "game/data/EffectEnums.h"
#include "game/data/Enums.h"

// The kinds of designer assets. Where a look-up finds no entry it adds one with the usual values, so that everybody
// gets something to show. Entries never move. The files change only when a tool saves, by the one entry that it saves:
//   sizes->SetSize(character, 1.5f);
//   sizes->Save("unit-effect-sizes", character);

/// Which moment of which movement a character shows when it is hit.
struct ScriptableAnimationFrame {
  struct Attribute {
    std::string resource_char;
    AnimationType type = AnimationType::die;
    float time = 0;
  };
  std::deque<Attribute> attributes;

  static ScriptableAnimationFrame Read(const std::string& address);
  Attribute& GetAttribute(const std::string& resource_name);
  void Save(const std::string& address, const std::string& resource_name);
};

/// Pictures by names of their own.
struct ScriptableAssetTexture {
  struct TextureData {
    std::string nameUse;
    Picture sprite;
  };
  std::vector<TextureData> textures;

  static ScriptableAssetTexture Read(const std::string& address);
  /// Throws when there is none of that name.
  const Picture& GetSpriteUse(const std::string& name) const;
};

struct ScriptableColor {
  std::vector<Color> colors;

  static ScriptableColor Read(const std::string& address);
  const std::vector<Color>& GetColors() const { return colors; }
};

struct ScriptableColorIndex {
  struct ColorIndex {
    int32_t index = 0;
    Color color;
  };
  std::vector<ColorIndex> colors;

  static ScriptableColorIndex Read(const std::string& address);
  /// Null when there is none.
  const ColorIndex* GetColor(int32_t index) const;
};

struct ScriptableColorStatus {
  Color color_on, color_off;

  static ScriptableColorStatus Read(const std::string& address);
  const Color& GetColor(bool status) const { return status ? color_on : color_off; }
};

struct ScriptableCurrencyColor {
  struct ColorCurrency {
    CurrencyType type = {};
    Color color;
  };
  std::deque<ColorCurrency> colors;

  static ScriptableCurrencyColor Read(const std::string& address);
  const Color& GetColor(CurrencyType currencyType);
};

struct ScriptableElementalColor {
  struct ElementalColor {
    ElementalType elementalType = {};
    Color color;
  };
  std::deque<ElementalColor> elements;

  static ScriptableElementalColor Read(const std::string& address);
  const Color& GetColorByElemental(ElementalType elementalType);
};

struct ScriptableDynamicSize {
  struct DynamicSizeData {
    std::string resource_char;
    float size = 1;
  };
  std::deque<DynamicSizeData> datas;

  static ScriptableDynamicSize Read(const std::string& address);
  DynamicSizeData& GetData(const std::string& resource_char);
  float GetSize(const std::string& resource_char) { return GetData(resource_char).size; }
  void SetSize(const std::string& resource_char, float size) { GetData(resource_char).size = size; }
  void Save(const std::string& address, const std::string& resource_char);
};

/// Where the stages of each chapter lie on its map.
struct ScriptablePathChapterMap {
  struct StageData {
    int32_t index = 0;
    Vec2 localPosition;
  };
  struct ChapterData {
    int32_t chapter = 0;
    std::deque<StageData> stageDatas;
  };
  std::deque<ChapterData> chapterDatas;

  static ScriptablePathChapterMap Read(const std::string& address);
  Vec2& GetLocalPositionStage(int32_t chapter, int32_t index);
};

struct ScriptableSizeUnitCharacter {
  struct Attribute {
    std::string resource_char;
    float scale = 1;
  };
  std::deque<Attribute> attributes;

  static ScriptableSizeUnitCharacter Read(const std::string& address);
  Attribute& GetAttribute(const std::string& resourceChar);
  float GetScale(const std::string& resourceChar) { return GetAttribute(resourceChar).scale; }
};

/// A place on a character: a bone and the way from it.
struct ScriptablePart {
  CharacterPartType partType = CharacterPartType::undefined;
  Vec2 offSet;
  std::string name;  // of the bone
};
struct ScriptableUnitData {
  static constexpr float drawingScale = 1.28f;  // that all drawings of this game need beside their own

  float scale = 0.005f;  // world units for each of the drawing
  std::string indexName;
};
struct ScriptableSkeletonCharacter {
  std::string resource_char, defaultSkin = "skin_1";
  std::deque<ScriptablePart> parts;
  std::deque<ScriptableUnitData> units;

  /// The first one, or null.
  const ScriptablePart* GetPart(CharacterPartType partType) const;
  /// Where nothing else is chosen, the rig's own bone for that part, which is called like it.
  std::string BoneOf(CharacterPartType partType) const;
  std::vector<const ScriptablePart*> GetParts(const std::function<bool(const ScriptablePart&)>& funcPart) const;
  void Add(ScriptablePart part) { parts.push_back(std::move(part)); }
  ScriptableUnitData& GetUnit(const std::string& unit_index);
};
struct ScriptableSkeletonPart {
  std::deque<ScriptableSkeletonCharacter> characters;

  static ScriptableSkeletonPart Read(const std::string& address);
  /// `initialSkin` counts for a character that is new here.
  ScriptableSkeletonCharacter& GetCharacter(const std::string& resource_char, const std::string& initialSkin);
  float GetScale(const std::string& resource_char, const std::string& unit_index) {
    return GetCharacter(resource_char, "skin_1").GetUnit(unit_index).scale;
  }
  /// At which it is drawn in the world.
  float GetDrawnScale(const std::string& resource_char, const std::string& unit_index) {
    return GetScale(resource_char, unit_index) * ScriptableUnitData::drawingScale;
  }
  void Save(const std::string& address, const std::string& resource_char);
};

/// Characters that are drawn mirrored.
struct ScriptableUnitFlip {
  std::vector<std::string> resource_Chars;

  static ScriptableUnitFlip Read(const std::string& address);
  bool IsUnitFlip(const std::string& resource_char) const;
};
