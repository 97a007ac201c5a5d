#pragma once
#include "engine/base/ForEach.h"
#include "engine/core/Fields.h"
#include "engine/draw/Picture.h"
#include "game/base/StaticUtilsJson.h"

// For the source files of designer assets: JSON_FIELDS(DynamicSizeData, resource_char, size) reads a record. What the
// file leaves out keeps its default; what the record doesn't know throws.

#define JSON_FIELDS(T, ...)                          \
  void from_json(const Json& json, T& record) {      \
    for (const auto& [name, value] : json.items()) { \
      FOR_EACH(JSON_FIELD, __VA_ARGS__)              \
      throw Error("a " #T " has no \"{}\"", name);   \
    }                                                \
  }
#define JSON_FIELD(field)       \
  if (name == #field) {         \
    value.get_to(record.field); \
    continue;                   \
  }

inline void from_json(const Json& json, Vec2& point) { point = {json.at(0), json.at(1)}; }
inline void from_json(const Json& json, Color& color) { ReadField(json.get<std::string>(), color); }
inline void from_json(const Json& json, Picture& picture) { ReadField(json.get<std::string>(), picture); }

/// Reads content/assets/ADDRESS.json.
template <class T>
T ReadAsset(const std::string& address) {
  std::string file = "assets/" + address + ".json";
  Json json = ReadJsonContent(file);
  try {
    return json.get<T>();
  } catch (const std::exception& error) {
    throw Error("{}: {}", file, error.what());
  }
}
