/*
 * Converts C++ values to JSON and back through overloads of ReadJson and ToJson, picked by the
 * type of the value. A record lists its fields once, in the VisitJson that the macros write;
 * reading and writing run it with different visitors, so names and order agree. FromJson parses a
 * text, checks its depth and starts ReadJson, which descends through fields and items. JsonText
 * prints the tree that ToJson builds the same way.
 */
#pragma once
#include <charconv>
#include <cmath>
#include <concepts>
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/ForEach.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"

// Records that travel as JSON: what a server sends is read with patience, what we send keeps the order of the members.
//
//   struct Rank {
//     int rank = 0;
//     std::string nickname;
//     JSON_FIELDS(rank, nickname)
//   };
//   Rank rank = FromJson<Rank>(answer.body);
//   std::string text = JsonText(rank);
//
// Members that the record doesn't have are ignored; missing ones and null leave a field empty; numbers may stand in
// texts. A list where an object belongs is an error, and the other way round.

#define JSON_FIELD(field) visit(#field, self.field);
// Self is deduced as const for writing, so one function serves both directions. A field's C++ name
// is its name in JSON: renaming the field changes the format.
#define JSON_FIELDS(...)                            \
  template <class Self, class Visit>                \
  static void VisitJson(Self& self, Visit& visit) { \
    FOR_EACH(JSON_FIELD, __VA_ARGS__)               \
  }
/// The fields of the base come first.
#define JSON_FIELDS_AFTER(Base, ...)                \
  template <class Self, class Visit>                \
  static void VisitJson(Self& self, Visit& visit) { \
    Base::VisitJson(self, visit);                   \
    FOR_EACH(JSON_FIELD, __VA_ARGS__)               \
  }

namespace detail {

// Stands in for a real visitor when the concept below tests a type.
struct NoVisit {
  template <class T>
  void operator()(const char*, T&) {}
};
// A struct derived from a record passes as well through the inherited VisitJson, but then only the
// fields of the base travel, unless it lists its own with JSON_FIELDS_AFTER.
template <class T>
concept JsonRecord = requires(T& record, NoVisit& visit) { T::VisitJson(record, visit); };

[[noreturn]] inline void NotA(const char* wanted, const Json& json) {
  // With `replace`, broken UTF-8 doesn't make dump throw an error of its own in place of this one.
  std::string text = json.dump(-1, ' ', false, Json::error_handler_t::replace);
  throw Error("{} is no {}", text.size() > 60 ? text.substr(0, 60) + "..." : text, wanted);
}

}  // namespace detail

template <class T>
  requires(std::integral<T> || std::floating_point<T>)
void ReadJson(const Json& json, T& value) {
  if (json.is_string()) {
    const auto& text = json.get_ref<const std::string&>();
    // An empty text counts as zero.
    value = {};
    if (text.empty()) return;
    // The text is parsed as JSON itself, so "12", "1.5" and "true" pass, while "007" is an error.
    // A quoted text inside the text is refused too, so this goes only one level deep.
    Json number = ParseForeign(text);
    if (!number.is_number() && !number.is_boolean()) detail::NotA("number", json);
    return ReadJson(number, value);
  }
  if (json.is_boolean()) {
    value = static_cast<T>(json.get<bool>());
  } else if (!json.is_number()) {
    detail::NotA("number", json);
  } else if constexpr (std::same_as<T, bool>) {
    value = json.get<double>() != 0;
  } else if constexpr (std::floating_point<T>) {
    value = json.get<T>();
  } else if (json.is_number_unsigned()) {
    // Values beyond the type stop at its limit instead of wrapping round: 300 becomes 255 in a
    // uint8_t.
    value = static_cast<T>(std::min<uint64_t>(json.get<uint64_t>(), std::numeric_limits<T>::max()));
  } else if (json.is_number_integer()) {
    auto number = json.get<int64_t>();  // a negative one
    // Likewise -5 becomes 0 in an unsigned type. cmp_less compares by value even where the signs
    // of the types differ.
    value =
        std::cmp_less(number, std::numeric_limits<T>::min()) ? std::numeric_limits<T>::min() : static_cast<T>(number);
  } else {
    auto number = json.get<double>();
    // Converting a double that is out of range is undefined, so the limits are tested first. The
    // largest int64_t rounds up to 2^63 as a double, hence >= and not >. Fractions are cut off:
    // 2.9 becomes 2.
    value = number >= static_cast<double>(std::numeric_limits<T>::max())   ? std::numeric_limits<T>::max()
            : number <= static_cast<double>(std::numeric_limits<T>::min()) ? std::numeric_limits<T>::min()
                                                                           : static_cast<T>(number);
  }
}
template <class T>
  requires std::is_enum_v<T>
