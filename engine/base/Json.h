#pragma once
#include <algorithm>
#include <nlohmann/json.hpp>
#include <string>

#include "engine/base/Enum.h"
#include "engine/base/Log.h"

/// Members keep their order.
using Json = nlohmann::ordered_json;

/// Enumerations by the names of their members; a number is read too.
template <NamedEnum E>
struct nlohmann::adl_serializer<E> {
  template <class Any>
  static void to_json(Any& json, E value) {
    json = EnumName(value);
  }
  template <class Any>
  static void from_json(const Any& json, E& value) {
    value = json.is_number() ? static_cast<E>(json.template get<int>())
                             : RequireEnum<E>(json.template get_ref<const std::string&>());
  }
};

/// Comments are allowed in our own files; an error names the file.
Json ReadJsonContent(const std::string& file);

/// A text from outside; discarded when it is none, and when one of its objects has more than a thousand members. Each
/// new one is compared with all before it, so a text of two megabytes would keep the reader busy for minutes.
Json ParseForeign(const std::string& text);

/// Whoever copies a text from elsewhere or writes it down again takes some of the stack for each layer. The reader's
/// own test of each part takes a time that grows with the square of a list's length.
inline bool IsShallow(const Json& json, int layers) {
  return !json.is_structured() ||
         (layers > 0 && std::ranges::all_of(json, [&](const Json& one) { return IsShallow(one, layers - 1); }));
}

/// Null when it isn't there: a loop over its items then does nothing. (`value` gives a copy, which such a loop would
/// outlive.)
inline const Json& Member(const Json& json, const std::string& name) {
  static const Json none;
  auto found = json.find(name);
  return found == json.end() ? none : *found;
}
