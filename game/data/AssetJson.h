#pragma once
#include <functional>

#include "engine/base/ForEach.h"
#include "engine/base/Json.h"
#include "engine/core/Fields.h"
#include "engine/draw/Picture.h"

// For the source files of designer assets: ASSET_FIELDS(DynamicSizeData, resource_char, size) reads a record. What the
// file leaves out keeps its default; what the record doesn't know throws.

#define ASSET_FIELDS(T, ...)                         \
  void from_json(const Json& json, T& record) {      \
    for (const auto& [name, value] : json.items()) { \
      FOR_EACH(ASSET_FIELD, __VA_ARGS__)             \
      throw Error("a " #T " has no \"{}\"", name);   \
    }                                                \
  }
#define ASSET_FIELD(field)      \
  if (name == #field) {         \
    value.get_to(record.field); \
    continue;                   \
  }

/// The same for a record that tools save. What is as usual isn't written, unless the line says it already.
#define SAVED_FIELDS(T, ...)                      \
  ASSET_FIELDS(T, __VA_ARGS__)                    \
  void to_json(Json& json, const T& record) {     \
    static const T usual;                         \
    if (!json.is_object()) json = Json::object(); \
    FOR_EACH(SAVED_FIELD, __VA_ARGS__)            \
  }
#define SAVED_FIELD(field) \
  if (Json value = record.field; json.contains(#field) || value != Json(usual.field)) json[#field] = std::move(value);

inline void to_json(Json& json, Vec2 point) { json = {point.x, point.y}; }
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

/// An asset, with its Read. The records inside it come before.
#define ASSET(T, ...)          \
  ASSET_FIELDS(T, __VA_ARGS__) \
  T T::Read(const std::string& address) { return ReadAsset<T>(address); }

namespace detail {
void ChangeEntry(const std::string& address, const std::string& list, const std::string& name,
                 const std::function<void(Json&)>& change);
}

/// Writes one entry into its list in content/assets/ADDRESS.json: into the line that begins with its name, or into a
/// new one at the end. All others stay as they are; comments go.
template <class Record>
void SaveEntry(const std::string& address, const std::string& list, const std::string& name, const Record& record) {
  detail::ChangeEntry(address, list, name, [&](Json& line) { to_json(line, record); });
}