void ReadJson(const Json& json, T& value) {
  if constexpr (NamedEnum<T>) {
    // A text that names no member goes on to be read as a number, so "3" works and an unknown name
    // throws. The number isn't compared with the members, so the value may be none of them.
    if (auto member = json.is_string() ? EnumFromName<T>(json.get_ref<const std::string&>()) : std::nullopt) {
      value = *member;
      return;
    }
  }
  std::underlying_type_t<T> number{};
  ReadJson(json, number);
  value = static_cast<T>(number);
}
inline void ReadJson(const Json& json, std::string& value) {
  if (json.is_structured()) detail::NotA("text", json);
  // Numbers and booleans are taken over as they are written: 5 becomes "5".
  value = json.is_string() ? json.get<std::string>() : json.dump();
}
inline void ReadJson(const Json& json, Json& value) { value = json; }
// Declared ahead because the templates below call one another. For a list of plain numbers, no
// argument would lead the compiler to an overload that is declared later.
template <class T>
void ReadJson(const Json& json, std::vector<T>& values);
template <class T>
void ReadJson(const Json& json, std::optional<T>& value);
template <class T>
void ReadJson(const Json& json, OrderedMap<std::string, T>& values);

template <detail::JsonRecord T>
void ReadJson(const Json& json, T& record) {
  if (!json.is_object()) detail::NotA("object", json);
  auto read = [&](const char* name, auto& field) {
    const Json& member = Member(json, name);
    // The field then keeps what it held before, such as the default from its declaration.
    if (member.is_null()) return;
    try {
      ReadJson(member, field);
    } catch (const std::exception& error) {
      // Each record on the way out puts its field's name in front, which gives a path like "ranks:
      // rank: "x" is no number". Lists add no index.
      throw Error("{}: {}", name, error.what());
    }
  };
  T::VisitJson(record, read);
}
template <class T>
void ReadJson(const Json& json, std::vector<T>& values) {
  if (!json.is_array()) detail::NotA("list", json);
  values.clear();
  for (const Json& one : json) {
    T value{};
    // A null still takes up an item with the default value, so the positions in the list stay
    // right.
    if (!one.is_null()) ReadJson(one, value);
    values.push_back(std::move(value));
  }
}
template <class T>
void ReadJson(const Json& json, std::optional<T>& value) {
  // The callers here skip null beforehand, so an empty optional means that the member was null or
  // missing.
  ReadJson(json, value.emplace());
}
template <class T>
void ReadJson(const Json& json, OrderedMap<std::string, T>& values) {
  if (!json.is_object()) detail::NotA("object", json);
  values.Clear();
  for (auto& [name, one] : json.items()) {
    T value{};
    if (!one.is_null()) ReadJson(one, value);
    values.Set(name, std::move(value));
  }
}

template <class T>
Json ToJson(const std::vector<T>& values);
template <class T>
Json ToJson(const std::optional<T>& value);
template <class T>
Json ToJson(const OrderedMap<std::string, T>& values);

template <class T>
Json ToJson(const T& value) {
  if constexpr (detail::JsonRecord<const T>) {
    Json json = Json::object();
    // Members are created in the order of the visit, and Json keeps that order.
    auto write = [&](const char* name, const auto& field) { json[name] = ToJson(field); };
    T::VisitJson(value, write);
    return json;
  } else if constexpr (std::is_enum_v<T>) {
    // Enumerations go out as numbers, named ones too. Without this branch, the serializer in
    // Json.h would write their names.
    return static_cast<std::underlying_type_t<T>>(value);
  } else {
    return value;
  }
}
template <class T>
Json ToJson(const std::vector<T>& values) {
  Json json = Json::array();
  for (const T& value : values) json.push_back(ToJson(value));
  return json;
}
template <class T>
Json ToJson(const std::optional<T>& value) {
  // An empty one is written as null, not left out; reading it back leaves the field empty.
  return value ? ToJson(*value) : Json();
}
template <class T>
Json ToJson(const OrderedMap<std::string, T>& values) {
  Json json = Json::object();
  for (auto& [name, value] : values) json[name] = ToJson(value);
  return json;
}

/// Throws when the text is no JSON, doesn't fit or is nested beyond all need.
template <class T>
T FromJson(const std::string& text) {
  Json json = ParseForeign(text);
  // Fifty layers pass, a fifty-first throws. A discarded value counts as shallow and is caught on
  // the next line.
  if (!IsShallow(json, 50)) throw Error("this is nested too deeply: {}", text.substr(0, 60));
  if (json.is_discarded()) throw Error("this is no JSON: {}", text.substr(0, 60));
  T value{};
  if (!json.is_null()) ReadJson(json, value);
  return value;
}
/// On one line. Letters that are none become a sign that says so.
template <class T>
std::string JsonText(const T& value) {
  return ToJson(value).dump(-1, ' ', false, Json::error_handler_t::replace);
}
