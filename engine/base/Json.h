#pragma once
#include <nlohmann/json.hpp>
#include <string>

/// Members keep their order.
using Json = nlohmann::ordered_json;

/// Comments are allowed in our own files; an error names the file.
Json ReadJsonContent(const std::string& file);

/// Null when it isn't there: a loop over its items then does nothing. (`value` gives a copy, which such a loop would
/// outlive.)
inline const Json& Member(const Json& json, const std::string& name) {
  static const Json none;
  auto found = json.find(name);
  return found == json.end() ? none : *found;
}
